// How to read the lists of operations. One row is one operation:
//
//   SIGNED(Any, PostUserTankLevelUp, "POST /game/me/tanks/{unique_id}/level_up?level",
//          (NeededText uniqueId, int level), uniqueId, level)
//
// result, name, request, parameters, and the parameters' names once more. SIGNED sends the player's token, OPEN never
// does. A record travels as the JSON body; all other values fill the keys of the request from left to right.
// An absent Needed... and a record without a required member fail the call before anything is sent; an absent Optional,
// Text or List leaves its key out.
//
// A list is included wherever something is to be made of every operation, with OPEN and SIGNED as that place needs
// them.
#ifndef OPEN  // a list opened by itself in an editor
#include "Api/Client/Operation.h"
#define OPEN(Result, Name, request, parameters, ...) Quarnel::Api::Reply<Result> Name##Async parameters;
#define SIGNED OPEN
using namespace Quarnel::Api;
#endif
