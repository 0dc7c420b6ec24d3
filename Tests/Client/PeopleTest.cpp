/*
 * Plays the backend and the event stream against the client's friends, group, profile and
 * notification systems and compares what they hold afterwards. Requests stay open until a test
 * answers or fails them by their text, Receive delivers user events, and Step moves time on, so a
 * test decides exactly which of answer, event and timeout comes first. That order is the subject
 * of most cases: whether an event outranks an older answer, and whether a lost reply counts as a
 * failure. Reordering lines within a test therefore usually changes what it proves.
 */
#include "Client/FriendSystem.h"
#include "Client/GameUtils.h"
#include "Client/GarageSystem.h"
#include "Client/OtherProfileSystem.h"
#include "Client/UserNotificationSystem.h"
#include "Engine/Http/Http.h"
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Client {
namespace {
// Sets the id and leaves the rest at its defaults, so the tests tell people apart by id alone.
UserProfileDto Person(const std::string& id) { return {.UniqueId = id}; }

class PeopleTest : public ClientFixture {
 protected:
  // Fills a page with the ids from first up to but not including end, written as decimal text: 0
  // and 50 give "0" to "49". Equal bounds give a page whose list is present but empty.
  template <class Page, class Item>
  static Page PageWith(int first, int end) {
    // The inner braces give Content an empty list instead of leaving it unset; push_back below
    // reaches through it and needs one.
    Page page{.Content = {{}}};
    for (int i = first; i < end; ++i)
      page.Content->push_back(Item{.User = Person(std::to_string(i))});
    return page;
  }
  // The page number and the size of 50 are part of the call's text, so this also pins down which
  // page the client must have asked for.
  void AnswerFriends(int page, int first, int end) {
    backend.Answer("GetUserRelationships - " + std::to_string(page) + " 50",
                   PageWith<PageDtoRelationshipDto, RelationshipDto>(first, end));
  }
  void TellFriend(const char* id, UserEventDataFriendEventType type) {
    Receive(UserEventType::Friend, UserEventDataFriend{.User = Person(id), .EventType = type});
  }
  FriendSystem& friends = *Game::Get<FriendSystem>();
  MatchGroupSystem& group = *Game::Get<MatchGroupSystem>();
};

TEST_F(PeopleTest, FriendsAreReadPageByPageUntilNothingNewComes) {
  Connect();
  AnswerFriends(0, 0, 50);
  // A full page is not shown yet: the 50 entries are held back until the reading is complete, so
  // nobody sees half a list.
  EXPECT_EQ(friends.Relationships.size(), 0u);
  AnswerFriends(1, 50, 100);
  AnswerFriends(2, 0, 0);
  EXPECT_EQ(friends.Relationships.size(), 100u);
  // Another Connected event on its own starts no new reading. Asked counts calls still waiting for
  // an answer, which is why the three pages answered above do not show.
  Receive({.Event = UserEventType::Connected});
  EXPECT_FALSE(Asked("GetUserRelationships"));

  // After the focus has come back, the next Connected event does read the list again.
  eng::the<eng::ApplicationServices>().focusChanged(true);
  Receive({.Event = UserEventType::Connected});
  AnswerFriends(0, 0, 50);
  // All 50 ids are known from page 0, so the reading ends here. Without that rule, a backend that
  // ignores the page number would be asked for ever. The result replaces the earlier 100 friends.
  AnswerFriends(1, 0, 50);  // a backend that knows no pages
  EXPECT_EQ(friends.Relationships.size(), 50u);
  EXPECT_FALSE(Asked("GetUserRelationships"));
}
TEST_F(PeopleTest, AFriendWhoMovesBetweenPagesIsNotOverlooked) {
  Connect();
  const auto answer = [&](int page, int first, int end) {
    auto reply = PageWith<PageDtoRelationshipDto, RelationshipDto>(first, end);
    // The total lets the reader notice that it has gathered too few different people.
    reply.TotalSize = 51;
    backend.Answer("GetUserRelationships - " + std::to_string(page) + " 50", reply);
  };
  answer(0, 0, 50);
  answer(1, 0, 1);  // the first has become the last, and the 51st now stands on the first page
  // The two answers above brought 51 entries but only 50 different ids, one short of the total, so
  // the reading starts again at page 0. This pass brings 1 to 50 and then 0, which makes 51.
  answer(0, 1, 51);
  answer(1, 0, 1);
  EXPECT_EQ(friends.Relationships.size(), 51u);
}
TEST_F(PeopleTest, WhatEventsTellDuringAReloadStays) {
  using enum UserEventDataFriendEventType;
  Connect();
  AnswerFriends(0, 0, 3);
  eng::the<eng::ApplicationServices>().focusChanged(true);
  Receive({.Event = UserEventType::Connected});
  // Both events arrive while the reload waits for its answer, so they are newer than whatever that
  // answer says. It will still list "1" and lack "new", and neither may undo what the events told.
  TellFriend("new", IncomingInvite);
  TellFriend("1", OutgoingRemoveFriendship);
  AnswerFriends(0, 0, 3);  // is older
  EXPECT_EQ(KeysOf(friends.Relationships), "0 2 new ");
  // An empty page would normally mean that there are no friends. Coming after the stream has
  // ended, it must not clear the three that are shown.
  backend.streams.back()->end();
  backend.Answer("GetUserRelationships", PageDtoRelationshipDto());
  EXPECT_EQ(KeysOf(friends.Relationships), "0 2 new ") << "a cancelled reload removes nobody";
}
TEST_F(PeopleTest, FriendEventsAreAppliedThenPassedOn) {
  using enum UserEventDataFriendEventType;
  std::string seen;
  eng::Subscriptions subscriptions;
  // The handler looks the person up in Relationships while the event is being passed on, so the
  // text it gathers shows whether the change had been made by then.
  subscriptions.on(friends.OnFriendEvent, [&](const UserEventDataFriend& event) {
    const auto now = event.User ? friends.Relationships[*event.User->UniqueId] : nullptr;
    seen += (now ? ToString(now->Type) : "none") + " ";
  });
  Connect();
  // The second removal finds nobody to remove, yet it is passed on and adds another "none".
  for (const auto type : {OutgoingInvite, OutgoingInviteAccepted, IncomingRemoveFriendship, IncomingRemoveFriendship})
    TellFriend("anna", type);
  Receive(UserEventType::Friend, UserEventDataFriend{.EventType = IncomingInvite});
  // A friend event without data is not passed on: four events from the loop and the one without a
  // user account for all five words. It must not break the connection either.
  Receive({.Event = UserEventType::Friend});
  EXPECT_EQ(seen, "PendingOutgoing Friend none none none ");
  EXPECT_TRUE(events().Connected());
}
TEST_F(PeopleTest, PresenceChangesKnownProfiles) {
  Connect();
  TellFriend("anna", UserEventDataFriendEventType::IncomingInviteAccepted);
  Receive(UserEventType::GroupInvite,
          UserEventDataGroupInvite{.User = Person("anna"),
                                   .EventType = UserEventDataGroupInviteEventType::IncomingInvite,
                                   .ExpiredAfterSeconds = 60});
  const auto since = group.GroupInvites["anna"]->CreatedAt;
  // Counting starts after anna has been added to both maps, so those additions are left out.
  int changes = 0;
  eng::Subscriptions subscriptions;
  subscriptions.on(friends.Relationships, [&](const auto&) { ++changes; });
  subscriptions.on(group.GroupInvites, [&](const auto&) { ++changes; });
  // Moves the clock on, so that an invite stamped anew by the presence change would no longer
  // match the time kept in since.
  Step(3);
  for (const char* who : {"anna", "anna", "stranger"})
    Receive(UserEventType::OtherProfile, UserEventDataOtherProfile{.UniqueId = who, .Online = true});
  // The first event for anna changes one entry in each map, which makes 2. Its repetition alters
  // nothing and the stranger is in neither map, so neither may wake the subscribers.
  EXPECT_EQ(changes, 2);
  EXPECT_TRUE(friends.Relationships["anna"]->User->Online);
  EXPECT_TRUE(group.GroupInvites["anna"]->User->Online);
  EXPECT_EQ(group.GroupInvites["anna"]->CreatedAt, since);
}

TEST_F(PeopleTest, AGroupFollowsItsEvents) {
  using enum UserEventDataGroupMemberEventType;
  std::string seen;
  eng::Subscriptions subscriptions;
  subscriptions.on(group.onGroupMemberEvent, [&](const auto&) { seen += KeysOf(group.GroupMembers) + "| "; });
  Connect();
  // Neither the player's own id nor the group is known yet, so there is no member to find.
  EXPECT_FALSE(GameUtils::TryGetMeMember(group));
  backend.Answer("ProfileGet", UserDto{.UniqueId = "me"});
  backend.Answer("GetUserGroupInfo",
                 UserGroupDto{.Members = {{UserGroupMemberDto{.User = Person("me"), .Owner = true}}}});
  EXPECT_TRUE(Asked("GetUserGroupOffer"));
  EXPECT_TRUE(GameUtils::TryGetMeMember(group)->Owner);

  const auto tell = [&](UserEventDataGroupMember event) { Receive(UserEventType::GroupMember, std::move(event)); };
  // Updates apply to members already present, so the stranger is not let in, and a Join without a
  // user adds nobody. Five events leave four entries in seen, so not all of them are passed on.
  tell({.User = Person("anna"), .EventType = Join});
  tell({.User = Person("anna"), .EventType = Update, .Owner = true});
  tell({.User = Person("stranger"), .EventType = Update, .Owner = true});
  tell({.EventType = Join});
  tell({.User = Person("me"), .EventType = Leave});
  EXPECT_EQ(seen, "me anna | me anna | me anna | anna | ");
  EXPECT_TRUE(group.GroupMembers["anna"]->Owner);

  Receive(UserEventType::Group, UserEventDataGroup{.EventType = UserEventDataGroupEventType::Remove});
  EXPECT_EQ(group.GroupMembers.size(), 0u);
  Receive(UserEventType::Group, UserEventDataGroup{.EventType = UserEventDataGroupEventType::Create});
  backend.Answer("GetUserGroupInfo", UserGroupDto());
  // The one call counted is the request seen above, which this test never answers. A second would
  // mean that the group without members had asked as well.
  EXPECT_EQ(Asked("GetUserGroupOffer"), 1) << "a group without members has no offer";
}
TEST_F(PeopleTest, AnswersToAnOfferAreCountedOnce) {
  using enum UserEventDataGroupOfferEventType;
  Connect();
  const auto tell = [&](UserEventDataGroupOfferEventType type, Text who) {
    Receive(UserEventType::GroupOffer, UserEventDataGroupOffer{.EventType = type, .UserUniqueId = std::move(who)});
  };
  // An acceptance that comes before any offer is known must not bring one into being.
  tell(MemberAccept, "anna");
  EXPECT_FALSE(group.GroupMatchMatchOffer());
  // The event only announces the offer; its content is then read from the backend, so the answer
  // has to follow.
  tell(OfferCreated, {});
  backend.Answer("GetUserGroupOffer", PageDtoUserGroupMatchOfferDto{.Content = {{UserGroupMatchOfferDto()}}});
  // Taken before the answers arrive, to show further down that an offer handed out earlier is not
  // altered by later events.
  const auto before = group.GroupMatchMatchOffer();
  for (const char* who : {"anna", "anna", "boris"})
    tell(MemberAccept, who);
  tell(MemberCancel, "clara");
  // An acceptance that names nobody must leave both lists as they are. With anna's repetition
  // ignored, the accepted are anna and boris, and clara alone has declined.
  tell(MemberAccept, {});
  EXPECT_EQ(group.GroupMatchMatchOffer()->AcceptedUsers, List<Text>({"anna", "boris"}));
  EXPECT_EQ(group.GroupMatchMatchOffer()->DeclinedUsers, List<Text>({"clara"}));
  EXPECT_FALSE(before->AcceptedUsers);
  tell(OfferRemoved, {});
  EXPECT_FALSE(group.GroupMatchMatchOffer());
}
TEST_F(PeopleTest, WhatNoEventTellsIsReadAnew) {
  auto& friends = *Game::Get<FriendSystem>();
  Connect();
  backend.Answer("GetUserRelationships", PageDtoRelationshipDto());
  // The round with the event comes first because it must leave no open request behind; the second
  // round ends with exactly one, and a leftover would spoil its count.
  for (const bool comes : {true, false}) {
    friends.AcceptInviteAsync("anna").forget();
    backend.Answer("PostUserAcceptInvite anna");
    if (comes)
      Receive(UserEventType::Friend,
              UserEventDataFriend{.User = Person("anna"),
                                  .EventType = UserEventDataFriendEventType::IncomingInviteAccepted});
    // Leaves the event time to arrive. If it has not come by then, the client can no longer trust
    // its list and reads it again.
    Step(5.1);
    EXPECT_EQ(Asked("GetUserRelationships"), !comes);
  }
}
TEST_F(PeopleTest, ARequestWhoseAnswerIsLostFailsOnlyWhenNoEventTellsOfIt) {
  Connect();
  backend.Answer("GetUserRelationships", PageDtoRelationshipDto());
  using enum UserEventDataFriendEventType;
  // The first row is the event that the invite itself would cause, so it stands in for the lost
  // answer. The second concerns somebody else and proves nothing about anna, and the third round
  // sends no event at all.
  const struct {
    const char* of;
    UserEventDataFriendEventType type;
    bool isHeard;
  } events[] = {{"anna", OutgoingInvite, true}, {"boris", IncomingInvite, false}, {"", {}, false}};
  for (const auto& event : events) {
    SCOPED_TRACE(event.of);
    // Takes back the invite of the round before, so that an old pending entry cannot pass for the
    // success of the new request.
    TellFriend("anna", OutgoingInviteCancelled);
    const Task<> invite = friends.SendInviteAsync("anna");
    if (*event.of)
      TellFriend(event.of, event.type);
    // A gateway timeout leaves open whether the backend carried out the request, so the client has
    // to judge by the events it has heard.
    backend.FailAny("PostUserSendInvite", std::make_exception_ptr(ApiException(504, "gateway timeout")));
    for (int second = 0; second < 10; ++second)
      Step(1);
    // The failure tells something only once the task has ended, so a task still running stops the
    // test here.
    ASSERT_FALSE(invite.running());
    EXPECT_EQ(invite.state()->failure == nullptr, event.isHeard);
  }
  EXPECT_TRUE(Asked("GetUserRelationships")) << "the backend may have heard, and the line be dead";
}
TEST_F(PeopleTest, TheGroupShowsWhatBecameOfALostAnswer) {
  using Invite = UserEventDataGroupInviteEventType;
  using Member = UserEventDataGroupMemberEventType;
  using Offer = UserEventDataGroupOfferEventType;
  const auto invite = [&](const char* id, Invite type) {
    Receive(UserEventType::GroupInvite, UserEventDataGroupInvite{.User = Person(id), .EventType = type});
  };
  const auto member = [&](Member type) {
    Receive(UserEventType::GroupMember,
            UserEventDataGroupMember{.User = Person("anna"), .EventType = type, .Owner = true});
  };
  // The answers come from the player's own id, since another member's answer would say nothing
  // about this player's request.
  const auto offer = [&](Offer type) {
    Receive(UserEventType::GroupOffer, UserEventDataGroupOffer{.EventType = type, .UserUniqueId = "me"});
  };
  Connect();
  backend.Answer("ProfileGet", UserDto{.UniqueId = "me"});
  backend.Answer("GetUserGroupInfo", UserGroupDto{.Members = {{UserGroupMemberDto{.User = Person("me")},
                                                               UserGroupMemberDto{.User = Person("anna")}}}});
  backend.Answer("GetUserGroupOffer", PageDtoUserGroupMatchOfferDto());
  // Needed by the last row, which accepts this invite.
  invite("boris", Invite::IncomingInvite);
  // The rows share one group and build on each other, so their order matters: clara is invited
  // before her invite is deleted, the offer is created before it is answered, anna is made owner
  // before she is kicked, and the player leaves before joining boris.
  const struct {
    const char* call;
    std::function<Task<>()> ask;
    std::function<void()> happens;
  } requests[] = {
      {"PostUserGroupInvite", [&] { return group.SendInviteAsync("clara"); },
       [&] { invite("clara", Invite::OutgoingInvite); }},
      {"DeleteUserGroupInvite", [&] { return group.DeleteInviteAsync("clara"); },
       [&] { invite("clara", Invite::OutgoingInviteCancelled); }},
      {"PostUserGroupChangeOwner", [&] { return group.SetGroupOwnerAsync("anna"); }, [&] { member(Member::Update); }},
      {"PostUserGroupCreateOffer", [&] { return group.CreateGroupMatchOfferAsync({}, "fast_match", 0); },
       [&] {
         // The event makes the client read the offer, so that request has to be open before it can
         // be answered.
         offer(Offer::OfferCreated);
         backend.Answer("GetUserGroupOffer", PageDtoUserGroupMatchOfferDto{.Content = {{UserGroupMatchOfferDto()}}});
       }},
      {"PostUserGroupOfferAccept", [&] { return group.AcceptGroupOfferAsync({}); },
       [&] { offer(Offer::MemberAccept); }},
      {"PostUserGroupOfferCancel", [&] { return group.CancelGroupOfferAsync(); }, [&] { offer(Offer::MemberCancel); }},
      {"PostUserGroupKick", [&] { return group.KickFromGroupAsync("anna"); }, [&] { member(Member::Leave); }},
      {"PostUserGroupLeave", [&] { return group.LeaveGroupAsync(); },
       [&] { Receive(UserEventType::Group, UserEventDataGroup{.EventType = UserEventDataGroupEventType::Remove}); }},
      {"PostUserGroupAcceptInvite", [&] { return group.AcceptGroupInviteAsync("boris"); },
       [&] { invite("boris", Invite::IncomingInviteAccepted); }}};
  for (const auto& request : requests) {
    SCOPED_TRACE(request.call);
    const Task<> asked = request.ask();
    backend.FailAny(request.call, std::make_exception_ptr(ApiException(504, "gateway timeout")));
    // The lost answer alone decides nothing: the request stays open and waits for an event to
    // settle it. Here the event comes after the failure, while the friend invite above hears it
    // before.
    EXPECT_TRUE(asked.running());
    request.happens();
    Step(1.1);
    EXPECT_FALSE(asked.running() || asked.state()->failure);
  }
}
TEST_F(PeopleTest, ToEndWhatOthersHaveEndedIsNoFailure) {
  using Member = UserEventDataGroupMemberEventType;
  Connect();
  const auto anna = [&](Member does) {
    Receive(UserEventType::GroupMember, UserEventDataGroupMember{.User = Person("anna"), .EventType = does});
  };
  enum { Stays, LeavesBefore, IsSeenToLeaveAfter };
  for (const auto she : {Stays, LeavesBefore, IsSeenToLeaveAfter}) {
    SCOPED_TRACE(she);
    // Makes sure that anna is a member at the start of each round, whether or not she left in the
    // one before.
    anna(Member::Join);
    const Task<> kick = group.KickFromGroupAsync("anna");
    if (she == LeavesBefore)
      anna(Member::Leave);
    // The backend refuses because there is no such member. That is what the kick was meant to
    // achieve, so it counts as a failure only if the client goes on seeing her in the group.
    backend.FailAny("PostUserGroupKick", std::make_exception_ptr(ApiException(404, "no such member")));
    if (she == IsSeenToLeaveAfter)
      anna(Member::Leave);
    Step(1.1);
    ASSERT_FALSE(kick.running());
    EXPECT_EQ(kick.state()->failure != nullptr, she == Stays);
  }
}
TEST_F(PeopleTest, NothingIsReadForAPlayerWhoHasSignedOut) {
  Connect();
  backend.Answer("GetUserRelationships", PageDtoRelationshipDto());
  friends.AcceptInviteAsync("anna").forget();
  // The sign-out falls between request and answer. No friend event follows, so for a player still
  // signed in the wait below would end in a new reading.
  authorization().Logout();
  backend.Answer("PostUserAcceptInvite anna");
  Step(5.1);
  EXPECT_FALSE(Asked("GetUserRelationships"));
}
TEST_F(PeopleTest, ADeletedNotificationStaysAwayWhileTheBackendHasNotHeard) {
  auto& system = *Game::Get<UserNotificationSystem>();
  Connect();
  const auto answer = [&](std::vector<Optional<UserNotificationDto>> all) {
    backend.Answer("GetUserNotifications", PageDtoUserNotificationDto{.Content = std::move(all)});
  };
  answer({});
  for (const std::int64_t id : {1, 2, 3})
    Receive(UserEventType::Notification,
            UserEventDataNotification{.EventType = UserEventDataNotificationEventType::Create,
                                      .Notification = UserNotificationDto{.Id = id}});
  // The deletion is deliberately left unanswered, so the backend still lists the notification when
  // the reload comes.
  system.DeleteById(1);
  eng::the<eng::ApplicationServices>().focusChanged(true);
  Receive({.Event = UserEventType::Connected});
  answer({{UserNotificationDto{.Id = 1}}, {UserNotificationDto{.Id = 2}}, {UserNotificationDto{.Id = 3}}});
  EXPECT_EQ(KeysOf(system.Notifications), "2 3 ");
}
TEST_F(PeopleTest, AProfileThatIsNotFoundIsNone) {
  auto& profiles = *Game::Get<OtherProfileSystem>();
  const auto unknown = profiles.GetProfileAsync("x"), found = profiles.FindProfileAsync("Anna");
  backend.Fail<UserProfileDto>("GetUserProfile x");
  backend.Answer("GetUserProfileByQuery Anna", Person("anna"));
  // The outer dereference takes the task's result, the inner one asks whether it holds a profile.
  // The task has ended properly and simply found nobody.
  EXPECT_FALSE(*unknown.state()->value);
  EXPECT_EQ((*found.state()->value)->UniqueId, "anna");
}

TEST_F(PeopleTest, ALostReplyMakesNobodyUnknownWhileTheLineStands) {
  auto& profiles = *Game::Get<OtherProfileSystem>();
  Connect();
  const auto found = profiles.GetProfileAsync("anna"), refused = profiles.FindProfileAsync("boris");
  // A connection cut off says nothing about whether anna exists, so the request is to be repeated.
  // The 404 for boris is a real answer and ends his search at once with no profile.
  backend.Fail<UserProfileDto>("GetUserProfile anna", std::make_exception_ptr(eng::HttpError("cut off")));
  backend.Fail<UserProfileDto>("GetUserProfileByQuery boris", std::make_exception_ptr(ApiException(404, "nobody")));
  EXPECT_FALSE(*refused.state()->value);
  // The steps allow for pauses of about 2, 4, 8 and finally 16, each a little exceeded. Time has
  // to move first, because the next failure needs the repeated request to be open. With the last
  // one answered, anna is asked for five times.
  for (const double pause : {2.1, 4.1, 8.1}) {
    Step(pause);
    EXPECT_TRUE(found.running());
    backend.Fail<UserProfileDto>("GetUserProfile anna", std::make_exception_ptr(eng::HttpError("cut off")));
  }
  Step(16.1);
  backend.Answer("GetUserProfile anna", Person("anna"));
  EXPECT_EQ((*found.state()->value)->UniqueId, "anna");
}

TEST_F(PeopleTest, OnlyNewerNotificationsAreAskedFor) {
  auto& system = *Game::Get<UserNotificationSystem>();
  // The first part of the call is the id after which to read, or "-" while none is known; the page
  // and its size follow.
  const auto answer = [&](const std::string& fid, std::vector<std::int64_t> ids) {
    PageDtoUserNotificationDto page{.Content = {{}}};
    for (const std::int64_t id : ids)
      page.Content->push_back(UserNotificationDto{.Id = id});
    backend.Answer("GetUserNotifications " + fid + " 0 20", std::move(page));
  };
  Connect();
  // The first reading knows no id. Its highest is 40, so the next request starts there, and the
  // empty answer ends the reading.
  answer("-", {39, 40});
  answer("40", {});
  const auto create = UserEventDataNotificationEventType::Create;
  Receive(UserEventType::Notification,
          UserEventDataNotification{.EventType = create, .Notification = UserNotificationDto{.Id = 42}});
  eng::the<eng::ApplicationServices>().focusChanged(true);
  Receive({.Event = UserEventType::Connected});
  // The reading resumes from 40 although an event has already told of 42: an event does not show
  // that nothing was missed in between, such as 41.
  answer("40", {42});
  answer("42", {42});  // a backend that counts from the id itself
  EXPECT_FALSE(Asked("GetUserNotifications"));
  EXPECT_EQ(KeysOf(system.Notifications), "39 40 42 ");
  system.DeleteById(39);
  EXPECT_EQ(KeysOf(system.Notifications), "40 42 ");
  EXPECT_TRUE(Asked("DeleteUserNotificationById 39"));

  eng::the<eng::ApplicationServices>().focusChanged(true);
  Receive({.Event = UserEventType::Connected});
  // Deleted after the request has gone out, so the answer below is older than the deletion and
  // must not bring 42 back.
  system.DeleteById(42);
  answer("42", {42});  // that was asked for before
  answer("42", {});
  EXPECT_EQ(KeysOf(system.Notifications), "40 ");
  system.DeleteAll();
  EXPECT_EQ(KeysOf(system.Notifications), "");
  // One call is to remove them all, so no single deletion goes out at first. When that call fails,
  // the client falls back to deleting one by one, and 40 is the one that was left.
  EXPECT_FALSE(Asked("DeleteUserNotificationById 40"));
  backend.Fail<void>("DeleteAllUserNotifications");
  EXPECT_TRUE(Asked("DeleteUserNotificationById 40"));
  authorization().Logout();
  EXPECT_EQ(system.Notifications.size(), 0u);
  Connect();
  // Signing out also forgets how far the reading had come. A start from 42 would hide older
  // notifications from whoever signs in next.
  EXPECT_TRUE(Asked("GetUserNotifications - 0 20"));
}
TEST_F(PeopleTest, ADeletionWhoseAnswerIsLostIsNoFailureOnceItIsRefused) {
  auto& system = *Game::Get<UserNotificationSystem>();
  Connect();
  for (const std::int64_t id : {1, 2, 3})
    Receive(UserEventType::Notification,
            UserEventDataNotification{.EventType = UserEventDataNotificationEventType::Create,
                                      .Notification = UserNotificationDto{.Id = id}});
  // The first failure leaves open whether the deletion was carried out; the second is the
  // backend's clear answer that there is nothing to delete.
  const auto lost = std::make_exception_ptr(eng::HttpError("cut off"));
  const auto unknown = std::make_exception_ptr(ApiException(404, "no such notification"));
  system.DeleteById(1);
  backend.FailAny("DeleteUserNotificationById 1", lost);
  // Gives the client time to repeat the deletion. The 404 that follows fits a first attempt that
  // did arrive, so it is not reported.
  Step(2.1);
  backend.FailAny("DeleteUserNotificationById 1", unknown);
  system.DeleteAll();
  backend.FailAny("DeleteAllUserNotifications", lost);
  // The lost answer to the deletion of all leads to single ones for 2 and 3. Their refusals
  // likewise suggest that the first call had worked, so errors is still empty.
  backend.FailAny("DeleteUserNotificationById 2", unknown);
  backend.FailAny("DeleteUserNotificationById 3", unknown);
  EXPECT_EQ(errors, Calls());
  system.DeleteAll();
  // No reply was lost before this refusal, so nothing suggests an earlier success and it is
  // reported.
  backend.FailAny("DeleteAllUserNotifications", unknown);
  EXPECT_EQ(errors.size(), 1u) << "nothing has been deleted";
}
}  // namespace
}  // namespace Quarnel::Client
