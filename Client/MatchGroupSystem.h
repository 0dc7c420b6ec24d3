// The players with whom the player enters matches together, invitations into such groups, and the match that the owner
// offers to all members.
#pragma once
#include "Client/DataSystem.h"

namespace Quarnel::Client {
class MatchGroupSystem final : public DataSystem, Publishes<MatchGroupSystem> {
 public:
  MatchGroupSystem();

  Records<UserGroupInviteDto> GroupInvites;  // both by the other player's unique id
  Records<UserGroupMemberDto> GroupMembers;  // the player is one of them
  Record<UserGroupMatchOfferDto> GroupMatchMatchOffer;

  // The members above have followed these already.
  Stream<UserEventDataGroup> onGroupEvent;
  Stream<UserEventDataGroupMember> onGroupMemberEvent;
  Stream<UserEventDataGroupInvite> onGroupInviteEvent;
  Stream<UserEventDataGroupOffer> onGroupOfferEvent;

  // Events tell what has become of these.
  Task<> SendInviteAsync(std::string userUniqueId);
  Task<> DeleteInviteAsync(std::string userUniqueId);  // takes it back or declines it
  Task<> AcceptGroupInviteAsync(std::string userUniqueId);
  Task<> KickFromGroupAsync(std::string userUniqueId);
  Task<> LeaveGroupAsync();
  Task<> SetGroupOwnerAsync(std::string userUniqueId);
  Task<> CreateGroupMatchOfferAsync(Text tankId, std::string matchType, Decimal bid);
  Task<> AcceptGroupOfferAsync(Text tankId);
  Task<> CancelGroupOfferAsync();

 private:
  Task<> RefreshAsync() override { return both(RefreshGroupAsync(), RefreshGroupInvitesAsync()); }
  Task<> RefreshGroupAsync();
  Task<> RefreshGroupInvitesAsync();
  Task<> RefreshGroupOfferAsync();
  void Clear() override;
  void OnUserEvent(const UserEvent& event) override;
  void OnEvent(const UserEventDataGroup& event);
  void OnEvent(const UserEventDataGroupMember& event);
  void OnEvent(const UserEventDataGroupInvite& event);
  void OnEvent(const UserEventDataGroupOffer& event);
  void OnEvent(const UserEventDataOtherProfile& event);
  void AddAnswer(List<Text> UserGroupMatchOfferDto::* answers, const Text& userUniqueId);
  bool HasAnswered(List<Text> UserGroupMatchOfferDto::* answers) const;  // the player, or the offer has gone
};
}  // namespace Quarnel::Client
