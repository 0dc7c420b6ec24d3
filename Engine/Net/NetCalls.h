// How remote calls travel, in both directions.
#pragma once
#include "Engine/Net/NetClass.h"
#include "Engine/Net/NetMessages.h"
#include "Engine/Net/NetObject.h"

namespace eng {
template <class Message>  // NetCommand or NetClientCall
void writeCall(Writer& w, const NetComponent& component, const NetCall& call, const Writer& arguments) {
  writeMessage(
      w, Message{{component.netId(), component.netIndex(), call.id, static_cast<std::uint32_t>(arguments.size() + 1)}});
  w.put(arguments.bytes);
}

// One that has come, and whom it is for; none of these where there is no such object, component or call.
struct ReceivedCall {
  explicit ReceivedCall(Reader& r)
      : head(messageIn<NetCommand>(r)),  // both directions look the same
        arguments(r.take(head.size ? head.size - 1 : 0)),
        object(the<NetTable>().find(head.object)),
        component(object ? object->component(head.component) : nullptr),
        call(component ? component->type().net->call(head.call) : nullptr) {}
  NetCallHead head;
  Reader arguments;
  NetObject* object;
  NetComponent* component;
  const NetCall* call;
};
}  // namespace eng
