#pragma once
#include "Api/Records/UserEvent.h"
#include "Engine/Http/Http.h"
#include "Engine/Reactive/Shared.h"

namespace Quarnel::Api::UserEventTransformer {
// Makes an event of a stream's message: "tank:{...}", or "connected". None for a message that isn't meant for this
// client, and for an unreadable one, which is logged.
eng::Shared<UserEvent> Map(const eng::HttpEvent& message);

Optional<UserEventData> ReadDataFromString(UserEventType eventType, const std::string& data);
}  // namespace Quarnel::Api::UserEventTransformer
