#pragma once
#include "Menu.Runtime/Economy/Wallet/WalletDropdown.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
// Where the player can send money to: the address of the chosen wallet, also as a code to photograph. An address is
// made when the player first asks for it.
class WalletDepositView : public eng::Component {
  DESCRIBED(WalletDepositView)
 protected:
  void display() override;

 private:
  void ShowAddress(const Api::UserCryptoWalletDto& wallet);
  void CopyWallet();
  void CreateWallet();

  eng::Part<StatesView> _states{this, "states"};
  eng::Part<WalletDropdown> _networkDropdown{this, "network"};
  eng::Part<eng::SceneObject> _haveWalletBlock{this, "address"}, _noHaveWalletBlock{this, "no-address"},
      _qrBlock{this, "code"}, _noQrBlock{this, "no-code"}, _waitBlock{this, "waits"}, _emptyBlock{this, "empty-box"};
  eng::Part<eng::Label> _walletText{this, "address/text"}, _infoText{this, "address/info"},
      _createText{this, "no-address/hint"};
  eng::Part<eng::Image> _qrImage{this, "code/image"};
  eng::Part<eng::Button> _createWalletButton{this, "no-address/create"};
  std::string _drawn;  // the address in the code
  Busy _creating;
};
}  // namespace Quarnel::Menu
