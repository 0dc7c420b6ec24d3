// The player's money: a frame of tabs, with the balance beside them.
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/WalletSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Menu.Runtime/Economy/Wallet/WalletWithdrawView.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
class WalletView : public TabbedFrameViewBase {
  DESCRIBED(WalletView)
 public:
  void OnActivate() override;  // loads the wallets and terms anew

 protected:
  void created() override;

 private:
  eng::Part<eng::Tabs> _tabPanel{this, "tabs"};
  eng::Part<WalletWithdrawView> _walletWithdrawView{this, "withdraw-page"};
  int _historyTabIndex = 3;  // opened by a withdrawal; set by the template
};

class BalanceView : public eng::Component {
  DESCRIBED(BalanceView)
 protected:
  void display() override;

 private:
  eng::Part<eng::Label> _goldText{this, "gold"}, _usdText{this, "usd"}, _rateText{this, "rate"};
};

class WalletInSideButtonView : public eng::Component {  // the account to which withdrawals go, linked to the profile
  DESCRIBED(WalletInSideButtonView)
 protected:
  void display() override;

 private:
  void CopyWallet();
  eng::Part<eng::SceneObject> _haveWallet{this, "linked"}, _notHaveWallet{this, "not-linked"};
  eng::Part<eng::Label> _walletText{this, "account"};
  eng::Part<eng::Button> _copyWalletButton{this, "copy"};
};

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
