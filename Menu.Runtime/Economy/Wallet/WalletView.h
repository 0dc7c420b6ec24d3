// The player's money: a frame of tabs, with the balance beside them.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Economy/Wallet/WalletWithdrawView.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"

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
}  // namespace Quarnel::Menu
