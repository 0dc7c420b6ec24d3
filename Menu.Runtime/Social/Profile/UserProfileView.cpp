/*
 * Fills a player's card and opens the full page from it. Setup keeps the id for OpenProfile and
 * hands it to the action buttons; the avatar's opens event leads to OpenProfile. Optional parts
 * are tested before use, as a template may leave them out.
 */
#include "Menu.Runtime/Social/Profile/UserProfileView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/Widgets/MultiClick.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"

namespace Quarnel::Menu {
CLASS(ProfileAvatar, eng::Selectable) {}
CLASS(UserProfileView, eng::Component) {}

void ProfileAvatar::created() {
  OnClicks(whileAlive(), *this, 2, 0.5, [this] { opens(); });
}
// Clicks end here and don't reach Selectable; other pointer events do.
bool ProfileAvatar::pointer(const eng::PointerEvent& event) {
  return event.kind == eng::PointerEvent::Click || Selectable::pointer(event);  // one click opens nothing
}

void UserProfileView::created() {
  if (_avatarButton)
    on(_avatarButton->opens, [this] { OpenProfile(); });
}
void UserProfileView::Setup(const Api::UserProfileDto& user) {
  _uniqueId = user.UniqueId.value_or("");
  _actions->Setup(_uniqueId);
  _profileAvatarImage->Show(user.AvatarUrl);
  if (_nobody) {
    _nobody->setActive(!user.UniqueId);
    _profileAvatarImage->object().setActive(bool(user.UniqueId));
  }
  _nicknameText->text = user.Nickname.value_or("-");
  // Without an id both marks are hidden, so nobody is not shown as offline.
  _online->setActive(user.UniqueId && user.Online);
  _offline->setActive(user.UniqueId && !user.Online);
  if (_emailText)
    _emailText->text = user.Email.value_or("-");
  if (_tanksCountText)
    _tanksCountText->text = user.Tanks ? LocalizationManager::Format("{} tanks", *user.Tanks) : "-";
  // The view is reused, so it must be hidden again for a player without statistics.
  if (_userStatisticsView) {
    _userStatisticsView->object().setActive(bool(user.Statistics));
    if (user.Statistics)
      _userStatisticsView->Setup(*user.Statistics);
  }
}
void UserProfileView::OpenProfile() {
  // A card of nobody has no id to put in the route.
  if (!_uniqueId.empty())
    FrameOpener::Current().Open("profile/" + _uniqueId);
}
}  // namespace Quarnel::Menu
