/*
 * Joins the rules into one object and turns the changes they make into events. Advance moves the
 * clock, lets the parts act on the shared account in a fixed order, and then compares the result
 * with _told, the state last reported. The methods that tell of a change store the new state there
 * before they send, so the same change isn't told twice.
 */
#include "Api/StandIn/World.h"

namespace Quarnel::Api::StandIn {
// _told is a member and so is filled after all the bases are built. The state at the start
// therefore counts as known and causes no events.
World::World(Account account, Instant now, Surroundings around)
    : Player(std::move(account), now, std::move(around.send)),
      Profile(self(), std::move(around.isTaken), std::move(around.beside)),
      Notifications(self()),
      Garage(self(), *this),
      Shop(self(), *this),
      Wallet(self(), *this),
      People(self()),
      Matches(self(), *this, around.host),
      Group(self(), *this, *this),
      Visitors(self(), *this, *this, *this),
      Leaderboards(self(), *this),
      _told{Player::account.User, Player::account.Tanks, Player::account.Bought, Matches::Present()} {}

template <class Part>
void World::Follow() {
  // The cast picks the Advance of one base, which World's own Advance would otherwise hide.
  _survive("A rule of the little world", [this] { static_cast<Part&>(*this).Advance(); });
}
void World::Advance(Instant to) {
  // All that is pending is decided within two minutes. They pass second by second, so that each rule finds its own
  // moment as `now`, also after a night.
  const Instant settled = now + std::chrono::minutes(2);
  do {
    // A jump of 8 hours makes 120 steps of a second and then one straight to the end; 0.2 seconds
    // make a single pass. If `to` lies in the past, the clock stays where it is and the rules
    // still run once.
    now = now < settled ? std::clamp(to, now, now + std::chrono::seconds(1)) : std::max(now, to);
    Follow<Garage>();
    Follow<Wallet>();
    Follow<People>();
    Follow<Matches>();
    Follow<Group>();
    Follow<Visitors>();
  } while (now < to);
  TellChanges();
}

// Events follow from what has changed, so that no rule can forget one. Only friends, groups and notifications tell by
// themselves, since theirs say why.
void World::TellChanges() {
  if (account.User != _told.user)
    TellUser();
  if (account.Tanks != _told.tanks)
    TellTanks();
  if (account.Bought != _told.bought)
    TellStore();
  if (Matches::Present() != _told.match)
    TellMatch();
}
void World::TellUser() {
  const UserDto before = std::exchange(_told.user, account.User);
  const auto changed = [&]<class T>(T UserDto::* member) {
    return account.User.*member == before.*member ? Optional<T>() : Optional<T>(account.User.*member);
  };
  const UserEventDataUser event{.BoosterImproveDamage = changed(&UserDto::BoosterImproveDamage),
                                .BoosterMicroStun = changed(&UserDto::BoosterMicroStun),
                                .BoosterSlowdown = changed(&UserDto::BoosterSlowdown),
                                .BoosterTransparentBullets = changed(&UserDto::BoosterTransparentBullets),
                                .Gold = changed(&UserDto::Gold),
                                .Usd = changed(&UserDto::Usd),
                                .Rating = changed(&UserDto::Rating),
                                .Region = account.User.Region == before.Region ? Text() : account.User.Region};
  // The user can differ in a field not copied above, such as Nickname. The event would then be
  // empty, so Dirty is set instead.
  Tell(event == UserEventDataUser() ? UserEventDataUser{.Dirty = true} : event);
}
void World::TellTanks() {
  const std::vector<OwnedTank> before = std::exchange(_told.tanks, account.Tanks);
  for (const OwnedTank& tank : account.Tanks) {
    const auto old = std::ranges::find(before, tank.Id, &OwnedTank::Id);
    if (old == before.end())
      Tell(UserEventDataTank{.TankId = tank.Id, .Add = true});
    else if (tank != *old)
      Tell(UserEventDataTank{.TankId = tank.Id, .Dirty = true});
  }
}
void World::TellStore() {
  // The earlier offer is worked out again from the earlier purchases, to be compared with the
  // present one. Here `now` is a list and hides the clock.
  const StoreItemListDto before = OfferAfter(std::exchange(_told.bought, account.Bought)), now = UserGetStoreList();
  if (now.Tanks->size() != before.Tanks->size())
    return Tell(UserEventDataStore());  // clients load the list anew
  for (std::size_t i = 0; i < now.Tanks->size(); ++i)
    if (const auto& item = (*now.Tanks)[i]; item != (*before.Tanks)[i])
      Tell(UserEventDataStore{.Id = item->Id, .MintedCurrent = item->MintedCurrent, .MintedTotal = item->MintedTotal});
}
void World::TellMatch() {
  // `match` refers to the stored copy, so the event describes the very state that the next
  // comparison uses.
  const MatchmakingStateDto& match = _told.match = Matches::Present();
  UserEventDataMatchmaking event{
      .RequestId = match.RequestId, .State = match.State, .Result = match.Result, .CancelCause = match.CancelCause};
  if (match.Game) {
    event.Game = GameConnectionInfo{.Urls = match.Game->Connections, .NetworkVersion = match.Game->NetworkVersion};
    event.PlayerId = match.Game->PlayerId;
  }
  if (match.Search)
    event.Search =
        SearchMatchTaskUpdateDto{.RoomSize = match.Search->RoomSize, .GroupPreview = match.Search->GroupPreview};
  Tell(event);
}
}  // namespace Quarnel::Api::StandIn
