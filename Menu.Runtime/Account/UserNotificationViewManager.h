// Shows the backend's notifications, one window after the other, the oldest first. One that has been shown, or needs
// no window, is deleted there.
#pragma once
#include "Api/Records/Social.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

namespace Quarnel::Menu {
class UserNotificationViewManager : public eng::Component {
  DESCRIBED(UserNotificationViewManager)
 public:
  static std::string GenerateMessage(const Api::UserNotificationDto& notification);  // with markup

 protected:
  void becameActive() override { _showing = ShowAsync(); }
  void becameInactive() override { _showing.cancel(); }  // an open window goes, and comes again later

 private:
  eng::Task<> ShowAsync();
  eng::Latest _showing;
};
}  // namespace Quarnel::Menu
