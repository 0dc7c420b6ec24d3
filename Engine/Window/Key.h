// The keys of a keyboard. Their numbers and names stand in the players' stored key mappings, so they never change.
// A key that types an ASCII sign has its code, a letter that of the small one.
#pragma once
#include <optional>
#include <string_view>

// clang-format off
#define ENG_KEYS(K)                                                                                                   \
  K(None, 0) K(Backspace, 8) K(Tab, 9) K(Return, 13) K(Pause, 19) K(Escape, 27) K(Space, 32) K(Quote, 39)              \
  K(Comma, 44) K(Minus, 45) K(Period, 46) K(Slash, 47) K(Alpha0, 48) K(Alpha1, 49) K(Alpha2, 50) K(Alpha3, 51)         \
  K(Alpha4, 52) K(Alpha5, 53) K(Alpha6, 54) K(Alpha7, 55) K(Alpha8, 56) K(Alpha9, 57) K(Semicolon, 59) K(Equals, 61)   \
  K(LeftBracket, 91) K(Backslash, 92) K(RightBracket, 93) K(BackQuote, 96) K(A, 97) K(B, 98) K(C, 99) K(D, 100)        \
  K(E, 101) K(F, 102) K(G, 103) K(H, 104) K(I, 105) K(J, 106) K(K, 107) K(L, 108) K(M, 109) K(N, 110) K(O, 111)        \
  K(P, 112) K(Q, 113) K(R, 114) K(S, 115) K(T, 116) K(U, 117) K(V, 118) K(W, 119) K(X, 120) K(Y, 121) K(Z, 122)        \
  K(Delete, 127) K(Keypad0, 256) K(Keypad1, 257) K(Keypad2, 258) K(Keypad3, 259) K(Keypad4, 260) K(Keypad5, 261)       \
  K(Keypad6, 262) K(Keypad7, 263) K(Keypad8, 264) K(Keypad9, 265) K(KeypadPeriod, 266) K(KeypadDivide, 267)            \
  K(KeypadMultiply, 268) K(KeypadMinus, 269) K(KeypadPlus, 270) K(KeypadEnter, 271) K(KeypadEquals, 272)               \
  K(UpArrow, 273) K(DownArrow, 274) K(RightArrow, 275) K(LeftArrow, 276) K(Insert, 277) K(Home, 278) K(End, 279)       \
  K(PageUp, 280) K(PageDown, 281) K(F1, 282) K(F2, 283) K(F3, 284) K(F4, 285) K(F5, 286) K(F6, 287) K(F7, 288)         \
  K(F8, 289) K(F9, 290) K(F10, 291) K(F11, 292) K(F12, 293) K(F13, 294) K(F14, 295) K(F15, 296) K(Numlock, 300)        \
  K(CapsLock, 301) K(ScrollLock, 302) K(RightShift, 303) K(LeftShift, 304) K(RightControl, 305) K(LeftControl, 306)    \
  K(RightAlt, 307) K(LeftAlt, 308) K(RightCommand, 309) K(LeftCommand, 310) K(Print, 316) K(Menu, 319)
// clang-format on

namespace eng {
#define ENG_KEY(name, number) name = number,
enum class Key : int { ENG_KEYS(ENG_KEY) };
#undef ENG_KEY

std::string_view nameOf(Key key);  // "LeftControl"; empty for a number that is no key
enum class Letters { Exact, AnyCase };
std::optional<Key> keyNamed(std::string_view name, Letters letters = Letters::Exact);
}  // namespace eng
