// The inbox: messages with prizes, the friends' daily gifts, and a support that answers at once.
// At a quiet casino it is empty but for the switches "inbox" and "weekly prizes".
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/People.h"
#include "desk/game/Prizes.h"
#include "desk/game/Vip.h"

namespace desk {
namespace {

// ---- Messages

constexpr const char* Announcement = "announcement";

// The counter goes up before the id is made and does not go down when messages are deleted, so ids
// don't repeat; the length of the list would give a number twice. The prize's own fields stay at
// the top level of the message, where Read finds them again.
void Post(Player& player, Json message, const char* source, const std::string& title, const std::string& text) {
  Add(player["messagesPosted"], 1);
  Append(player["messages"], With(message, {{"id", "message-" + player["messagesPosted"].Text()},
                                            {"couponSource", source},
                                            {"title", title},
                                            {"description", text},
                                            {"date", DateText(Now())}}));
}

// Messages whose time isn't over.
Json::List& Messages(Player& player) {
  auto& messages = player["messages"].MakeList();
  // Dates are compared as texts, so this relies on DateText writing them such that alphabetical
  // order is order in time. A message without an endDate stays until it is read or deleted.
  std::erase_if(messages, [](const Json& message) {
    return !message["endDate"].IsNull() && message["endDate"].Text() < DateText(Now());
  });
  return messages;
}

constexpr int FirstAlbumLevel = OpensAt("album");

// A gift for each day on which the player comes. It keeps for two days.
void PostDailyMail(Casino& casino, Player& player) {
  // One exchange both reads the old day and marks the new one, so a second login on the same day
  // stops at the next line. A player who never had mail gives 0, which chooses the welcome below.
  std::int64_t last = std::exchange(player["lastMailDay"], Now() / Day).Int();
  if (last == Now() / Day) return;
  Json gift = CoinsPrize(gifts::DailyMail * UsualBet(LevelOf(player)));
  At(gift, "endDate") = DateText(Now() + 2 * Day);
  Post(player, gift, "dailyMail", "Today's treat", "A little something from all of us. Spin it well!");
  // The treat above goes out in either case. The first day adds the welcome, which has no prize; a
  // later day adds an envelope, but only from the level at which the album opens and without the
  // switch "no album".
  if (last == 0)
    Post(player, {}, Announcement, "Welcome to your inbox",
         "Gifts and news from the casino arrive here.\nLook in every day, and don't forget your friends!");
  else if (LevelOf(player) >= FirstAlbumLevel && !casino.IsOn("no album"))
    Post(player, EnvelopePrize(11), Announcement, "An envelope for you", "Open it, and see what is inside!");
}

// What the VIP charts promise to the player's rank. The envelope of an announcement opens over the inbox.
void PostWeeklyPrizes(Player& player) {
  // Weeks are fixed blocks of seven days counted from the zero of Now(), not seven days since the
  // last gift. Who comes on the last day of one block and the first of the next gets gifts on both
  // days.
  constexpr std::int64_t Week = 7 * Day;
  if (std::exchange(player["lastVipWeek"], Now() / Week).Int() == Now() / Week) return;
  const Json rank = VipRank(player);
  // Each prize becomes a message of its own, as a message is read, granted and removed as a whole.
  // The week is already marked, so a rank reached later in the same week brings its prizes only
  // with the next.
  for (const Json& prize : rank["benefits"]["weeklyAvailablePrizes"].Elements())
    Post(player, prize, Announcement, "Your weekly VIP gift",
         "The " + rank["name"].Text() + " rank brings you this every week. Enjoy!");
}

// Letters come while the game runs. One that is meant for the lobby waits in the inbox when it finds nobody there.
void SendLetters(Casino& casino) {
  constexpr int FirstLevel = 20, LevelsBetween = 10;
  constexpr double SecondsToGreeting = 240;
  casino.OnNews("level up", [&casino](const Json& news, Player& player) {
    auto level = static_cast<int>(news["level"].Int());
    // Levels 20, 30, 40 and so on get a letter. Level 10 fails the first test, and 25 fails the
    // second, as 25 % 10 is 5.
    if (level < FirstLevel || level % LevelsBetween != 0 || !casino.MayInterrupt("letters")) return;
    Post(player, CoinsPrize(gifts::TenLevels * UsualBet(level)), "levelLetter", "You've come far!",
         "Ten more levels are behind you. This is on the house.");
    // Post has just put the letter at the end of the list, so back() is that letter. Pushing the
    // stored message rather than the bare prize gives the client the id which it needs to read it.
    casino.Push("send_multi_messages",
                Json::Object{{"messageArray", Json::List{player["messages"].Elements().back()}}});
  });
  casino.OnLogin([&casino](Json&, Player& player) {
    if (!player["isVeteran"].Bool() || !casino.MayInterrupt("letters")) return;
    // This test comes after the other two because it marks the day. A login at which letters may
    // not interrupt leaves the day open, and a later one can still bring the greeting.
    if (std::exchange(player["lastLetterDay"], Now() / Day).Int() == Now() / Day) return;
    auto greet = [&casino] {
      // The qualified name calls the function of the enclosing namespace that takes prizes and
      // texts, not the one that is being defined here.
      desk::SendLetters(casino, {FreeSpinsPrize(1101, 5)}, "Your host says hello",
                        "Good to see you again! Have a few spins on me.");
    };
    casino.Tell(greet, SecondsToGreeting);
  });
}

// Takes a message out of the list and returns it, or null when the id is unknown. Reading and
// deleting both go through here, so a prize can be granted only once: the second request finds
// nothing.
Json TakeMessage(const Json& question, Player& player) {
  auto* found = Find(player["messages"], "id", question["messageId"].Text());
  if (!found) return {};
  // The copy has to come before the erase, since found points into the list that is about to
  // change. The erase goes by equality, and the id inside makes the message equal to itself alone.
  Json message = *found;
  std::erase(player["messages"].MakeList(), message);
  return message;
}

Json Read(Casino& casino, const Json& question, Player& player) {
  const Json message = TakeMessage(question, player);
  if (message.IsNull()) return Refusal("There is no such message");
  // A message without a prize, such as the welcome, has no giftType and reads as 0. It is answered
  // with -1 and never reaches GrantPrize, though it has left the list like the others.
  if (message["giftType"].Int() == 0) return Json::Object{{"id", message["id"]}, {"giftType", -1}};
  return With(GrantPrize(casino, message, message["couponSource"].Text()), {{"id", message["id"]}});
}

// ---- Friends: each sends a gift a day, and takes one

struct Friend {
  // A negative id marks the friend whom every player has from the start. She gives a gift, but
  // CountFriends leaves her out and her row has no sendGiftData. FaceOf gets the id without its
  // sign.
  int id;
  const char *first, *last;
};
constexpr Friend Friends[] = {
    {-1, "Anna", ""}, {3101, "Marco", "Bell"}, {3102, "Priya", "Rao"}, {3103, "Sam", ""}, {3104, "Greta", "Lind"}};
// Used for the remaining counts shown to the player. Each friend is noted once a day, so the few
// friends above can't bring these below zero.
constexpr int GiftsPerDay = 50;

// Built from the stored giftDay and not from the clock. On day 20000 Marco's gift is
// "gift-3101-20000", and it keeps that id after midnight until BeginGiftDay runs again.
std::string GiftId(const Friend& from, Player& player) {
  return fmt::format("gift-{}-{}", from.id, player["giftDay"].Int());
}

// When the list is read, so that what it shows can be had as it was told, also after midnight.
void BeginGiftDay(Player& player) {
  // The amount is fixed here for the gifts that are listed next, so a level gained before
  // collecting doesn't change it. Each new reading of the list works it out again, also within the
  // day.
  player["giftAmount"] = WithRank(player, WithClub(player, 50, gifts::FriendsGift * UsualBet(LevelOf(player))));
  if (std::exchange(player["giftDay"], Now() / Day).Int() != Now() / Day)
    for (auto* key : {"giftsCollected", "giftsSent"}) player.Forget(key);
}

// Who has come alone finds them by connecting the account, or by inviting them.
std::vector<Friend> FriendsOf(Player& player) {
  bool hasOthers =
      player["isVeteran"].Bool() || !player["facebookID"].Text().empty() || player["inviteGiftsCollected"].Int() > 0;
  std::vector<Friend> friends;
  for (auto& each : Friends)
    if ((each.id < 0 || hasOthers) && !Holds(player["formerFriends"], each.id)) friends.push_back(each);
  return friends;
}

Json FriendsAndGifts(Player& player) {
  Json::List rows, gifts, sent;
  for (auto& each : FriendsOf(player)) {
    bool isCollected = Holds(player["giftsCollected"], each.id), isSent = Holds(player["giftsSent"], each.id);
    Json person = Json::Object{
        {"id", each.id}, {"fname", each.first}, {"lname", each.last}, {"image", FaceOf(std::abs(each.id))}};
    // Only the ids of collected gifts are stored, not the time, so collectedDate carries the
    // moment of this answer. Null means that the gift can still be had.
    gifts.push_back(Json::Object{{"id", GiftId(each, player)},
                                 {"sender", person},
                                 {"giftAmount", player["giftAmount"]},
                                 {"collectedDate", isCollected ? Json(DateText(Now())) : Json()}});
    if (isSent) sent.push_back(Json::Object{{"userId", each.id}});
    // Added only after person was used as the sender above, so the gift's sender stays a plain
    // description while the friend's row also tells the state of the gift.
    At(person, "collectGiftData") = Json::Object{{"id", GiftId(each, player)}, {"isCollected", isCollected}};
    if (each.id > 0) At(person, "sendGiftData") = Json::Object{{"isSent", isSent}};
    rows.push_back(person);
  }
  return Json::Object{{"friendsWithGiftsData", rows},
                      {"gifts", gifts},
                      {"sendGifts", sent},
                      {"remainingGiftsToCollect", GiftsPerDay - player["giftsCollected"].Size()},
                      {"remainingGiftsToSend", GiftsPerDay - player["giftsSent"].Size()},
                      {"totalVoraCoins", Coins(player)},
                      {"voraCoinsStr", CoinsText(player)}};
}

Json CollectGifts(const Json& question, Player& player) {
  Json asked = question["giftsData"];
  // The loop runs over the friends and not over the ids asked for, so unknown ids, repeated ids
  // and those of an earlier gift day pay nothing. Each gift is noted as collected before it is
  // paid.
  for (auto& each : FriendsOf(player)) {
    if (!Find(asked, "id", GiftId(each, player)) || Holds(player["giftsCollected"], each.id)) continue;
    Append(player["giftsCollected"], each.id);
    Pay(player, player["giftAmount"].Int());
  }
  return FriendsAndGifts(player);
}

Json SendGifts(const Json& question, Player& player) {
  for (auto& each : FriendsOf(player))
    if (Holds(question["destUserIds"], each.id) && !Holds(player["giftsSent"], each.id))
      Append(player["giftsSent"], each.id);
  return FriendsAndGifts(player);
}

// ---- Support

constexpr int FirstTicket = 7001;
constexpr const char* PicturePath = "support/picture";

// Cuts one field out of a multipart form. The value begins after the blank line that follows the
// part's header and ends before the next boundary, which is read from the first line of the body.
// With "--x" as that line, a title part holding "Help" ends at the line break before the next
// "--x".
std::string FormField(const Request& request, const std::string& name) {
  const std::string& form = request.body;
  size_t head = form.find("form-data; name=\"" + name + "\""), begin = form.find("\r\n\r\n", head);
  // When the name isn't there, head is npos, and a search that starts at npos finds nothing
  // either, so this one test covers both cases.
  if (begin == std::string::npos) return {};
  return form.substr(begin + 4, form.find("\r\n" + form.substr(0, form.find("\r\n")), begin) - begin - 4);
}

Json Thread(const Json& ticket) {
  return Json::Object{{"message", ticket}, {"comments", ticket["comments"]}};
}

// The first two replies to a day's first ticket bring a prize. A picture that was sent comes back, for as long as the
// server runs.
Json Converse(Casino& casino, Json& ticket, const Request& request, Player& player) {
  // Taken before anything is added. Each call adds the player's comment and a reply, so count is 0
  // at the first message, 2 at the second and 4 at the third, and the ids become 1 and 2, then 3
  // and 4.
  auto count = ticket["comments"].Size();
  Append(At(ticket, "comments"), Json::Object{{"id", count + 1},
                                              {"isMyself", true},
                                              {"body", FormField(request, "message")},
                                              {"created_at", DateText(Now())}});
  // The test of count comes first so that only a new ticket marks the day. A second ticket on the
  // same day finds the day marked and gets the plain reply.
  bool isFirstToday = count == 0 && std::exchange(player["lastSupportDay"], Now() / Day).Int() != Now() / Day;
  Json reply = Json::Object{
      {"id", count + 2},
      {"body", isFirstToday ? "Thank you for writing! We are looking into it. Here is something for your patience."
                            : "Thank you, we have added that to your ticket."}};
  if (isFirstToday) {
    At(reply, "availablePrizes") = Json::List(1, CoinsPrize(10 * UsualBet(LevelOf(player))));
    At(ticket, "isRewarded") = true;
  }
  // The second prize depends on the mark left by the first and not on the day, so it also comes
  // when the player writes again a day later. Tickets that began without a prize don't get one
  // here.
  if (count == 2 && ticket["isRewarded"].Bool())
    At(reply, "availablePrizes") = Json::List(1, BoostOr(player, EnvelopePrize(11)));
  if (std::string picture = FormField(request, "image"); !picture.empty()) {
    // The count keeps the pictures of one ticket apart: ticket 7001 serves its first at
    // "support/picture-7001-0" and one sent with the second message at "support/picture-7001-2".
    // The handler holds its own copy of the bytes, as the request is gone by then.
    std::string path = fmt::format("{}-{}-{}", PicturePath, ticket["zendeskTicketId"].Int(), count);
    casino.On(path, [picture] { return picture; });
    At(reply, "attachments") =
        Json::List(1, Json::Object{{"file_name", "Your picture"}, {"content_url", casino.server.Address() + path}});
  }
  Append(At(ticket, "comments"), reply);
  casino.Push("new_replay_from_support", Json::Object{{"ticketId", ticket["zendeskTicketId"]}});
  return Thread(ticket);
}

Json CollectReward(Casino& casino, const Json& question, Player& player) {
  auto* ticket = Find(player["tickets"], "id", question["messageId"].Text());
  // The comment is looked up only if the ticket was found, so an unknown ticket and an unknown
  // comment both end in the same refusal.
  auto* comment = ticket ? Find(At(*ticket, "comments"), "id", question["commentId"].Text()) : nullptr;
  if (!comment || (*comment)["isCollected"].Bool()) return Refusal("there is nothing to collect");
  // Marked before the prizes are granted, so that asking again is refused. The loop below then
  // replaces each prize in the local list with what GrantPrize answers, and the ticket keeps the
  // prizes as they were offered.
  At(*comment, "isCollected") = true;
  Json::List rewards = (*comment)["availablePrizes"].Elements();
  for (Json& reward : rewards) reward = GrantPrize(casino, reward, "zendeskCommentReward");
  return Json::Object{{"isSuccess", true}, {"messageRewards", rewards}};
}

void AnswerSupport(Casino& casino) {
  casino.On("social/send_ticket_to_support", [&casino](const Request& request, Player& player) {
    // The number follows from the length of the list: 7001 for the first ticket, 7003 for the
    // third. That keeps numbers unique only as long as tickets are not removed.
    auto number = FirstTicket + player["tickets"].Size();
    Json ticket = Json::Object{{"id", fmt::format("ticket-{}", number)},
                               {"zendeskTicketId", number},
                               {"status", "open"},
                               {"title", FormField(request, "title")},
                               {"date", DateText(Now())}};
    Json thread = Converse(casino, ticket, request, player);
    // Stored only now, because Converse has just put the first comments and the reward mark into
    // the ticket.
    Append(player["tickets"], ticket);
    return thread;
  });
  casino.On("social/replay_zendesk_ticket", [&casino](const Request& request, Player& player) {
    // The conversation goes on in this local list, so it has to be put back below, or the new
    // comments and the reward mark would be lost.
    Json tickets = player["tickets"];
    auto* ticket = Find(tickets, "zendeskTicketId", FormField(request, "zendeskTicketId"));
    Json thread = ticket ? Converse(casino, *ticket, request, player) : Refusal("There is no such ticket");
    player["tickets"] = tickets;
    return thread;
  });
  casino.On("social/get_zendesk_ticket_comments", [](const Json& question, Player& player) {
    auto* ticket = Find(player["tickets"], "zendeskTicketId", question["zendeskTicketId"].Text());
    return ticket ? Thread(*ticket) : Refusal("There is no such ticket");
  });
  casino.On("social/collect_zendesk_ticket_comment_rewards", CollectReward);
}

}  // namespace

// Counts the friends with positive ids, so a player who has come alone has 0.
int CountFriends(Player& player) {
  return static_cast<int>(std::ranges::count_if(FriendsOf(player), [](auto& each) { return each.id > 0; }));
}

void AnswerInbox(Casino& casino) {
  OfferLobbyButton(casino, "GIFTINBOX");
  SendLetters(casino);
  casino.OnNews("prize for the inbox", [](const Json& prize, Player& player) {
    Post(player, prize, "rewardPopup", "Your reward", "You left this behind, so we kept it for you.");
  });
  casino.OnNews("letter", [&casino](const Json& letter, Player& player) {
    constexpr double SecondsOfCoins = 5;  // that the player sees first
    Post(player, letter, "letter", letter["title"].Text(), letter["description"].Text());
    // The letter is remembered by its id and looked up again when the time comes, as the list may
    // have changed. If the player has read or deleted it meanwhile, nothing is pushed.
    auto tell = [&casino, id = player["messages"].Elements().back()["id"].Text()] {
      if (auto* unread = Find(casino.GetPlayer()["messages"], "id", id)) casino.Push("send_direct_message", *unread);
    };
    casino.Tell(tell, SecondsOfCoins);
  });
  casino.OnDesign("managerSettingsUnity/inboxSettings/couponSources", Json::List(1, Announcement));
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // The mail is posted before the messages are put into the answer, so today's gifts are seen at
    // this login. In the same way BeginGiftDay must precede FriendsAndGifts, which takes the
    // amount and the ids from it.
    if (casino.MayInterrupt("inbox")) PostDailyMail(casino, player);
    if (casino.MayInterrupt("weekly prizes")) PostWeeklyPrizes(player);
    At(answer, "user/messages") = Messages(player);
    BeginGiftDay(player);
    At(answer, "user/gifts/gifts") = FriendsAndGifts(player)["gifts"];
  });
  casino.On("coupon/get_inbox", [](Player& player) {
    BeginGiftDay(player);
    Json inbox = Json::Object{{"vipRankPremiumSupport", RankWithPremiumSupport}};
    At(inbox, "voraMessages") = Messages(player);
    // MakeList lets the client have an empty list when no ticket was ever written.
    At(inbox, "zendeskMessages") = player["tickets"].MakeList();
    return Json::Object{{"inboxData", inbox}, {"friendsAndGifts", FriendsAndGifts(player)}};
  });

  casino.On("social/read_message", Read);
  // A prize that the message still carries goes with it. An unknown id is answered with a null id.
  casino.On("social/delete_message_by_user", [](const Json& question, Player& player) {
    return Json::Object{{"id", TakeMessage(question, player)["id"]}};
  });
  casino.On("social/set_message_displayed", [](const Json& question, Player& player) {
    // Ids begin with "message-" or "ticket-", so one id matches in at most one of the two lists.
    for (auto* list : {"messages", "tickets"})
      if (auto* message = Find(player[list], "id", question["id"].Text())) At(*message, "isDisplayed") = true;
    return Json::Object{{"isSuccess", true}};
  });

  casino.On("coupon/collect_gift", CollectGifts);
  casino.On("coupon/send_gift", SendGifts);
  casino.On("social/delete_friend", [&casino](const Json& question, Player& player) {
    // Has to be worked out before the id joins formerFriends, since FriendsOf leaves such friends
    // out and the gift would no longer be found.
    bool owesGift = std::ranges::any_of(FriendsOf(player), [&](const Friend& each) {
      return each.id == question["userGuid"].Int() && !Holds(player["giftsCollected"], each.id);
    });
    Append(player["formerFriends"], question["userGuid"]);
    if (owesGift)
      desk::SendLetters(casino, {CoinsPrize(player["giftAmount"].Int())}, "A friend's gift",
                        "It came before you parted, so it is yours.");
    return Json::Object{{"isSuccess", true}};
  });
  AnswerSupport(casino);
}

}  // namespace desk
