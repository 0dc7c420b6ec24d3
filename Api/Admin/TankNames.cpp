#include "Api/Admin/TankNames.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(TankNameRecord) {
  FIELD(Country, Required);
  FIELD(CountryCode, Required);
  FIELD(Name, Required);
  FIELD(ShortName, Required);
  FIELD(Type, Required);
  FIELD(Tier, Required);
}
FIELDS(CountryInfoDto) {
  FIELD(Country, Required);
  FIELD(Effect);
  FIELD(Chance, Required);
}
FIELDS(PerkInfoDto) {
  FIELD(Type, Required);
  FIELD(Effect);
  FIELD(Chance, Required);
}
FIELDS(TankModelPartsDto) {
  FIELD(Body, Required);
  FIELD(Chassis, Required);
  FIELD(Tower, Required);
  FIELD(Barrel, Required);
  FIELD(Colors);
}
FIELDS(TankModelPartEffect) {
  FIELD(SourceName, Required);
  FIELD(EffectByIndex, Required);
}
FIELDS(TankModelEffectConfiguration) {
  FIELD(Body);
  FIELD(Chassis);
  FIELD(Tower);
  FIELD(Barrel);
}
FIELDS(TankPartPatchDto) { FIELD(PointsUsed); }
FIELDS(TankDistributePointPartDto) {
  FIELD(StatsPerPoint, Required);
  FIELD(Limit);
}
FIELDS(TankDistributePointResponse) {
  FIELD(Body, Required);
  FIELD(Chassis, Required);
  FIELD(Tower, Required);
  FIELD(Barrel, Required);
  FIELD(Points);
}
FIELDS(TankSetUserRequest) {
  FIELD(UserId);
  FIELD(EthAccount);
  FIELD(TankId, Required);
}
}  // namespace Quarnel::Api
