// The keys of a keyboard. Their numbers and names stand in the players' stored key mappings, so they never change.
// A key that types an ASCII sign has its code, a letter that of the small one.
#pragma once
#include <optional>
#include <string_view>

// clang-format off
#define ENG_KEYS(key)                                                                                                \
  key(None, 0) key(Backspace, 8) key(Tab, 9) key(Return, 13) key(Pause, 19) key(Escape, 27) key(Space, 32)           \
  key(Quote, 39) key(Comma, 44) key(Minus, 45) key(Period, 46) key(Slash, 47) key(Alpha0, 48) key(Alpha1, 49)        \
  key(Alpha2, 50) key(Alpha3, 51) key(Alpha4, 52) key(Alpha5, 53) key(Alpha6, 54) key(Alpha7, 55) key(Alpha8, 56)    \
  key(Alpha9, 57) key(Semicolon, 59) key(Equals, 61) key(LeftBracket, 91) key(Backslash, 92) key(RightBracket, 93)   \
  key(BackQuote, 96) key(A, 97) key(B, 98) key(C, 99) key(D, 100) key(E, 101) key(F, 102) key(G, 103) key(H, 104)    \
  key(I, 105) key(J, 106) key(K, 107) key(L, 108) key(M, 109) key(N, 110) key(O, 111) key(P, 112) key(Q, 113)        \
  key(R, 114) key(S, 115) key(T, 116) key(U, 117) key(V, 118) key(W, 119) key(X, 120) key(Y, 121) key(Z, 122)        \
  key(Delete, 127) key(Keypad0, 256) key(Keypad1, 257) key(Keypad2, 258) key(Keypad3, 259) key(Keypad4, 260)         \
  key(Keypad5, 261) key(Keypad6, 262) key(Keypad7, 263) key(Keypad8, 264) key(Keypad9, 265) key(KeypadPeriod, 266)   \
  key(KeypadDivide, 267) key(KeypadMultiply, 268) key(KeypadMinus, 269) key(KeypadPlus, 270) key(KeypadEnter, 271)   \
  key(KeypadEquals, 272) key(UpArrow, 273) key(DownArrow, 274) key(RightArrow, 275) key(LeftArrow, 276)              \
  key(Insert, 277) key(Home, 278) key(End, 279) key(PageUp, 280) key(PageDown, 281) key(F1, 282) key(F2, 283)        \
  key(F3, 284) key(F4, 285) key(F5, 286) key(F6, 287) key(F7, 288) key(F8, 289) key(F9, 290) key(F10, 291)           \
  key(F11, 292) key(F12, 293) key(F13, 294) key(F14, 295) key(F15, 296) key(Numlock, 300) key(CapsLock, 301)         \
  key(ScrollLock, 302) key(RightShift, 303) key(LeftShift, 304) key(RightControl, 305) key(LeftControl, 306)         \
  key(RightAlt, 307) key(LeftAlt, 308) key(RightCommand, 309) key(LeftCommand, 310) key(Print, 316) key(Menu, 319)
// clang-format on

namespace eng {
#define ENG_KEY(name, number) name = number,
enum class Key : int { ENG_KEYS(ENG_KEY) };
#undef ENG_KEY

std::string_view nameOf(Key key);  // "LeftControl"; empty for a number that is no key
enum class Letters { Exact, AnyCase };
std::optional<Key> keyNamed(std::string_view name, Letters letters = Letters::Exact);
}  // namespace eng
