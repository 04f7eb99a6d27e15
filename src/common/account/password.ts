/**
 * Checks new passwords and holds the texts that state the rule.
 */
export const PASSWORD_HINT = '请输入6-15位的数字和字母'
export const PASSWORD_RULE = '密码由长度为6-15位的数字和字母组成'

/**
 * Letters of either case count; "abc123" passes, "abcdef" lacks a digit.
 */
export const isPassword = (text: string) => /^(?=.*[a-z])(?=.*\d)[a-z\d]{6,15}$/i.test(text)
