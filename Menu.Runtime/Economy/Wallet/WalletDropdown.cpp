#include "Menu.Runtime/Economy/Wallet/WalletDropdown.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Wallet/WalletUtils.h"

namespace Quarnel::Menu {
CLASS(WalletDropdown, eng::Component) {}

void WalletDropdown::Show(const eng::Shared<std::vector<Wallet>>& all, bool Wallet::* flag) {
  const auto before = Chosen();
  _wallets.clear();
  if (all)
    std::ranges::copy_if(*all, std::back_inserter(_wallets), flag);
  std::ranges::stable_sort(_wallets, UserCryptoWalletDtoComparer());

  std::vector<std::string> names;
  for (const Wallet& wallet : _wallets)
    names.push_back(NetworkToDropdownItem(wallet));
  const auto same = std::ranges::find_if(_wallets, [&](const Wallet& wallet) {
    return before && std::tie(wallet.Network, wallet.SubNetwork, wallet.Currency) ==
                         std::tie(before->Network, before->SubNetwork, before->Currency);
  });
  auto& dropdown = *get<eng::DropDown>();
  dropdown.setOptions(std::move(names));
  dropdown.chosen = same == _wallets.end() ? 0 : static_cast<int>(same - _wallets.begin());
}
std::optional<WalletDropdown::Wallet> WalletDropdown::Chosen() const {
  const auto index = static_cast<std::size_t>(get<eng::DropDown>()->chosen());
  return index < _wallets.size() ? std::optional(_wallets[index]) : std::nullopt;
}
}  // namespace Quarnel::Menu
