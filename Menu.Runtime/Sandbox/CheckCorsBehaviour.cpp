/*
 * Loads one known picture from the image server and shows the outcome as a text and a coloured
 * light. Each check passes from Pending to either Success or Failed, and the reason for a failure
 * goes to the log.
 */
#include "Menu.Runtime/Sandbox/CheckCorsBehaviour.h"
#include "Client/HttpGameClientProvider.h"
#include "Common/Resource/ResourceManager.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(CheckCorsBehaviour, eng::Component) { c.operation<&Self::Check>("Check"); }

void CheckCorsBehaviour::Check() { _check = untilDestroyed(CheckAsync()); }
eng::Task<> CheckCorsBehaviour::CheckAsync() {
  SetState(State::Pending);
  // A stored setting takes precedence; without it the pictures are expected at the address of the
  // API.
  const std::string server =
      Common::ExtendedPlayerPrefs::GetString("image_server_url", Client::HttpGameClientProvider::GetApiBasePath());
  const std::string address = server + "/images/tanks/generated/common/1251/full.png";
  try {
    // An empty result is thrown, so that it ends in the same handler as a failed request.
    if (!co_await Common::ResourceManager::Instance().LoadOwnTextureAsync(address))
      throw std::runtime_error("there is no picture at " + address);
    SetState(State::Success);
  } catch (const std::exception& error) {  // being cancelled is none
    eng::logError("{}", error.what());
    SetState(State::Failed);
  }
}
void CheckCorsBehaviour::SetState(State state) {
  // Indexed by State, so the rows must keep the order of its enumerators.
  static constexpr std::pair<const char*, const char*> kLooks[]{
      {"Pending", "amber"}, {"Success", "mint"}, {"Failed", "coral"}};
  const auto& [text, colour] = kLooks[static_cast<int>(state)];
  stateText->text = text;
  stateGraphic->colour = eng::Tint(eng::themed(colour));
}
}  // namespace Quarnel::Menu
