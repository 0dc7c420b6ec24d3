/*
 * Plays the backend in memory, so that the client can run without a network. Tanks, boosters and
 * matches work on state held by this object, while sign-in, boards and static data are made up on
 * the spot. A change to a record is made on a copy that then replaces the old one. Using a booster
 * also publishes events through the broker in `_events`, from which the streams made by
 * `ProfileEvents` read. Refusals are plain runtime errors thrown inside the task.
 */
#include "Api/Offline/GameClientClientDummy.h"
#include "Api/Offline/OfflineWallet.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Api {
// ---- signing in
static Reply<AccessRefreshToken> Tokens() {
  // The sign-in operations below share this reply and don't read their arguments, so no sign-in is
  // refused here.
  co_return AccessRefreshToken{.AccessToken = "zq", .RefreshToken = "vxk", .TokenType = "refresh", .ExpiresIn = 3600};
}
Reply<AccessRefreshToken> GameClientClientDummy::AcceptAuthCodeAsync(NeededText, Optional<ClientType>) {
  return Tokens();
}
Reply<AccessRefreshToken> GameClientClientDummy::RefreshTokenAsync(Needed<TokenRefreshCommand>, Optional<ClientType>) {
  return Tokens();
}
Reply<AccessRefreshToken> GameClientClientDummy::UserSignInAsync(Needed<SignInByEmailCommand>, Optional<ClientType>) {
  return Tokens();
}

// ---- tanks and boosters
Reply<TankDto> GameClientClientDummy::GetMeTankByUniqueIdAsync(NeededText id) {
  const auto tank = Tanks[id.value_or("")];
  // An id without a tank fails the task instead of yielding null.
  co_return tank ? tank : throw std::runtime_error("tank not found");
}
Reply<PageDtoTankDto> GameClientClientDummy::GetMeTanksAsync(Optional<int> page, Optional<int> size) {
  // Pages count from 0, and negative numbers become 0. The product is taken in 64 bits: page
  // 200000 of size 20000 would skip 4000000000, too many for 32. With five tanks, page 1 of size 2
  // skips two, appends the third and fourth and passes over the fifth, while `TotalSize` still
  // says 5.
  const std::int64_t each = std::max(size.value_or(20), 0);
  std::int64_t skipped = std::max(page.value_or(0), 0) * each;
  PageDtoTankDto reply{.Content = {{}}, .TotalSize = static_cast<std::int32_t>(Tanks.size())};
  for (const auto& [id, tank] : Tanks)
    if (skipped > 0)
      --skipped;
    else if (reply.Size < each) {
      reply.Content->push_back(*tank);
      ++reply.Size;
    }
  co_return reply;
}

