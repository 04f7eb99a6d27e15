/*
 * Answers map questions from fixed lists of landmarks and service areas, with no outside service
 * and nothing stored. Calls that carry a position pass it through visitorPosition before looking
 * for names, places or areas. Calls that would locate the visitor by network address use the city
 * centre instead. The results are reshaped into the field names the client expects.
 */
import type { AddressPlace, AddressRegion, GeofencedArea } from '@/api/address'
import type { Api } from '../../kit/api'
import type { Area } from '../../kit/area'
import {
  areasAt,
  byDistance,
  CITY_CENTRE,
  findPlaces,
  nameOf,
  PLACES,
  type Place,
  SERVICE_AREAS,
  visitorPosition,
} from '../../kit/places'

/**
 * Here x is the latitude and y the longitude, the reverse of the usual map axes; swapping them
 * would move every place.
 */
const placeRecord = ({ name, address, lat, lng }: Place) => ({
  name,
  address,
  location_x: lat,
  location_y: lng,
})
const areaRecord = ({ title, lat, lng }: (typeof SERVICE_AREAS)[number]): GeofencedArea => ({
  title,
  geofence: { map: { lat, lng } },
})

/** The map calls, answered from the city's landmarks. */
function mapCalls({ open }: Api) {
  open.get('api/Map/regeo', ({ input }): { address: string; pois: AddressPlace[] } => {
    const point = visitorPosition(input.number('latitude'), input.number('longitude'))
    // Gives the ten nearest landmarks. The name is put before the address, and it must come after
    // the spread to replace the plain address.
    return {
      address: nameOf(point),
      pois: byDistance(PLACES, point)
        .slice(0, 10)
        .map(place => ({ ...placeRecord(place), address: `${place.name}（${place.address}）` })),
    }
  })
  open.get('api/map/regeoDetail', ({ input }) => ({
    regeocode: {
      formatted_address: nameOf(visitorPosition(input.number('lat'), input.number('lng'))),
      addressComponent: { country: '马来西亚', province: '吉隆坡联邦直辖区', city: '吉隆坡' },
    },
  }))
  open.get('api/Map/suggestion', ({ input }) => findPlaces(input.text('keywords')).map(placeRecord))
  // The caller's address plays no part, so every visitor gets the same point.
  open.get('api/Map/locationByIp', () => ({ ...CITY_CENTRE, address: nameOf(CITY_CENTRE) }))
  open.get('api/Map/getIp', () => areasAt(CITY_CENTRE).map(areaRecord))
  // Matches any part of the title with case taken into account; an empty keyword is part of every
  // title and so returns all areas.
  open.get('api/Map/getAgentListByKeywords', ({ input }) =>
    SERVICE_AREAS.filter(({ title }) => title.includes(input.text('keywords'))).map(areaRecord),
  )

  // Returns areas in the shape of places, with the area's title standing as the address.
  open.get('api/user.home.home/getOtherAgents', ({ input }): AddressPlace[] =>
    areasAt(visitorPosition(input.number('latitude'), input.number('longitude'))).map(
      ({ title, lat, lng }) => ({
        address: title,
        location_x: lat,
        location_y: lng,
      }),
    ),
  )
  open.get('api/user.home.home/getDefaultAgent', () => ({ id: 1, title: SERVICE_AREAS[0]?.title }))
  // Addresses are chosen on the map here, not from a list of areas and floors.
  open.get(
    'api/user.arealist.AreaList/list',
    (): AddressRegion => ({ id: 0, title: '', address_type: 0, area: [] }),
  )
}

export const mapArea: Area = { calls: mapCalls }
