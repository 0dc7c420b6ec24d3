#pragma once
#include "Api/Records/SignIn.h"
#include "Api/Records/Wallet.h"

namespace Quarnel::Api::StandIn {
// Pages of the little world for a browser.
std::string CodePage(const std::string& nickname, const std::string& code);  // signs in to that player
std::string SignInPage(const std::string& refusal = {});                     // asks for whom a code is wanted
// The rows of one transaction. Without any it says that there is no such one.
std::string TransactionPage(const std::vector<UserWalletHistoryRow>& rows);
}  // namespace Quarnel::Api::StandIn
