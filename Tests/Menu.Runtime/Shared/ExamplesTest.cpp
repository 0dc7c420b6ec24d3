// The examples of Menu.Runtime/Shared/README.md.
#include "Common/ClientUtils.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shared/Keys/InputSystem.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shared/Widgets/UITimer.h"
#include "Tests/Engine/Base/Document.h"
#include "Tests/Engine/Ui/UiFixture.h"

namespace Quarnel::Menu {
// Holds the code of the README's examples, which the test looks up in this very file. Changing a
// line here means changing it there as well.
class SharedExample : public eng::Component {
  DESCRIBED(SharedExample)
  struct {
    eng::Dictionary<std::string, eng::Shared<Api::TankDto>> Tanks;
  } garage;
  eng::Part<RemotePicture> tank{this, "tank"};
  eng::Part<InputControlView> email{this, "email"};
  eng::Part<eng::Toggle> damage{this, "damage"};
  eng::Part<UITimer> reset{this, "reset"};

  void NextMap() {}
  void display() override {
    reset->SetDelay(GlobalSettings::Instance().SoundVolume());
    const auto action = GameServer::GameAction::Fire;
    // An action may have no main key; Key::None then stands in for it, so ShortName still gets a
    // key.
    const eng::Key key = eng::the<GameInputKeyboardMapping>().TryGetActionKey(action, true).value_or(eng::Key::None);
    email->SetText(KeyCodeDictionary::ShortName(key));
  }
  // The test calls neither this method nor Widgets and Keys directly. That they compile shows that
  // the examples fit the current signatures.
  void Formats(const eng::Decimal& price, const Api::TankStats& stats, int count) {
    GlobalSettings::Instance().Save();
    GlobalSettings::Instance().Restore();
    const std::string text = FormatCurrencyValue(price) + NormalizeStat(stats.Armor) + ToStringFormat(count) +
                             LocalizationManager::Format("{} tanks", count);
    Clipboard::Instance().CopyToClipboard(text);
  }
  void Widgets(const eng::Shared<Api::TankDto>& record, const std::string& address, double seconds) {
    if (SortedTanks(garage.Tanks).empty() || SortedTanks(garage.Tanks, Common::NotFreeTankFilter).empty())
      tank->Show(*record);
    tank->Show(address);
    if (email->text().empty())
      email->SetErrorMessage("No such address");
    reset->SetDelay(seconds);
  }
  // Two lifetimes are shown: the shortcut is bound for as long as the component lives, the handler
  // only until the caller's subscriptions end.
  void Keys(eng::Subscriptions& whileWaiting) {
    InputSystem::Instance().Bind(whileAlive(), "ctrl+shift+T", "Next map", [this] { NextMap(); });
    InputSystem::Instance().AddHandler(
        whileWaiting, [this](const eng::InputEvent& press) { return press.key == eng::Key::None && active(); });
  }
};
CLASS(SharedExample, eng::Component) {}

TEST_F(UiTest, TheExamplesOfWhatMenuAndMatchShareWork) {
  const Document readme("Menu.Runtime/Shared/README.md");
  // Compares with an empty list, so a failure names the README examples that this file lacks.
  EXPECT_EQ(readme.examplesMissingIn({__FILE__}), Examples());
  // The component and all templates of the README go into one column and run for three steps
  // together; the log must stay empty.
  std::string all = "<SharedExample/>";
  for (const std::string& each : readme.templates())
    all += each;
  show("<column>" + all + "</column>");
  step(3);
  EXPECT_EQ(log, Examples());
}
}  // namespace Quarnel::Menu
