/*
 * Declares the enumerations that the records use. Each ENUM makes a 32-bit enum and a NamesOf
 * function, through which ToString, WireText and the JSON rules find its names and words. The
 * words follow from the names, so renaming a member also changes what is sent and understood;
 * ENUM_WORDS sets them apart.
 */
#pragma once
#include "Api/Records/Enumeration.h"

namespace Quarnel::Api {
// Position gives the number: None is 1, ImproveDamage 2 and so on, while BoosterType{} is 0 and
// has no name. Add new members at the end, or the later numbers shift. The first member is also
// what an unknown word is read as, so its place matters.
ENUM(BoosterType, None, ImproveDamage, Microstun, Slowdown, TransparentBullets)
ENUM(ClientType, Unknown, Webgl, Android, Site, DesktopWindows, Editor, Ios)
ENUM(LogoutCause, Unknown, EnterFromAnotherDevice, Banned)
ENUM(MatchSearchState, None, Cancelled, Search, PrepareGame, Game, Completed)
ENUM(RelationshipType, None, Friend, PendingIncoming, PendingOutgoing)
ENUM(TankPerkType, None, SuperCrit, DoubleShot, Immortality, Armored, SuperSpeed, Dodger, Damager, AllStat)
ENUM(UserEventType, Unknown, Connected, Custom, Matchmaking, Tank, User, NewConnection, Logout, VersionUpdated,
     MatchModes, Friend, OtherProfile, Group, GroupInvite, GroupMember, GroupOffer, Notification, Store)
ENUM(UserGameStateType, None, Search, Game)
ENUM_WORDS(UserGroupInviteType, "pending_incoming,pending_outgoing", Incoming, Outgoing)
ENUM(UserEventDataFriendEventType, IncomingInvite, OutgoingInvite, IncomingInviteAccepted, OutgoingInviteAccepted,
     IncomingInviteDeclined, OutgoingInviteDeclined, IncomingInviteCancelled, OutgoingInviteCancelled,
     IncomingRemoveFriendship, OutgoingRemoveFriendship)
ENUM(UserEventDataGroupEventType, Create, Remove)
ENUM(UserEventDataGroupInviteEventType, IncomingInvite, OutgoingInvite, IncomingInviteAccepted, OutgoingInviteAccepted,
     IncomingInviteDeclined, OutgoingInviteDeclined, IncomingInviteCancelled, OutgoingInviteCancelled, InviteExpired)
ENUM(UserEventDataGroupMemberEventType, Leave, Join, Update)
ENUM(UserEventDataGroupMemberLeaveCauseType, KickByOwner, LeaveSelf, GroupDismiss)
ENUM(UserEventDataGroupOfferEventType, OfferCreated, MemberAccept, MemberCancel, OfferRemoved)
ENUM(UserEventDataGroupOfferRemoveCause, Cancelled, CancelledByUser, Executed)
ENUM(UserEventDataGroupRemoveCause, Leave, Dismiss)
ENUM(UserEventDataNotificationEventType, Create, Remove, RemoveAll)
}  // namespace Quarnel::Api
