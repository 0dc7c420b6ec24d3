#include "Api/Client/UserEventStream.h"
#include "Api/Client/ClientApiUtils.h"
#include "Api/Client/UserEventTransformer.h"

namespace Quarnel::Api {
Reply<UserEvent> UserEventStream::Next() {
  if (!messages_)
    messages_ = eng::the<eng::Http>().listen(
        {.address = configuration_->BasePath + "/game/me/events?client_type=" + ClientApiUtils::GetClientTypeString(),
         .headers = {{"Authorization", "Bearer " + configuration_->AccessToken.value_or("")}}});
  return Next(messages_);
}
Reply<UserEvent> UserEventStream::Next(Messages messages) {
  try {
    while (const auto message = co_await messages->take())
      if (eng::Shared<UserEvent> event = UserEventTransformer::Map(*message))
        co_return event;
  } catch (const eng::HttpError&) {  // for the reader a broken stream is one that has ended
  }
  co_return nullptr;
}
}  // namespace Quarnel::Api
