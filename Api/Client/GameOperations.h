// The signed-in player's operations.
#include "Api/Client/OperationList.h"
// Every entry is SIGNED and so goes out with Sends::Token. Some differ only in the verb: GET, POST
// and DELETE of /game/matchmaking are three operations. A place such as {unique_id} goes with the
// argument uniqueId, but several tank operations say {id} and `id`, so copy the spelling of the
// entry at hand. Needed and NeededText mark what a caller has to give; Optional and Text with a
// default may be left out. A request object such as searchMatchRequestDto has no name in the
// request line. With the result void, the detailed form still has a Data member, of the type for
// Any.
SIGNED(void, AcceptPerkTank, "POST /game/me/tanks/{id}/accept_perk", (NeededText id), id)
SIGNED(TankPerkType, BuyPerkTankByUniqueId, "POST /game/me/tanks/{id}/buy_perk", (NeededText id), id)
SIGNED(void, DeclinePerkTank, "POST /game/me/tanks/{id}/decline_perk", (NeededText id), id)
SIGNED(void, DeleteAllUserNotifications, "POST /game/me/notifications/delete_all", ())
SIGNED(void, DeleteUserGroupInvite, "DELETE /game/group/{unique_id}/invite", (NeededText uniqueId), uniqueId)
SIGNED(void, DeleteUserNotificationById, "DELETE /game/me/notifications/{id}", (std::int64_t id), id)
SIGNED(void, DeleteUserRelationship, "DELETE /game/relationships/{unique_id}", (NeededText uniqueId), uniqueId)
SIGNED(void, GameForceExit, "POST /game/matchmaking/exit", ())
SIGNED(void, GameMarkResultConsumed, "POST /game/matchmaking/mark-consumed?requestId", (NeededText requestId),
       requestId)
SIGNED(MatchmakingLobbyDetailsDto, GetMatchmakingLobbyDetails,
       "GET /game/matchmaking/details?type&n_version&region&bid",
       (Text type = {}, Optional<int> nVersion = {}, Text region = {}, Optional<Decimal> bid = {}), type, nVersion,
       region, bid)
SIGNED(TankDto, GetMeTankByUniqueId, "GET /game/me/tanks/{id}", (NeededText id), id)
SIGNED(PageDtoTankDto, GetMeTanks, "GET /game/me/tanks?page&size", (Optional<int> page = {}, Optional<int> size = {}),
       page, size)
SIGNED(UserGroupDto, GetUserGroupInfo, "GET /game/group", ())
SIGNED(PageDtoUserGroupInviteDto, GetUserGroupInvites, "GET /game/group/invites?type&page&size",
       (Optional<UserGroupInviteType> type = {}, Optional<int> page = {}, Optional<int> size = {}), type, page, size)
SIGNED(PageDtoUserGroupMatchOfferDto, GetUserGroupOffer, "GET /game/group/match_offer", ())
SIGNED(PageDtoUserNotificationDto, GetUserNotifications, "GET /game/me/notifications?fid&page&size",
       (Optional<std::int64_t> fid = {}, Optional<int> page = {}, Optional<int> size = {}), fid, page, size)
SIGNED(UserProfileDto, GetUserProfile, "GET /game/profiles/{unique_id}", (NeededText uniqueId), uniqueId)
SIGNED(UserProfileDto, GetUserProfileByQuery, "GET /game/profiles?q", (NeededText q), q)
SIGNED(PageDtoRelationshipDto, GetUserRelationships, "GET /game/relationships?type&page&size",
       (Optional<RelationshipType> type = {}, Optional<int> page = {}, Optional<int> size = {}), type, page, size)
SIGNED(MatchTypesDto, MatchTypesList, "GET /game/match_types", ())
SIGNED(void, MatchmakingCancel, "DELETE /game/matchmaking", ())
SIGNED(MatchmakingStateDto, MatchmakingInfo, "GET /game/matchmaking", ())
SIGNED(MatchmakingStateDto, MatchmakingSearch, "POST /game/matchmaking",
       (Needed<SearchMatchRequestDto> searchMatchRequestDto), searchMatchRequestDto)
SIGNED(void, PostUserAcceptInvite, "POST /game/relationships/{unique_id}/accept", (NeededText uniqueId), uniqueId)
SIGNED(void, PostUserGroupAcceptInvite, "POST /game/group/{unique_id}/accept", (NeededText uniqueId), uniqueId)
SIGNED(void, PostUserGroupChangeOwner, "POST /game/group/{unique_id}/owner", (NeededText uniqueId), uniqueId)
SIGNED(void, PostUserGroupCreateOffer, "POST /game/group/match_offer",
       (Needed<SearchMatchRequestDto> searchMatchRequestDto), searchMatchRequestDto)