namespace {
// The pointers to members let one piece of code serve each booster: `count` picks the field in the
// user's record, `told` the matching one in the event about the change.
struct Booster {  // where its count stands
  BoosterType type;
  std::int32_t UserDto::* count;
  Optional<std::int32_t> UserEventDataUser::* told;
};
// `BoosterType::None` has no row, so its count is 0 and it can't be used.
constexpr Booster boosters[] = {
    {BoosterType::ImproveDamage, &UserDto::BoosterImproveDamage, &UserEventDataUser::BoosterImproveDamage},
    {BoosterType::Microstun, &UserDto::BoosterMicroStun, &UserEventDataUser::BoosterMicroStun},
    {BoosterType::Slowdown, &UserDto::BoosterSlowdown, &UserEventDataUser::BoosterSlowdown},
    {BoosterType::TransparentBullets, &UserDto::BoosterTransparentBullets,
     &UserEventDataUser::BoosterTransparentBullets}};
// Null for a type without a row; callers have to test for it.
const Booster* Find(BoosterType type) {
  const auto* found = std::ranges::find(boosters, type, &Booster::type);
  return found == std::end(boosters) ? nullptr : found;
}
}  // namespace
std::int32_t GameClientClientDummy::GetBoosterCount(BoosterType type) const {
  const Booster* booster = Find(type);
  // `->` binds tighter than `.*`, so this reads the field of the user that `booster->count` points
  // to.
  return booster ? (*User).*booster->count : 0;
}
void GameClientClientDummy::SetBoosterCount(BoosterType type, std::int32_t count) {
  const Booster* booster = Find(type);
  if (!booster)
    return;
  // The record is copied, changed and assigned as a whole, before the event goes out, so a
  // listener that looks at `User` finds the new count.
  UserDto user = *User;
  user.*booster->count = count;
  User = user;
  // Just the changed count is filled in; the event is a difference, not the whole user.
  UserEventDataUser change;
  change.*booster->told = count;
  PublishEvent(UserEventType::User, change);
}
Reply<OperationResult> GameClientClientDummy::UserBuyBoosterAsync(Needed<BoosterBuyRequest> request) {
  if (const Booster* booster = Find(request->Type)) {
    UserDto user = *User;
    // The parentheses are needed: `++` binds tighter than `.*` and would otherwise apply to `user`
    // itself.
    ++(user.*booster->count);
    User = user;
  }
  co_return OperationResult{.Success = true};
}
Reply<void> GameClientClientDummy::UserUseBoosterAsync(Needed<BoosterUseRequest> request) {
  // The wait comes before any state is read. After it the task doesn't suspend again, so nothing
  // else can get in through a co_await between the check of the count and its decrease.
  co_await eng::delay(1);
  const std::string id = request->TankId.value_or("");
  const auto cached = Tanks[id];
  if (!cached)
    throw std::runtime_error("tank not exists");
  // An absent type becomes `None` and is refused below for its count of 0.
  const BoosterType type = request->Type.value_or(BoosterType::None);
  const std::int32_t count = GetBoosterCount(type);
  if (count <= 0)
    throw std::runtime_error("no have boosters");
  // All refusals lie above this line, so a failed use changes neither user nor tank. With a count
  // of 3, the user drops to 2 and is told of it first; then the tank gets the booster, and its
  // event follows once it is stored.
  SetBoosterCount(type, count - 1);
  TankDto tank = *cached;
  tank.Booster = type;
  Tanks.put(id, std::move(tank));
  PublishEvent(UserEventType::Tank, UserEventDataTank{.TankId = id, .Booster = type});
}

// ---- money, boards and public data
Reply<WalletOperationsConfigs> GameClientClientDummy::UserGetWalletOperationsAsync() {
  co_return OfflineWallet::Operations();
}
Reply<PageDtoUserWalletHistoryRow> GameClientClientDummy::UserPostWalletHistoryAsync(Text type, Optional<int> page,
                                                                                     Optional<int> size) {
  co_return OfflineWallet::History(type, page.value_or(0), size.value_or(20));
}
Reply<TankLeaderboardDto> GameClientClientDummy::TankLeaderboardGetAsync(Optional<int>, Optional<int>) {
  // The player's row takes the id of the first tank, and `begin()` of an empty collection must not
  // be read.
  if (Tanks.size() == 0)
    throw std::runtime_error("the player has no tank for the board");
  // Rating and rank follow from the position: 3 gives a rating of 30 and a rank of 2.
  const auto other = [](int position, const char* player, const char* tank) {
    return TankLeaderboardRowDto{.Position = position,
                                 .UserNickname = player,
                                 .UserUniqueId = "",
                                 .TankName = tank,
                                 .TankShortName = tank,
                                 .TankUniqueId = "",
                                 .Rating = 10 * position,
                                 .Rank = position - 1};
  };
  TankLeaderboardRowDto me = other(2, "me", "t2");
  me.UserUniqueId = "t2";
  me.TankName = User->UniqueId;
  me.TankUniqueId = (*Tanks.begin()).first;
  co_return TankLeaderboardDto{
      .Pinned = {{other(1, "not me", "t1"), me, other(3, "another man", "t3")}}, .Rows = {{me}}, .Total = 3};
}
Reply<UserStatsSliceDto> GameClientClientDummy::UserKillStatsGetAsync(Optional<int>, Optional<int>) {
  // The value follows from the position as well, so the player at 2 has 20, both in `Rows` and in
  // `Me`.
  const auto row = [](int position, const char* player) {
    return UserStatRowDto{.Position = position, .Nickname = player, .Value = 10 * position};
  };
  const UserStatRowDto me = row(2, "me");
  co_return UserStatsSliceDto{.Rows = {{row(1, "not me"), me, row(3, "another man")}}, .Me = me, .Total = 3};
}
Reply<ClientStaticData> GameClientClientDummy::ClientGetStaticDataAsync() {
  co_return ClientStaticData{.BuyTankUrl = "url1", .RankRatings = {{}}, .TxUrls = {{}}};
}
Reply<TankDto> GameClientClientDummy::CommonGenerateTankAsync(Optional<int>, Text, Text, Optional<int>,
                                                              List<TankPerkType>, Optional<bool>) {
  throw NotImplementedError("CommonGenerateTank");
  co_return nullptr;  // makes it fail as a task
}
Reply<List<Optional<TankDto>>> GameClientClientDummy::CommonGenerateTanksAsync(Optional<int>, Text, Text,
                                                                               List<TankPerkType>, Optional<int>,
                                                                               Optional<int>, Optional<bool>) {
  throw NotImplementedError("CommonGenerateTanks");
  co_return std::nullopt;
}

