#include "Menu.Runtime/Economy/Wallet/WalletView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/WalletSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::GarageSystem, Client::WalletSystem, Client::CurrencyType;

CLASS(WalletView, TabbedFrameViewBase) { c.field("_historyTabIndex", &Self::_historyTabIndex); }
CLASS(BalanceView, eng::Component) {}
CLASS(WalletInSideButtonView, eng::Component) { c.operation<&Self::CopyWallet>("CopyWallet"); }

void WalletView::created() {
  on(_walletWithdrawView->onWithdrawSucceed, [this] { _tabPanel->chosen = _historyTabIndex; });
}
void WalletView::OnActivate() { Game::Get<WalletSystem>()->Refresh(); }

void BalanceView::display() {
  const auto user = Game::Get<GarageSystem>()->User();
  _goldText->text = FormatCurrencyValue(user ? user->Gold : 0);
  _usdText->text = FormatCurrencyValue(user ? user->Usd : 0);
  const auto terms = Game::Get<WalletSystem>()->GetConvertConfigObservable(CurrencyType::GOLD, CurrencyType::USD)();
  _rateText->object().setActive(IsActive(terms));
  _rateText->text = fmt::format("1 ZELT = {} USD", FormatCurrencyValue(ConvertRate(FiguresOf(terms))));
}

static std::string LinkedAccount() {
  const auto user = Game::Get<GarageSystem>()->User();
  return user ? user->EthAccount.value_or("") : "";
}
void WalletInSideButtonView::display() {
  const std::string account = LinkedAccount();
  _haveWallet->setActive(!account.empty());
  _notHaveWallet->setActive(account.empty());
  _walletText->text = account.size() < 12 ? account : account.substr(0, 5) + "..." + account.substr(account.size() - 3);
}
void WalletInSideButtonView::CopyWallet() {
  Clipboard::Instance().CopyToClipboard(LinkedAccount());
  PopupManager::Instance().Show({.Message = "Copy Wallet to Clipboard", .At = _copyWalletButton, .Moving = false});
}
}  // namespace Quarnel::Menu
