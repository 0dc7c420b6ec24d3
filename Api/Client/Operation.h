// The types in the lists of operations; see OperationList.h.
#pragma once
#include "Api/Client/FileParameter.h"
#include "Api/Records/Matchmaking.h"
#include "Api/Records/SignIn.h"
#include "Api/Records/Store.h"
#include "Api/Records/UserEvent.h"
#include "Api/Records/Wallet.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Tasks/Task.h"

namespace Quarnel::Api {
// Absent fails the call with an ApiException of code 400 before anything is sent.
template <class T>
struct Needed : Optional<T> {
  using Optional<T>::Optional;
  Needed(Optional<T> value) : Optional<T>(std::move(value)) {}
};
using NeededText = Needed<std::string>;

// The data of a reply. A record may be absent; an enumeration is 0 then; all other results are optional by themselves.
template <class T>
struct ReplyData {
  using Type = T;
};
template <IsRecord R>
struct ReplyData<R> {
  using Type = eng::Shared<R>;
};
template <class T>
using DataOf = typename ReplyData<T>::Type;

// A reply on its way: Reply<UserDto> is a task that yields an eng::Shared<UserDto>.
template <class T>
using Reply = eng::Task<DataOf<T>>;
}  // namespace Quarnel::Api
