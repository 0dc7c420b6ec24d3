// The bar above the screens of the signed-in player: where one is, who one is, what one owns, and the ways elsewhere.
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Frames/FrameManagerBehaviour.h"
#include "Menu.Runtime/Shell/TopBar/SideMenuView.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"

namespace Quarnel::Menu {
class MainMenuTopBarView : public eng::Component {
  DESCRIBED(MainMenuTopBarView)
 protected:
  void display() override;

 private:
  // Null when no frame is active or the active one is not a tabbed frame; callers must check.
  const TabbedFrameViewBase* Frame() const { return dynamic_cast<TabbedFrameViewBase*>(_frames->ActiveFrame().get()); }
  void ShowHelp();

  // Set by the template:
  eng::Ref<FrameManagerBehaviour> _frames;
  eng::Ref<SideMenuView> _soundPanel;

  eng::Part<eng::SceneObject> _backButton{this, "back"}, _mark{this, "mark"}, _helpButton{this, "help"};
  eng::Part<eng::Label> _viewTitle{this, "title"}, _tokens{this, "amount"}, _nickname{this, "nickname"};
  eng::Part<eng::Button> _hangarButton{this, "hangar"}, _storeButton{this, "store"}, _walletButton{this, "wallet"},
      _soundButton{this, "sounds"};
};

using Client::Game;

CLASS(MainMenuTopBarView, eng::Component) {
  // display() uses both references without a null check, so the template has to set them.
  c.field("frames", &Self::_frames).field("soundPanel", &Self::_soundPanel);
  c.operation<&Self::ShowHelp>("ShowHelp");
}

void MainMenuTopBarView::display() {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  // "none" stands both for a missing user and for a user without a nickname.
  _nickname->text = user ? user->Nickname.value_or("none") : "none";
  _tokens->text = TrimTrailingZeros(FormatCurrencyValue(user ? BalanceInHundredths(user->Gold) : 0, 2, 2));

  const TabbedFrameViewBase* frame = Frame();
  // There is nothing to go back to without a frame or on one that stays; then the mark takes the
  // place of the back button, and the title gets the type "logo".
  const bool lowest = !frame || frame->stays;
  _backButton->setActive(!lowest);
  _mark->setActive(lowest);
  _viewTitle->text = frame ? frame->Title() : "";
  _viewTitle->type = eng::typeOf(lowest ? "logo" : "title");
  _helpButton->setActive(frame && !frame->Help().empty());
  // Compared with the frame's term, so a screen with another term, or no frame at all, leaves all
  // three buttons unselected.
  _hangarButton->selected = frame && frame->term == "hangar";
  _storeButton->selected = frame && frame->term == "store";
  _walletButton->selected = frame && frame->term == "wallet";

  const auto& settings = GlobalSettings::Instance();
  // Both volumes must be 0: with music at 0 and sounds at 0.5 the icon remains "sound".
  const bool silent = settings.MusicVolume() == 0 && settings.SoundVolume() == 0;
  _soundButton->icon->picture = silent ? "sound-off" : "sound";
  _soundButton->selected = _soundPanel->Showed();
}
void MainMenuTopBarView::ShowHelp() {
  // Looks the frame up again at the press instead of relying on the one that display() saw.
  if (const TabbedFrameViewBase* frame = Frame())
    ShowHelpDialog(frame->Title(), frame->Help());
}
}  // namespace Quarnel::Menu
