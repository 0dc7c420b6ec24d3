/*
 * Fills in a tile one editor property at a time, by looking the name up in a table of setters. The
 * readers of numbers and names turn the JSON value into text first, so 5 and "5" mean the same
 * however the editor stored them. Calls for one tile add up, and where two properties write the
 * same field the later call wins.
 */
#include "GameServer.Map.Tmx/MapTileReader.h"
#include <algorithm>

namespace Quarnel::GameServer {
using eng::JsonValue;

static std::string textOf(const JsonValue& value) {
  if (const auto* text = value.getIf<std::string>())
    return *text;
  // Whole numbers are tried before fractions, because a double can't hold every 64-bit integer
  // exactly.
  if (const auto number = value.number<std::int64_t>())
    return std::to_string(*number);
  const auto fraction = value.number<double>();  // 3.0 is "3"
  return fraction ? eng::textOf(*fraction) : value.text();
}
// Text counts in any case and with spaces around it, so " True " is true. A number never is: 1
// becomes "1".
static bool boolOf(const JsonValue& value) {
  const bool* known = value.getIf<bool>();
  return known ? *known : eng::lowered(eng::trimmed(textOf(value))) == "true";
}
static std::int32_t intOf(const JsonValue& value) {
  const std::string text = textOf(value);
  std::string_view digits = eng::trimmed(text);
  // Drops one plus, so "+7" is read as 7. In "+-7" it stays, or the rest would pass for -7.
  if (digits.starts_with('+') && !digits.starts_with("+-"))
    digits.remove_prefix(1);
  return eng::numberIn<std::int32_t>(digits).value_or(0);
}
static float floatOf(const JsonValue& value) {
  std::string text = textOf(value);
  std::ranges::replace(text, ',', '.');
  // A comma has become a decimal point by now, so "0,5" gives 0.5. Just digits and points may
  // pass: the texts "-0.5" and "1e3" both give 0.
  const bool plain = text.find_first_not_of("0123456789.") == text.npos;
  return plain ? eng::numberIn<float>(text).value_or(0) : 0;
}
// Compares the exact text, unlike `boolOf`: "Destructible" with a capital is indestructible.
static DestructibleType destructibleOf(const JsonValue& value) {
  const std::string text = textOf(value);
  return text == "destructible"        ? DestructibleType::Destructible
         : text == "bonusdestructible" ? DestructibleType::DestructibleWithBonus
                                       : DestructibleType::Indestructible;
}
// Only a JSON null means absent; a number such as 7 becomes the name "7".
static std::optional<std::string> nameOf(const JsonValue& value) {
  return value.isNull() ? std::nullopt : std::optional(textOf(value));
}

void SetTileProperty(MapTile& tile, std::string_view name, const JsonValue& value) {
  struct Property {
    std::string_view name;
    void (*set)(MapTile&, const JsonValue&);
  };
  // The lambdas capture nothing, as they must to become plain function pointers. "Base" and
  // "FlagBase" hold a team rather than a flag: their presence alone marks the tile, even with the
  // value 0. Both share `Team` with "Respcomand".
  static constexpr Property all[] = {
      {"canmove", [](MapTile& t, const JsonValue& v) { t.CanMove = boolOf(v); }},
      {"canbulletmove", [](MapTile& t, const JsonValue& v) { t.CanBulletMove = boolOf(v); }},
      {"down_speed", [](MapTile& t, const JsonValue& v) { t.DownSpeed = floatOf(v); }},
      {"distraction", [](MapTile& t, const JsonValue& v) { t.Distraction = intOf(v); }},
      {"indestructible", [](MapTile& t, const JsonValue& v) { t.Destructible = destructibleOf(v); }},
      {"respawn", [](MapTile& t, const JsonValue& v) { t.Respawn = boolOf(v); }},
      {"pivot", [](MapTile& t, const JsonValue& v) { t.Pivot = boolOf(v); }},
      {"Flag", [](MapTile& t, const JsonValue& v) { t.FlagSpawn = boolOf(v); }},
      {"Respcomand", [](MapTile& t, const JsonValue& v) { t.Team = intOf(v); }},
      {"Base", [](MapTile& t, const JsonValue& v) { t.TeamBase = true, t.Team = intOf(v); }},
      {"FlagBase", [](MapTile& t, const JsonValue& v) { t.FlagBase = true, t.Team = intOf(v); }},
      {"hide", [](MapTile& t, const JsonValue& v) { t.Hide = boolOf(v); }},
      {"sortlayer", [](MapTile& t, const JsonValue& v) { t.SortLayer = intOf(v); }},
      {"offsetX", [](MapTile& t, const JsonValue& v) { t.OffsetX = floatOf(v); }},
      {"offsetY", [](MapTile& t, const JsonValue& v) { t.OffsetY = floatOf(v); }},
      {"gap_n", [](MapTile& t, const JsonValue& v) { t.BesideGap[0] = intOf(v); }},
      {"gap_e", [](MapTile& t, const JsonValue& v) { t.BesideGap[1] = intOf(v); }},
      {"gap_s", [](MapTile& t, const JsonValue& v) { t.BesideGap[2] = intOf(v); }},
      {"gap_w", [](MapTile& t, const JsonValue& v) { t.BesideGap[3] = intOf(v); }},
      {"animation", [](MapTile& t, const JsonValue& v) { t.Animation = nameOf(v); }},
      {"rect", [](MapTile& t, const JsonValue& v) { t.Rect = nameOf(v); }},
  };
  // The spelling must match exactly, so "flag" doesn't find "Flag".
  if (const auto known = std::ranges::find(all, name, &Property::name); known != std::end(all))
    known->set(tile, value);
}
}  // namespace Quarnel::GameServer
