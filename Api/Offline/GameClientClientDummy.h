// A substitute for the backend inside the program: one player, whose data lasts as long as the program runs. It has no
// friends, groups, store or notifications; their operations fail.
#pragma once
#include "Api/Offline/NotImplementedApi.h"
#include "Api/Offline/OfflineMatchmaking.h"

namespace Quarnel::Api {
// All three interfaces are answered by this one object. An operation that isn't overridden here
// ends in NotImplementedApi, which throws at the call itself, before there is a Reply to wait for.
// The base is inherited privately, so outside code reaches the operations through Auth, Game and
// Common, whose bodies may still convert *this.
class GameClientClientDummy final : public IGameClient, NotImplementedApi {
 public:
  eng::Shared<UserDto> User;
  eng::Dictionary<std::string, eng::Shared<TankDto>> Tanks;  // by their unique ids

  void SetAccessToken(Text) override {}
  // Like Game and Common below, hands out a reference to this object: it owns nothing new and must
  // not be used after the client has gone.
  IGameAuthApiAsync& Auth() override { return *this; }
  IGameApiAsync& Game() override { return *this; }
  ICommonApiAsync& Common() override { return *this; }

 private:
  // Whatever is entered is accepted.
  Reply<AccessRefreshToken> AcceptAuthCodeAsync(NeededText code, Optional<ClientType> clientType) override;
  Reply<AccessRefreshToken> RefreshTokenAsync(Needed<TokenRefreshCommand> command, Optional<ClientType>) override;
  Reply<AccessRefreshToken> UserSignInAsync(Needed<SignInByEmailCommand> command, Optional<ClientType>) override;

  Reply<UserDto> ProfileGetAsync() override { co_return User; }
  Reply<TankDto> GetMeTankByUniqueIdAsync(NeededText id) override;
  Reply<PageDtoTankDto> GetMeTanksAsync(Optional<int> page, Optional<int> size) override;

  Reply<OperationResult> UserBuyBoosterAsync(Needed<BoosterBuyRequest> request) override;  // one, for nothing
  Reply<void> UserUseBoosterAsync(Needed<BoosterUseRequest> request) override;             // takes a second
  std::int32_t GetBoosterCount(BoosterType type) const;
  void SetBoosterCount(BoosterType type, std::int32_t count);
  void PublishEvent(UserEventType type, UserEventData data) const;

  Reply<WalletOperationsConfigs> UserGetWalletOperationsAsync() override;
  Reply<PageDtoUserWalletHistoryRow> UserPostWalletHistoryAsync(Text type, Optional<int> page,
                                                                Optional<int> size) override;
  Reply<TankLeaderboardDto> TankLeaderboardGetAsync(Optional<int> page, Optional<int> size) override;
  Reply<UserStatsSliceDto> UserKillStatsGetAsync(Optional<int> page, Optional<int> size) override;

  // Answers with an empty page where the base would throw, so a caller that loads the goods gets
  // nothing to show instead of an error.
  Reply<PageDtoBoosterItem> ClientGetBoostersAsync() override { return Empty<PageDtoBoosterItem>(); }
  Reply<PageDtoTankStarProduct> ClientGetStarsAsync() override { return Empty<PageDtoTankStarProduct>(); }
  Reply<ClientVersionDto> ClientGetLatestVersionAsync() override { co_return ClientVersionDto{.LatestVersion = "0.0"}; }
  Reply<ClientStaticData> ClientGetStaticDataAsync() override;
  Reply<MatchTypesDto> MatchTypesListAsync() override { co_return MatchTypesDto{.Values = {{}}}; }
  Reply<TankDto> CommonGenerateTankAsync(Optional<int>, Text, Text, Optional<int>, List<TankPerkType>,
                                         Optional<bool>) override;
  Reply<List<Optional<TankDto>>> CommonGenerateTanksAsync(Optional<int>, Text, Text, List<TankPerkType>, Optional<int>,
                                                          Optional<int>, Optional<bool>) override;

  Reply<MatchmakingStateDto> MatchmakingSearchAsync(Needed<SearchMatchRequestDto> request) override;
  Reply<MatchmakingStateDto> MatchmakingInfoAsync() override { co_return _matchmaking.State(); }
  Reply<void> MatchmakingCancelAsync() override;
  Reply<void> GameMarkResultConsumedAsync(NeededText requestId) override;
  // Succeeds at once without touching _matchmaking, so an emulated match goes on through its
  // remaining stages.
  Reply<void> GameForceExitAsync() override { co_return; }
  std::unique_ptr<IUserEventStream> ProfileEvents() override;

  // Serves each record made with PAGE: Content is filled in here, TotalSize and Size keep their 0.
  template <class Page>
  static Reply<Page> Empty() {
    // The outer braces fill the optional, the inner ones make the vector in it: the list is there
    // and has no items, which differs from no list at all.
    co_return Page{.Content = {{}}};
  }
  // Must stand before _matchmaking, which is built with a reference to this broker. Members are
  // destroyed in reverse order, so the broker is still there while _matchmaking goes.
  const std::shared_ptr<AsyncMessageBroker<UserEvent>> _events = std::make_shared<AsyncMessageBroker<UserEvent>>();
  OfflineMatchmaking _matchmaking{*_events};
};
}  // namespace Quarnel::Api