// ---- matches and live events
Reply<MatchmakingStateDto> GameClientClientDummy::MatchmakingSearchAsync(Needed<SearchMatchRequestDto> request) {
  // The tank is looked up only when no search is running. During a search the request goes on to
  // `Search` whatever tank it names.
  if (_matchmaking.State()->State != MatchSearchState::Search && !Tanks[request->TankId.value_or("")])
    throw std::runtime_error("tank not found");
  _matchmaking.Search(*request);
  // Read after `Search`, so the reply shows the state that the call has led to.
  co_return _matchmaking.State();
}
Reply<void> GameClientClientDummy::MatchmakingCancelAsync() {
  _matchmaking.Cancel();
  // Makes this function a coroutine, which is what turns it into a task.
  co_return;
}
Reply<void> GameClientClientDummy::GameMarkResultConsumedAsync(NeededText) {
  // The id isn't read: what is consumed is the result that `_matchmaking` holds.
  _matchmaking.ConsumeResult();
  co_return;
}
// The caller has to pair `type` with the matching kind of data, as `Tank` with
// `UserEventDataTank`; nothing here compares them.
void GameClientClientDummy::PublishEvent(UserEventType type, UserEventData data) const {
  _events->Publish(UserEvent{.Event = type, .Data = std::move(data)});
}

namespace {
// Reads the broker in the way a live stream is read: the first `Next` reports the connection,
// later ones wait for published events. It shares ownership of the broker, so it can outlive the
// client that made it.
class OfflineEventStream final : public IUserEventStream {
 public:
  explicit OfflineEventStream(std::shared_ptr<AsyncMessageBroker<UserEvent>> broker) : _broker(std::move(broker)) {}
  Reply<UserEvent> Next() override {
    // `exchange` returns the old value: false on the first call, which leads to `Connected()`, and
    // true from then on.
    if (std::exchange(_connected, true)) {
      // Subscribes once and keeps the queue, so that events published between two later reads wait
      // in it.
      _events = _events ? _events : _broker->Subscribe();
      return Take(_events);
    }
    return Connected();
  }

 private:
  using Events = std::shared_ptr<eng::Queue<UserEvent>>;
  static Reply<UserEvent> Connected() { co_return UserEvent{.Event = UserEventType::Connected}; }
  // Static, with the queue as its own parameter: a waiting task keeps the subscription alive and
  // doesn't need the stream object.
  static Reply<UserEvent> Take(Events events) {
    const auto event = co_await events->take();
    co_return event ? eng::Shared<UserEvent>(*event) : nullptr;
  }
  const std::shared_ptr<AsyncMessageBroker<UserEvent>> _broker;
  Events _events;
  bool _connected = false;
};
}  // namespace
std::unique_ptr<IUserEventStream> GameClientClientDummy::ProfileEvents() {
  // Each stream subscribes for itself, so two readers don't take events from each other.
  return std::make_unique<OfflineEventStream>(_events);
}
}  // namespace Quarnel::Api
