#pragma once
#include "Menu.Runtime/Economy/Wallet/DecimalInputField.h"
#include "Menu.Runtime/Economy/Wallet/WalletDropdown.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
// Pays dollars out to the account that is linked to the player's profile.
class WalletWithdrawView : public eng::Component {
  DESCRIBED(WalletWithdrawView)
 public:
  eng::Event<> onWithdrawSucceed;

 protected:
  void display() override;

 private:
  void ShowAmounts(const Api::WalletOperationData& terms, const std::string& currency);
  void Withdraw() { run(WithdrawAsync()); }
  eng::Task<> WithdrawAsync();

  eng::Part<StatesView> _states{this, "states"};
  eng::Part<DecimalInputField> _usdInputField{this, "amount"};
  eng::Part<WalletDropdown> _networkDropdown{this, "network"};
  eng::Part<eng::Label> _walletText{this, "to"}, _finalAmountText{this, "receive"}, _commissionText{this, "commission"};
  eng::Part<eng::SceneObject> _noWallet{this, "no-account"};
  eng::Part<eng::Button> _withdrawButton{this, "pay-out"};
};
}  // namespace Quarnel::Menu