SIGNED(void, PostUserGroupInvite, "POST /game/group/{unique_id}/invite", (NeededText uniqueId), uniqueId)
SIGNED(void, PostUserGroupKick, "POST /game/group/kick?unique_id", (Text uniqueId = {}), uniqueId)
SIGNED(void, PostUserGroupLeave, "POST /game/group/leave", ())
SIGNED(void, PostUserGroupOfferAccept, "POST /game/group/match_offer/accept",
       (Needed<UserAcceptMatchOfferDto> userAcceptMatchOfferDto), userAcceptMatchOfferDto)
SIGNED(void, PostUserGroupOfferCancel, "POST /game/group/match_offer/cancel", ())
SIGNED(void, PostUserSendInvite, "POST /game/relationships/{unique_id}/invite", (NeededText uniqueId), uniqueId)
SIGNED(Any, PostUserTankLevelUp, "POST /game/me/tanks/{unique_id}/level_up?level", (NeededText uniqueId, int level),
       uniqueId, level)
SIGNED(Any, ProfileChangeRegion, "POST /game/me/profile/region?region", (NeededText region), region)
SIGNED(UserEvent, ProfileEvents, "GET /game/me/events?client_type", (Optional<ClientType> clientType = {}), clientType)
SIGNED(UserDto, ProfileGet, "GET /game/me/profile", ())
SIGNED(void, RepairTankByUniqueId, "POST /game/me/tanks/{id}/repair", (NeededText id), id)
SIGNED(TankLeaderboardDto, TankLeaderboardGet, "GET /game/leaderboard?page&size",
       (Optional<int> page = {}, Optional<int> size = {}), page, size)
SIGNED(OperationResult, UserBuyBooster, "POST /game/boosters/buy", (Needed<BoosterBuyRequest> boosterBuyRequest),
       boosterBuyRequest)
SIGNED(BuyStoreItemResponseDto, UserBuyStore, "POST /game/store/buy?id", (int id), id)
SIGNED(Any, UserBuyTankStar, "POST /game/me/tanks/{unique_id}/buy_star",
       (NeededText uniqueId, Needed<BuyTankStarRequestDto> buyTankStarRequestDto), uniqueId, buyTankStarRequestDto)
SIGNED(void, UserChangePassword, "POST /game/me/change_password",
       (Needed<UserChangePasswordCommand> userChangePasswordCommand), userChangePasswordCommand)
SIGNED(UserCryptoWalletDto, UserCreateCryptoWallet, "POST /game/wallet",
       (Needed<UserCreateCryptoWalletRequestDto> userCreateCryptoWalletRequestDto), userCreateCryptoWalletRequestDto)
SIGNED(List<Optional<BoosterItem>>, UserGetBoosterList, "GET /game/boosters", ())
SIGNED(UserCryptoWalletsDto, UserGetCryptoWallets, "GET /game/wallet/list", ())
SIGNED(StoreItemListDto, UserGetStoreList, "GET /game/store", ())
SIGNED(WalletOperationsConfigs, UserGetWalletOperations, "GET /game/wallet/operations", ())
SIGNED(UserStatsSliceDto, UserKillStatsGet, "GET /game/kill_stats?page&size",
       (Optional<int> page = {}, Optional<int> size = {}), page, size)
SIGNED(UserLeaderboardDto, UserLeaderboardGet, "GET /game/leaderboard/fast_match?page&size",
       (Optional<int> page = {}, Optional<int> size = {}), page, size)
SIGNED(Any, UserPostTankDistributePoints, "POST /game/me/tanks/{unique_id}/distribute_points",
       (NeededText uniqueId, Needed<TankDistributePointsDto> tankDistributePointsDto), uniqueId,
       tankDistributePointsDto)
SIGNED(UserWalletConvertTransactionResultDto, UserPostWalletConvert, "POST /game/wallet/convert",
       (Needed<UserWalletConvertRequest> userWalletConvertRequest), userWalletConvertRequest)
SIGNED(PageDtoUserWalletHistoryRow, UserPostWalletHistory, "GET /game/wallet/history?type&page&size",
       (Text type = {}, Optional<int> page = {}, Optional<int> size = {}), type, page, size)
SIGNED(void, UserPostWalletWithdrawal, "POST /game/wallet/withdrawal",
       (Needed<UserWalletWithdrawalRequest> userWalletWithdrawalRequest), userWalletWithdrawalRequest)
SIGNED(Any, UserTankRestoreFuel, "POST /game/me/tanks/{unique_id}/restore_fuel", (NeededText uniqueId), uniqueId)
SIGNED(void, UserUseBooster, "POST /game/boosters/use", (Needed<BoosterUseRequest> boosterUseRequest),
       boosterUseRequest)
