#include "Client/Game.h"
#include "Client/WalletSystem.h"
#include "Engine/Base/Text.h"
#include "Engine/QrCode/QrCode.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Wallet/WalletDropdown.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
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

using Client::Game, Client::WalletSystem;

CLASS(WalletDepositView, eng::Component) {
  c.operation<&Self::CopyWallet>("CopyWallet").operation<&Self::CreateWallet>("CreateWallet");
}

void WalletDepositView::display() {
  auto& system = *Game::Get<WalletSystem>();
  _networkDropdown->Show(system.Wallets(), &Api::UserCryptoWalletDto::Deposit);
  const auto wallet = _networkDropdown->Chosen();
  if (!_states->Show(system, !wallet))
    return;
  const bool hasAddress = !wallet->WalletAddress.value_or("").empty(), waits = _creating();
  _haveWalletBlock->setActive(hasAddress);
  _qrBlock->setActive(hasAddress);
  _noHaveWalletBlock->setActive(!hasAddress);
  _noQrBlock->setActive(!hasAddress);
  _waitBlock->setActive(waits);
  _emptyBlock->setActive(!waits);
  _createWalletButton->interactable = !waits;
  _createText->text = fmt::format("Create one to receive {} here.", eng::uppered(wallet->Currency.value_or("")));
  if (hasAddress)
    ShowAddress(*wallet);
}
void WalletDepositView::ShowAddress(const Api::UserCryptoWalletDto& wallet) {
  constexpr int kUsualMinimum = 5, kCodeSize = 512;
  const eng::Decimal minimum = FiguresOf(Game::Get<WalletSystem>()->Deposit()).Min.value_or(kUsualMinimum);
  const std::string coins = NetworkToDropdownItem(wallet);
  _infoText->text =
      fmt::format("Send only {0} to this address.\nSending any other coins may result in permanent loss.\nMIN: {1} {0}",
                  coins, FormatCurrencyValue(minimum));
  _walletText->text = *wallet.WalletAddress;
  if (_drawn == *wallet.WalletAddress)
    return;
  _drawn = *wallet.WalletAddress;
  _qrImage->sprite = std::make_shared<eng::Sprite>(eng::Sprite::whole(eng::drawRobustQrCode(_drawn, kCodeSize)));
}

void WalletDepositView::CopyWallet() {
  if (const auto wallet = _networkDropdown->Chosen(); wallet && wallet->WalletAddress)
    Clipboard::Instance().CopyToClipboard(*wallet->WalletAddress);
}
void WalletDepositView::CreateWallet() {
  if (const auto wallet = _networkDropdown->Chosen())
    run(_creating.During(Game::Get<WalletSystem>()->CreateWalletAsync(wallet->Network.value_or(""), wallet->SubNetwork,
                                                                      wallet->Currency.value_or(""))));
}
}  // namespace Quarnel::Menu
