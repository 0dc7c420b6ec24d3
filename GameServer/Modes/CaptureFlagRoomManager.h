// The flags and flag bases of one room, on the server. One flag is in play at a time: three seconds after the start,
// and after each delivery, a new one appears.
#pragma once
#include "GameServer/Modes/NetworkFlagBaseObject.h"
#include "GameServer/Modes/NetworkFlagCapturedBaseRoomObject.h"

namespace Quarnel::GameServer {
class CaptureFlagRoomManager : public eng::Component {
  DESCRIBED(CaptureFlagRoomManager)
 public:
  void Init(NetworkRoom& room);  // bases and flags come with the start of the game
  void Release();                // takes back the flags and their zones; the bases go with the room's objects
  void CreateNewFlag();
  void DropFlag(NetworkFlagObject& flag);  // where its carrier stands or near it, else anywhere a flag may lie

 private:
  eng::Task<> ScheduleSpawnNewFlagAsync();
  void PlaceFlagBases();
  void CreateTeamBase(Point point, int team);
  void DropFlagOnMap(NetworkFlagObject& flag, Point point);
  Point GetRandomPointForSpawnFlag();
  void OnFlagCaptured(NetworkTank& tank, NetworkFlagCapturedBaseRoomObject& zone);
  void OnFlagBaseCollision(NetworkFlagBaseObject& base, NetworkRoomObject& other);
  void OnFlagDropFromTank(NetworkFlagObject& flag);
  void FlagDelivered(NetworkFlagObject& flag, NetworkFlagBaseObject& base);
  void SetFlagToBase(int team, NetworkFlagBaseObject& preferred);
  void OnFlagRelease(NetworkFlagObject& flag);

  const eng::Template *_flagCapturedBaseRoomTemplate = nullptr, *_flagTemplate = nullptr,
                      *_flagBaseTemplate = nullptr;  // set by the template
  std::vector<NetworkFlagCapturedBaseRoomObject::Self_> _flagCapturedBaseRooms;
  std::vector<NetworkFlagObject::Self_> _flags;
  std::vector<NetworkFlagBaseObject::Self_> _flagBases;  // in the order in which they came
  eng::Ref<NetworkRoom> _room;
  eng::Subscriptions _ofThisRoom;
  eng::Tasks _waiting;
};
}  // namespace Quarnel::GameServer
