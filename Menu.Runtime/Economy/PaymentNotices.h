#pragma once
#include "Client/PaymentSystem.h"

namespace Quarnel::Menu {
// A toast about a payment whose end no screen shows. Those that the PaymentSystem clears tell themselves.
void TellPayment(const Client::PaymentFate& fate);
}  // namespace Quarnel::Menu
