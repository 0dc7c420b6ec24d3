#include "Menu.Runtime/Shell/TopBar/MainMenuTopBarView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/Widgets/LongText.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(MainMenuTopBarView, eng::Component) { c.field("frames", &Self::_frames).operation<&Self::ShowHelp>("ShowHelp"); }

void MainMenuTopBarView::display() {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  SetLongName(*_nickname, user ? user->Nickname.value_or("none") : "none", 360);
  _tokens->text = TrimTrailingZeros(FormatCurrencyValue(user ? user->Gold : 0, 2, 2));

  const TabbedFrameViewBase* frame = Frame();
  const bool lowest = !frame || frame->stays;
  _backButton->setActive(!lowest);
  _mark->setActive(lowest);
  _viewTitle->text = frame ? frame->Title() : "";
  _helpButton->setActive(frame && !frame->Help().empty());
  _hangarButton->selected = frame && frame->term == "hangar";
  _storeButton->selected = frame && frame->term == "store";
}
void MainMenuTopBarView::ShowHelp() {
  if (const TabbedFrameViewBase* frame = Frame())
    ShowHelpDialog(frame->Title(), frame->Help());
}
}  // namespace Quarnel::Menu
