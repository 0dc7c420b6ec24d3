#include <algorithm>
#include <span>
#include "Client/Game.h"
#include "Client/WalletSystem.h"
#include "Engine/Base/Text.h"
#include "Engine/QrCode/QrCode.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Tasks/Workers.h"
#include "Menu.Runtime/Economy/Wallet/WalletDropdown.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/Widgets/Clipboard.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
// The form for deposits: the address of the chosen wallet, also as a code to photograph. An address is made when the
// player first asks for it.
class WalletDepositView : public eng::Component {
  DESCRIBED(WalletDepositView)
 protected:
  void display() override;

 private:
  void ShowAddress(const Api::UserCryptoWalletDto& wallet);
  eng::Task<> DrawCodeAsync(std::string address);
  void CopyWallet();
  eng::Task<> TellCopiedAsync(std::string address);
  void CreateWallet();

  eng::Part<StatesView> _states{this, "states"};
  eng::Part<WalletDropdown> _networkDropdown{this, "network"};
  eng::Part<eng::SceneObject> _haveWalletBlock{this, "address"}, _noHaveWalletBlock{this, "no-address"},
      _qrBlock{this, "code"}, _noQrBlock{this, "no-code"}, _waitBlock{this, "waits"}, _emptyBlock{this, "empty-box"};
  eng::Part<eng::Label> _walletText{this, "address/text"}, _infoText{this, "address/info"},
      _createText{this, "no-address/hint"};
  eng::Part<eng::Image> _qrImage{this, "code/image"};
  eng::Part<eng::Button> _createWalletButton{this, "no-address/create"}, _copyButton{this, "address/copy"};
  std::string _drawn;  // the address in the code
  eng::Latest _drawing, _copied;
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
  const bool hasAddress = !wallet->WalletAddress.value_or("").empty(), waits = system.Creating();
  _haveWalletBlock->setActive(hasAddress);
  _qrBlock->setActive(hasAddress);
  _noHaveWalletBlock->setActive(!hasAddress);
  _noQrBlock->setActive(!hasAddress);
  _waitBlock->setActive(waits);
  _emptyBlock->setActive(!waits);
  _createWalletButton->interactable = !waits;
  _createText->text =
      LocalizationManager::Format("Create one to receive {} here", eng::uppered(wallet->Currency.value_or("")));
  if (hasAddress)
    ShowAddress(*wallet);
}
static std::shared_ptr<eng::Bitmap> InkOf(const eng::Bitmap& code) {  // white where it was black, and clear elsewhere
  auto ink = std::make_shared<eng::Bitmap>(code.width, code.height);
  for (int y = 0; y < code.height; ++y)
    std::ranges::transform(std::span(code.row(y), static_cast<std::size_t>(code.width)), ink->row(y),
                           [](std::uint32_t pixel) { return (pixel & 0xFF) < 0x80 ? 0xFFFFFFFFu : 0; });
  return ink;
}
void WalletDepositView::ShowAddress(const Api::UserCryptoWalletDto& wallet) {
  constexpr int kUsualMinimum = 5;
  const eng::Decimal minimum = FiguresOf(Game::Get<WalletSystem>()->Deposit()).Min.value_or(kUsualMinimum);
  const std::string coins = NetworkToDropdownItem(wallet);
  _infoText->text = LocalizationManager::Format(
      "Send only {0} to this address.\nSending any other coins may result in permanent loss.\nMIN: {1} {0}", coins,
      FormatCurrencyValue(minimum));
  _walletText->text = InEqualLines(*wallet.WalletAddress);
  if (_drawn == *wallet.WalletAddress)
    return;
  _drawn = *wallet.WalletAddress;
  _drawing = DrawCodeAsync(_drawn);
}
eng::Task<> WalletDepositView::DrawCodeAsync(std::string address) {
  constexpr int kSize = 512;
  _qrImage->sprite = nullptr;  // money must not go to the address before
  const auto ink = co_await eng::beside([=] { return InkOf(*eng::drawRobustQrCode(address, kSize)); });
  _qrImage->sprite = std::make_shared<eng::Sprite>(eng::Sprite::whole(ink));
}

void WalletDepositView::CopyWallet() {
  if (const auto wallet = _networkDropdown->Chosen(); wallet && wallet->WalletAddress)
    _copied = TellCopiedAsync(*wallet->WalletAddress);
}
eng::Task<> WalletDepositView::TellCopiedAsync(std::string address) {  // by the button itself
  Clipboard::Instance().CopyToClipboard(address);
  _copyButton->icon->picture = "check";
  _copyButton->label->term = "Copied";
  co_await eng::realDelay(1.5);
  _copyButton->icon->picture = "copy";
  _copyButton->label->term = "Copy address";
}
void WalletDepositView::CreateWallet() {
  if (const auto wallet = _networkDropdown->Chosen())
    run(Game::Get<WalletSystem>()->CreateWalletAsync(wallet->Network.value_or(""), wallet->SubNetwork,
                                                     wallet->Currency.value_or("")));
}
}  // namespace Quarnel::Menu
