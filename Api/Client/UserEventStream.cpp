/*
 * Opens the connection on the first `Next`, with the address and token of that moment, and yields
 * one readable event per call.
 */
#include "Api/Client/UserEventStream.h"
#include "Api/Client/ClientApiUtils.h"
#include "Api/Client/UserEventTransformer.h"

namespace Quarnel::Api {
Reply<UserEvent> UserEventStream::Next() {
  if (!_messages)
    _messages = eng::the<eng::Http>().listen(
        {.address = _configuration->BasePath + "/game/me/events?client_type=" + ClientApiUtils::GetClientTypeString(),
         .headers = {{"Authorization", "Bearer " + _configuration->AccessToken.value_or("")}}});
  // The static overload holds the queue itself and doesn't use this object, which may go while the
  // task waits.
  return Next(_messages);
}
Reply<UserEvent> UserEventStream::Next(Messages messages) {
  try {
    // A message that maps to no event is skipped, and the wait goes on.
    while (const auto message = co_await messages->take())
      if (eng::Shared<UserEvent> event = UserEventTransformer::Map(*message))
        co_return event;
  } catch (const eng::HttpError&) {  // for the reader a broken stream is one that has ended
  }
  co_return nullptr;
}
}  // namespace Quarnel::Api
