#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class NotAvailableForFreeTankBehaviour : public eng::Component {  // on a button beside what free tanks can't have
  DESCRIBED(NotAvailableForFreeTankBehaviour)
 protected:
  void created() override;
};
}  // namespace Quarnel::Menu
