#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Common/Settings/SettingSources.h"
#include "Engine/Application/ApplicationServices.h"

namespace Quarnel::Common {
namespace {
class CommandLinePrefsStorage final : public StringDictPrefsStorageBase {
  void OnInit() const override {
    const auto& settings = eng::the<eng::ApplicationServices>().startSettings;
    Dict.insert(settings.begin(), settings.end());
  }
};
std::vector<std::unique_ptr<IPrefsStorage>> sources() {
  std::vector<std::unique_ptr<IPrefsStorage>> all;
  all.push_back(std::make_unique<CommandLinePrefsStorage>());
  all.push_back(std::make_unique<QueryPrefsStorageImpl>());
  all.push_back(std::make_unique<PlayerPrefsStorageImpl>());
  for (const char* resource : {"config.ini", "env", "config"})
    all.push_back(std::make_unique<FilePrefsStorage>(resource));
  return all;
}
}  // namespace
ExtendedPlayerPrefs::ExtendedPlayerPrefs() : _chain(sources()) {}
}  // namespace Quarnel::Common
