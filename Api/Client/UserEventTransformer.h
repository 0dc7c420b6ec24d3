#pragma once
#include "Api/Records/UserEvent.h"
#include "Engine/Http/Http.h"
#include "Engine/Reactive/Shared.h"

namespace Quarnel::Api::UserEventTransformer {
// Makes an event of a stream's message: "tank:{...}", or "connected". None for what is not meant for this client; what
// can't be read is logged.
eng::Shared<UserEvent> Map(const eng::HttpEvent& message);

Optional<UserEventData> ReadDataFromString(UserEventType eventType, const std::string& data);
}  // namespace Quarnel::Api::UserEventTransformer
