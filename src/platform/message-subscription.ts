/**
 * Before something that sends messages later. On a phone the user allows messages for the whole app, so
 * there is nothing to ask for a single template.
 */
export async function subscribeTemplates(_templates: unknown[]) {}
