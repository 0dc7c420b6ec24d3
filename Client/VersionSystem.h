// Whether there is a newer version of the program.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class VersionSystem final : public AbstractSystem, Publishes<VersionSystem> {
 public:
  Property<Text> LatestVersion;  // none before the first check, and when the backend names none
  Property<bool> Outdated;       // the running program is older

  void CheckVersion() { _check = CheckVersionAsync(); }  // also when the backend tells of a new one

  // "1.10" is newer than "1.9", and "1.4" older than "1.4.0". What is no version is never outdated.
  static bool IsOutdated(const std::string& currentVersion, const std::string& actualVersion);

 private:
  void OnInit() override;
  Task<> CheckVersionAsync();
  eng::Latest _check;
};
}  // namespace Quarnel::Client
