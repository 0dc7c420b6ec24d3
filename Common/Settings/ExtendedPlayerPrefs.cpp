/*
 * Lists the sources of settings in their order of precedence and gives them to the chain, which
 * asks them in turn. The source for the command line is defined here too; it reads the start
 * settings anew at each question, so later additions count.
 */
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Common/NumberText.h"
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Common/Settings/SettingSources.h"
#include "Engine/Application/ApplicationServices.h"

namespace Quarnel::Common {
namespace {
class CommandLinePrefsStorage final : public IPrefsStorage {  // to which the program may add while it starts
 public:
  using IPrefsStorage::GetFloat, IPrefsStorage::GetInt, IPrefsStorage::GetString;
  // True also for a value that is no number. With --key=abc GetInt gives nothing, and the chain
  // then asks no later source, so the caller gets the default.
  bool HasKey(std::string_view key) const override { return GetString(key).has_value(); }
  std::optional<std::string> GetString(std::string_view key) const override {
    const auto& settings = eng::the<eng::ApplicationServices>().startSettings;
    const auto found = settings.find(std::string(key));
    return found != settings.end() ? std::optional(found->second) : std::nullopt;
  }
  std::optional<std::int32_t> GetInt(std::string_view key) const override {
    const auto text = GetString(key);
    return text ? ParseInt(*text) : std::nullopt;
  }
  std::optional<float> GetFloat(std::string_view key) const override {
    const auto text = GetString(key);
    return text ? ParseFloat(*text) : std::nullopt;
  }
};
std::vector<std::unique_ptr<IPrefsStorage>> sources() {
  std::vector<std::unique_ptr<IPrefsStorage>> all;
  // The order is the precedence: an earlier source hides the same key in all later ones.
  all.push_back(std::make_unique<CommandLinePrefsStorage>());
  all.push_back(std::make_unique<QueryPrefsStorageImpl>());
  // Only read here, as the chain offers no way to write.
  all.push_back(std::make_unique<PlayerPrefsStorageImpl>());
  for (const char* resource : {"config.ini", "env", "config"})
    all.push_back(std::make_unique<FilePrefsStorage>(resource));
  return all;
}
}  // namespace
ExtendedPlayerPrefs::ExtendedPlayerPrefs() : _chain(sources()) {}
}  // namespace Quarnel::Common
