#include "Menu.Runtime/Account/UserNotificationViewManager.h"
#include "Api/Records/Wallet.h"
#include "Client/Game.h"
#include "Client/UserNotificationSystem.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Account/WalletNoticeView.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::UserNotificationSystem;
using Notification = eng::Shared<Api::UserNotificationDto>;

CLASS(UserNotificationViewManager, eng::Component) {}

static Notification Oldest() {
  Notification oldest;
  if (!MenuViewChanger::MayNotify())
    return oldest;
  for (const auto& [id, notification] : Game::Get<UserNotificationSystem>()->Notifications)
    if (!oldest || id < oldest->Id)
      oldest = notification;
  return oldest;
}
eng::Task<> UserNotificationViewManager::ShowAsync() {
  for (;;) {
    co_await eng::until([] { return bool(Oldest()); });
    const Notification notification = Oldest();  // another window may have opened since
    if (!notification)
      continue;
    if (notification->Subject == "wallet") {
      const auto& window = ModalWindowManager::Instance().Open<WalletNoticeView>(
          *this, "menu/account/wallet-notice.xml", GenerateMessage(*notification));
      if ((co_await window.WaitCloseAsync()).empty()) {
        co_await eng::nextFrame();  // nobody has read it: the player is being signed out, or the scene changes
        continue;
      }
    }
    if (auto& all = *Game::Get<UserNotificationSystem>(); all.Notifications.find(notification->Id))
      all.DeleteById(notification->Id);  // else another device has done so
  }
}

// ---- what it says
static std::string Capitalised(std::string word) {
  if (!word.empty() && word[0] >= 'a' && word[0] <= 'z')
    word[0] = static_cast<char>(word[0] - 'a' + 'A');
  return word;
}
static std::string StatusText(const std::string& status) {
  const std::string word = Capitalised(status);
  return status == "approved"   ? eng::coloured(word, "green")
         : status == "rejected" ? eng::coloured(word, "red")
                                : eng::escapeMarkup(word);
}
std::string UserNotificationViewManager::GenerateMessage(const Api::UserNotificationDto& notification) {
  const std::string* content = notification.Content ? notification.Content->getIf<std::string>() : nullptr;
  if (!content)
    return "none";
  Api::WalletNotificationData data;
  try {
    data = Api::FromJson<Api::WalletNotificationData>(*content, Api::JsonMode::Transport);
  } catch (const eng::JsonError& error) {
    eng::logError("The wallet's notification {} can't be read: {}", notification.Id, error.what());
    return eng::escapeMarkup(*content);
  }
  std::string message;
  const auto add = [&](const char* field, const std::string& value) {
    message += (message.empty() ? "" : "\n") + eng::coloured(field, "grey") + ": " + value;
  };
  if (data.Type)
    add("Operation Type", eng::escapeMarkup(Capitalised(*data.Type)));
  if (data.Status)
    add("Status", StatusText(*data.Status));
  if (data.Network)
    add("Network", eng::escapeMarkup(*data.Network));
  if (data.Currency)
    add("Currency", eng::escapeMarkup(*data.Currency));
  if (data.Amount)
    add("Amount", FormatCurrencyValue(*data.Amount));
  return message;
}
}  // namespace Quarnel::Menu
