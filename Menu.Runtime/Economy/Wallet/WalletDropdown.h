#pragma once
#include <optional>
#include "Api/Records/Wallet.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
// In the drop-down beside it: crypto wallets, of which the player chooses one. When the list changes, the choice stays
// at its wallet, wherever that stands then; money must not go to another network than the one picked.
class WalletDropdown : public eng::Component {
  DESCRIBED(WalletDropdown)
 public:
  using Wallet = Api::UserCryptoWalletDto;
  void Show(const eng::Shared<std::vector<Wallet>>& all, bool Wallet::* flag);  // in display(): those with the flag
  std::optional<Wallet> Chosen() const;                                         // reactive; none if there are none

 private:
  std::vector<Wallet> _wallets;
};
}  // namespace Quarnel::Menu
