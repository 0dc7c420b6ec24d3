/*
 * Keeps settings as texts by key and turns them into numbers only when asked. The getters of the
 * dictionary base go through Find, whose first call loads the entries through OnInit; the file
 * source fills them there, while the query source has already done so in its constructor. The
 * storage for links parses the start address first, then each link that arrives.
 */
#include "Common/Settings/SettingSources.h"
#include <utility>
#include "Common/NumberText.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Resources.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Common {
// The flag is set before loading, so OnInit runs at most once, even if it throws.
void StringDictPrefsStorageBase::Init() const {
  if (!std::exchange(_init, true))
    OnInit();
}
const std::string* StringDictPrefsStorageBase::Find(std::string_view key) const {
  Init();
  const auto it = Dict.find(key);
  return it == Dict.end() ? nullptr : &it->second;
}
std::optional<std::string> StringDictPrefsStorageBase::GetString(std::string_view key) const {
  const std::string* text = Find(key);
  return text ? std::optional(*text) : std::nullopt;
}
std::optional<std::int32_t> StringDictPrefsStorageBase::GetInt(std::string_view key) const {
  const std::string* text = Find(key);
  return text ? ParseInt(*text) : std::nullopt;
}
std::optional<float> StringDictPrefsStorageBase::GetFloat(std::string_view key) const {
  const std::string* text = Find(key);
  return text ? ParseFloat(*text) : std::nullopt;
}

void FilePrefsStorage::OnInit() const {
  const auto text = eng::the<eng::Resources>().text(ResourcePath);
  if (!text)
    return;
  // " Game.Mode : a:b" is stored as "game.mode" with "a:b"; a line without a colon is skipped.
  // Find doesn't lower its key, so ask in lower case.
  for (const std::string_view line : eng::split(*text, '\n'))
    if (const auto colon = line.find(':'); colon != line.npos)
      Dict[eng::lowered(eng::trimmed(line.substr(0, colon)))] = eng::trimmed(line.substr(colon + 1));
}

void QueryPrefsImpl::ParseUrl(std::string_view url) {
  const auto query = url.find('?');
  if (query == url.npos)
    return;
  // "?a=1&b=x=y&c" gives a "1" and b "x=y"; c has no equals sign and is left out.
  for (const std::string_view piece : eng::split(url.substr(query + 1), '&'))
    if (const auto equals = piece.find('='); equals != piece.npos)
      Dict[std::string(piece.substr(0, equals))] = piece.substr(equals + 1);
}

QueryPrefsStorageImpl::QueryPrefsStorageImpl() {
  auto& application = eng::the<eng::ApplicationServices>();
  Parse(application.startAddress);
  _links.on(application.linkOpened, [this](const std::string& url) { Parse(url); });
}
// The names must match whole, while the starts need only begin the key: "game_speed" passes,
// "debug.dummy_mode" doesn't.
bool QueryPrefsStorageImpl::IsAllowed(std::string_view key) {
  for (const std::string_view name :
       {"debug", "debug_console", "show_game_connection_state", "force_use_api_qr_recognize"})
    if (key == name)
      return true;
  for (const std::string_view start : {"sound.", "music.", "game.", "game_", "mobile_input"})
    if (key.starts_with(start))
      return true;
  return false;
}
}  // namespace Quarnel::Common
