/*
 * Numbers the directions from None as 0, the order MapUtils' tables follow.
 */
#pragma once
#include <cstdint>

namespace Quarnel::GameServer {
enum class Direction : std::uint8_t { None, Left, Right, Up, Down };
constexpr const char* names(Direction) { return "None Left Right Up Down"; }
}  // namespace Quarnel::GameServer
