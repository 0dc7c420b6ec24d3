#include "Api/Records/UserEvent.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
static std::string NothingFits(std::string_view text) {
  return "The JSON string `" + std::string(text) + "` cannot be deserialized into any schema defined.";
}

template <>
struct Rules<UserEventData> : PlainRules<UserEventData> {
  template <class P>
  static bool Fits(UserEventData& value, eng::JsonValue json) {
    try {
      P payload;
      Rules<P>::Read(payload, json, JsonMode::Strict);
      value = std::move(payload);
      return true;
    } catch (const Unreadable&) {
      return false;
    }
  }
  template <class... P>
  static bool FitsOne(std::variant<P...>& value, const eng::JsonValue& json) {
    return (Fits<P>(value, json) || ...);
  }
  static void Read(UserEventData& value, eng::JsonValue& json, JsonMode) {
    if (!FitsOne(value, json))
      throw Unreadable{&json, NothingFits(json.text())};
  }
  static void Write(const UserEventData& value, eng::JsonWriter& writer, JsonMode mode) {
    std::visit(
        [&]<class P>(const P& payload) {
          Rules<P>::Write(payload, writer, mode == JsonMode::Log ? mode : JsonMode::Strict);
        },
        value);
  }
  static void Print(const UserEventData& value, std::string& text) {
    text += "class UserEventData {\n  ActualInstance: ";
    std::visit([&](const auto& payload) { text += ToString(payload); }, value);
    text += "\n}\n";
  }
  static std::int32_t Hash(const UserEventData& value) {
    const auto hash = std::visit([](const auto& payload) { return GetHashCode(payload); }, value);
    return static_cast<std::int32_t>(41u * 59 + static_cast<std::uint32_t>(hash));
  }
  static UserEventData Copy(const UserEventData& value) {
    return std::visit([](const auto& payload) { return UserEventData(DeepCopy(payload)); }, value);
  }
};

std::string ToJson(const UserEventData& data, JsonMode mode) { return ToJson<UserEventData>(data, mode); }
Optional<UserEventData> UserEventDataFromJson(std::string_view text) {
  if (text.empty())
    return std::nullopt;
  try {
    return FromJson<UserEventData>(text);
  } catch (const eng::JsonError&) {
    throw eng::JsonError(NothingFits(text));
  }
}

FIELDS(UserEvent) {
  FIELD(Event, Required);
  FIELD(Data);
}
}  // namespace Quarnel::Api
