/*
 * Tests how records are read from JSON, written back and registered, and then how the player's
 * record keeps its parts up to date. Most tests read a short document, call the player's methods
 * and compare the members. The fixture gives each test a clock that stands still until it is told
 * to pass, and collects the logged errors, so a test can also state which mistakes a document
 * causes. Hooks to other rooms are plugged with small lambdas that note what they were given.
 */
#include "records/RecordsTest.h"

#include "core/TimeText.h"
#include "core/VoraEventSystem.h"
#include "core/applicationInfo.h"
#include "core/configurationManager.h"
#include "records/GameState.h"
#include "records/Neighbours.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/league/CelebLeagueRecords.h"
#include "records/league/LeagueRecords.h"
#include "records/login/LoginRecords.h"

namespace objectLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Compared with an empty list rather than by its size, so that a failure prints the mistakes
// themselves.
TEST_F(RecordsTest, HaveNoMistakes) {
  EXPECT_THAT(FindRecordMistakes(), IsEmpty());
}

// ---- The base ----

TEST_F(RecordsTest, CarryTheInformationBlock) {
  // This has to come before setData below: until then there is no information block, and it is
  // written as null.
  EXPECT_EQ(EmptyRequest().convertToJSON(),
            R"({"applicationInfo":null,"RequestID":"00000000-0000-0000-0000-000000000000","tse":0,)"
            R"("socketDelegateEnum":0})");

  configurationManager::AssignConfigWithData({{"AppID", "7"}, {"socketTimeOut", "9"}, {"build", "1.2"}});
  config::applicationInfo::setData();
  // Made before the player is set, to show further down that it sees the player's values all the
  // same.
  EmptyRequest early;
  GameState::user = std::make_shared<User>();
  GameState::user->guid = 12;
  GameState::user->socket_guid = "socket";
  UnityError request;
  request.title = "Lost";
  request.error = "late";
  // Written through the base, the text must still hold title, which belongs to the derived record.
  const convertableObjects& asBase = request;
  EXPECT_THAT(asBase.convertToJSON(), testing::AllOf(HasSubstr(R"("AppID":7)"), HasSubstr(R"("userGuid":12)"),
                                                     HasSubstr(R"("socket_guid":"socket")"),
                                                     HasSubstr(R"("error":"late")"), HasSubstr(R"("title":"Lost")")));
  EXPECT_EQ(early.applicationInfo->userGuid, 12) << "all records share the block";

  // setData makes a new block. Records that already exist hold on to the old one, while the next
  // call of the static EmptyRequest hands out the new one.
  auto shared = convertableObjects::EmptyRequest();
  config::applicationInfo::setData();
  EXPECT_EQ(shared->applicationInfo, request.applicationInfo);
  EXPECT_NE(convertableObjects::EmptyRequest()->applicationInfo, request.applicationInfo)
      << "the shared one goes along with a new login";

  // The 5 in the answer is passed over: userGuid stays the 12 of the player set above.
  // ServerResponseDate stays empty too, though the text gives a date.
  auto answer = Read<EmptyRequest>(R"({"applicationInfo": {"userGuid": 5}, "ServerResponseDate": "2026-01-05"})");
  EXPECT_EQ(answer->applicationInfo->userGuid, 12) << "no answer changes it";
  EXPECT_FALSE(answer->ServerResponseDate);
}

// 1767614400000 is 2026-01-05 12:00:00 UTC in milliseconds, the moment at which the test clock
// stands. A cached request carries that time, and a regular one sets it back to 0.
TEST_F(RecordsTest, TellWhenTheyWereMade) {
  EmptyRequest request;
  request.SetTSE(http::requestType::Cached);
  EXPECT_EQ(request.tse, 1767614400000);
  request.SetTSE(http::requestType::Regular);
  EXPECT_EQ(request.tse, 0);
}

// A member of the wrong kind keeps its default and does not stop the reading: "soon" leaves tse at
// 0, and error after it is still read.
TEST_F(RecordsTest, ABadMemberIsLoggedOnceAndABrokenTextNamesItsFailure) {
  auto answer = Read<EmptyRequest>(R"({"tse": "soon", "error": "busy"})");
  EXPECT_EQ(answer->tse, 0);
  EXPECT_EQ(answer->error, "busy");
  EXPECT_THAT(errors, ElementsAre(HasSubstr("Error while trying to parse JSON. Error message: ")));

  std::string failure;
  // A text whose root is not an object gives no record at all. The reason goes to the caller's
  // string and is not logged, so the count of errors stays at 1.
  EXPECT_FALSE(convertFromJSON<EmptyRequest>("[1]", &failure));
  EXPECT_EQ(failure, "wants an object, not a list");
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(RecordsTest, ErrorsHaveATextForm) {
  HttpAPIError error;
  error.code = 503;
  error.msg = "Service Unavailable";
  error.data = "busy";
  EXPECT_EQ(error.ToString(), "Code-503, Message-Service Unavailable, Data-busy");
  // The message that a NetworkError was made with does not show up in its text form.
  EXPECT_EQ(NetworkError("lost").ToString(), "0-error");
}

// ---- The player ----

TEST_F(RecordsTest, TravelWithEveryMember) {
  // Each sample holds values that differ from the defaults, so a member that is lost in reading or
  // writing changes the text. A new member is covered without a change here, as the sample is
  // built from the record's description.
  ExpectRoundTrip<User>();
  ExpectRoundTrip<VipRoot>();
  ExpectRoundTrip<SelectProfile>();
  ExpectRoundTrip<userProfileResponse>();
  ExpectRoundTrip<Avatars>();
  ExpectRoundTrip<AvatarFullDataResponse>();
  ExpectRoundTrip<RoomBonusData>();
  ExpectRoundTrip<ModelCollectionsItemsData>();
  ExpectRoundTrip<LoungeSlotData>();
  ExpectRoundTrip<VoraCoinsWin>();
  ExpectRoundTrip<VoraChaseData>();
  ExpectRoundTrip<LeagueOfStarsData>();
  ExpectRoundTrip<LeagueOfStarResponse>();
  ExpectRoundTrip<CelebLeagueStateDailyResponse>();
  EXPECT_THAT(errors, IsEmpty());
}

// Only declared, never defined or registered, to stand for a part whose feature is not linked in.
// WithNovelty itself is registered and can be read.
struct NeverRegistered;
struct WithNovelty {
  Shared<NeverRegistered> novelty;
  BOOST_DESCRIBE_CLASS(WithNovelty, (), (novelty), (), ())
};
REGISTER_RECORD(WithNovelty);

// The part is kept as text and not as parsed numbers: 1.50 keeps its last zero, and only the white
// space goes.
TEST_F(RecordsTest, APartOfAnUnknownTypeKeepsItsText) {
  EXPECT_EQ(*Read<WithNovelty>(R"({"novelty": {"price": 1.50}})")->novelty.UnreadJson(), R"({"price":1.50})");
}

// Mixes good values, nulls, wrong kinds and an unknown key in one document. Each bad value costs
// its own member only, so the rest of the player is still there after the login.
TEST_F(RecordsTest, ALoginAnswerIsReadAsFarAsItGoes) {
  auto player = Read<User>(R"({
    "guid": 4711, "socket_guid": "s-1", "fname": null, "email": "a@example.org", "unheardOf": {"a": [1]},
    "level": {"experiencePoints": 15, "levelNumber": 3}, "winnings": null,
    "levelInfo": {"levelNum": 3, "defaultBet": "many", "maxBet": 900},
    "club": {"id": 2}, "segment": {"key": 4, "value": "gold", "BENP": null, "ENP": 2.5},
    "enableBySwitch": {"pets": true}, "unlocks": [1157, "x"], "dailyBonus": -1, "multiXp": {"multiplier": 2},
    "vouchers": [{"id": "v", "type": 3, "multipleRate": 1.5}], "avatar": 12, "timezone": 5.5,
    "isDev": "perhaps", "appID": null})");
  EXPECT_EQ(player->guid, 4711);
  EXPECT_EQ(player->fname, "");
  // A null for appID is logged and leaves the default of 1.
  EXPECT_EQ(player->appID, 1);
  EXPECT_EQ(player->level->levelNumber, 3);
  EXPECT_FALSE(player->winnings);
  EXPECT_EQ(player->levelInfo->defaultBet, 0);
  EXPECT_EQ(player->levelInfo->maxBet, 900);
  EXPECT_EQ(player->levelInfo->tierCoinsMultiplier, 1);
  EXPECT_EQ(player->club->clubEnum(), Vora::Clubs::ClubType::BILLIONAIRE);
  EXPECT_FALSE(player->segment->BENP);
  // One bad element empties the whole list: the good 1157 goes along with "x".
  EXPECT_THAT(player->unlocks, IsEmpty());
  // The document spells the key multiXp, and it still reaches the member multiXP.
  EXPECT_EQ(player->multiXP->multiplier, 2);
  // A rate of 1.5 means half as much again, hence 50 percent.
  EXPECT_EQ(player->GetVoucherMultiplePercent(), 50);
  EXPECT_FALSE(player->isDev);

  const auto& switches = *player->enableBySwitch;
  // Only pets is in the document. The other switches show their defaults, some of which are on.
  EXPECT_TRUE(switches.pets && switches.NotificationReTryMechanism && switches.newInbox);
  EXPECT_FALSE(switches.carosel || switches.useHttpSlotManager);

  std::string all;
  // Cuts each error after its last "::", so that the comparison starts at the type's own name
  // without its namespaces.
  for (const auto& error : errors) all += error.substr(error.rfind("::") + 2) + "\n";
  // The order counts as well: mistakes within parts come as they are met, and a missing key of the
  // player comes at the end. A null for winnings counts as missing, while unheardOf is not
  // reported.
  EXPECT_EQ(all,
            "Level.vipPoints is required, but missing\n"
            "LevelInfo.defaultBet wants a whole number, not a text\n"
            "User.unlocks wants a whole number of 32 bits, not a text\n"
            "User.isDev wants true or false, not a text\n"
            "User.appID wants a whole number of 32 bits, not null\n"
            "User.winnings is required, but missing\n");
}

// Required keys are reported but do not prevent the record. Code that uses a player must therefore
// expect each part to be absent, which the calls below go through.
TEST_F(RecordsTest, AnEmptyLoginAnswerStillMakesAPlayer) {
  auto player = Read<User>("{}");
  EXPECT_EQ(errors.size(), 7u) << "one for each required key";
  EXPECT_EQ(player->appID, 1);
  EXPECT_FALSE(player->enableBySwitch);

  // Nothing that works on a missing part minds.
  player->updateExperiencePoints(5);
  player->DeleteMessage("a");
  player->UpdateMessageDisplayedByID("a", true);
  player->RemoveVoucher("a");
  player->RemovePendingPopup("a");
  player->UpdateRoomBonusLoungeData(Shared<RoomBonus>::New());
  EXPECT_EQ(player->getExperimentByType("store"), 0);
  EXPECT_EQ(player->GetVoucherMultiplePercent(), 0);
  EXPECT_FALSE(player->ActiveVoucher());
  EXPECT_FALSE(player->IsVoraPower());

  LevelInfo next;
  next.levelNum = 4;
  // There is no levelInfo to replace here, so the new one has to be taken as it is.
  player->setNewLevelInfo(Shared<LevelInfo>::New(next));
  EXPECT_EQ(player->levelInfo->levelNum, 4);
}

// VipRoot declares RequestID again and gets the value, while the base's own member stays empty.
// RoomBonusData has two members that differ only in the case of one letter, and each takes the key
// that is spelled like it.
TEST_F(RecordsTest, AMemberDeclaredAgainTakesTheValue) {
  auto ranks = Read<VipRoot>(R"({"RequestID": "0f8fad5b-d9cb-469f-a165-70867728950e", "socketDelegateEnum": 55})");
  EXPECT_EQ(ranks->RequestID, "0f8fad5b-d9cb-469f-a165-70867728950e");
  EXPECT_FALSE(ranks->convertableObjects::RequestID);
  auto bonus = Read<RoomBonusData>(R"({"SocketDelegateEnum": 7, "socketDelegateEnum": 8})");
  EXPECT_EQ(bonus->SocketDelegateEnum, 7);
  EXPECT_EQ(static_cast<int>(bonus->socketDelegateEnum), 8);
}

TEST_F(RecordsTest, OnlyANewNotificationSettingIsSent) {
  std::vector<std::string> sent;
  neighbours::postCached.Plug([&](const std::string& endpoint, std::shared_ptr<convertableObjects> body) {
    // The "-" tells a missing token from an empty one, which would otherwise look the same in the
    // list.
    sent.push_back(endpoint + " " + std::dynamic_pointer_cast<NotificationSetting>(body)->pushToken.value_or("-"));
  });
  User player;
  // Four calls send three times. The second repeats the first and is dropped, the third changes
  // the token from empty to none, and the fourth changes only the flag.
  player.CheckForNotificationStatusChanged(true, "", "me");
  player.CheckForNotificationStatusChanged(true, "", "me");
  player.CheckForNotificationStatusChanged(true, std::nullopt, "me");
  player.CheckForNotificationStatusChanged(false, std::nullopt, "me");
  const std::string endpoint = "player/update_notification_setting ";
  EXPECT_THAT(sent, ElementsAre(endpoint, endpoint + "-", endpoint + "-"));
}

TEST_F(RecordsTest, AnEntryIsRemovedByItsOwnId) {
  auto player = Read<User>(R"({"messages": [{"id": "a"}, {"id": "b"}, {"id": "b"}, {"id": "a"}],
                               "vouchers": [{"id": "a"}, {"id": "b"}, {"id": "b"}], "entryGifts": ["a", "b", "b", "a"]})");
  // The id is passed as it lies in the entry that is being removed. Were it read again while
  // entries move up, it could turn into "b" and take the wrong ones along. Both entries "a" must
  // go, and both "b" must stay.
  player->DeleteMessage(player->messages[0]->id);
  player->RemoveVoucher(player->vouchers[0]->id);
  player->RemoveEnteryGift(player->entryGifts[0]);
  EXPECT_EQ(player->messages.size(), 2u);
  EXPECT_EQ(player->vouchers.size(), 2u);
  EXPECT_EQ(player->entryGifts, (std::vector<std::string>{"b", "b"}));
}

TEST_F(RecordsTest, TheInboxCountsWhatWasNotLookedAt) {
  auto player = Read<User>(R"({"messages": [{"id": "a"}, null, {"id": "b", "isDisplayed": true}, {"id": "a"}]})");
  // Of the three messages two count: "b" has been displayed, and the null is no message.
  EXPECT_EQ(player->GetRelevantMessageCounter(), 2);
  // Two messages share the id "a", and the counter falls by one only: a single one of them is
  // marked.
  player->UpdateMessageDisplayedByID("a", true);
  EXPECT_EQ(player->GetRelevantMessageCounter(), 1);
  player->AddMessage(Shared<Message>::New());
  player->DeleteMessage("a");
  EXPECT_EQ(player->messages.size(), 2u);
  // An empty list does not clear the inbox.
  player->ReplaceMessages({});
  EXPECT_EQ(player->messages.size(), 2u);
}

TEST_F(RecordsTest, AVoucherCountsWhenItIsTheOnlyOne) {
  auto player = Read<User>(R"({"vouchers": [{"id": "a", "type": 3, "multipleRate": 2}, {"id": "b", "type": 4}]})");
  // With two vouchers there is no active one, yet the rate of 2 already counts as 100 percent
  // more.
  EXPECT_FALSE(player->ActiveVoucher());
  EXPECT_EQ(player->GetVoucherMultiplePercent(), 100);
  player->RemoveVoucher("a");
  EXPECT_EQ(player->ActiveDiscountVoucher()->id, "b");
  // The list still holds one voucher after this, so adding does not always make it longer.
  player->AddVoucher(Shared<StoreVoucher>::New());
  EXPECT_EQ(player->vouchers.size(), 1u);
}

// The first voucher would give 100 percent but ended in 2001, so the 50 of the second is what
// counts.
TEST_F(RecordsTest, AVoucherThatHasEndedCountsNoMore) {
  auto player = Read<User>(R"({"vouchers": [{"multipleRate": 2, "endDate": "2001-01-01T00:00:00Z"},
                                            {"multipleRate": 1.5, "endDate": "2901-01-01T00:00:00Z"}]})");
  EXPECT_EQ(player->GetVoucherMultiplePercent(), 50);
}

TEST_F(RecordsTest, ScratchCardsAreCountedByTheirModel) {
  int told = 0;
  VoraEventSystem::Instance().UpdatedScratchCardAmount.AddListener({this, [&] { ++told; }});
  auto player = Read<User>(R"({"scratchCard": 3, "newScratchCardAmount": 8,
                               "scratchCardCrossSale": [{"multiple": 5}, {"multiple": 0}]})");
  EXPECT_EQ(player->getUserScratchCardCrossSaleMultiple(), 5);
  // Without the switches the old model applies: scratchCard falls from 3 to 2, and the upgrade of
  // 5 is used up. What is left is the entry with 0, which counts as a multiple of 1.
  player->UpdateScratchCardAmountAfterComplete();
  EXPECT_EQ(player->scratchCard, 2);
  EXPECT_EQ(player->getUserScratchCardCrossSaleMultiple(), 1);
  player->UpdateScratchCardAmountAfterComplete();
  EXPECT_EQ(player->scratchCardCrossSale.size(), 1u) << "only an upgrade is used up";

  player->enableBySwitch = Shared<EnableBySwitch>::New();
  // From here on newScratchCardAmount is the one that changes: 8 falls to 7, and 2 more make 9.
  // scratchCard stays at the 1 it had reached.
  player->enableBySwitch->scratchCardV3 = true;
  player->UpdateScratchCardAmountAfterComplete();
  player->UpdateScratchCard(2);
  EXPECT_EQ(player->newScratchCardAmount, 9);
  EXPECT_EQ(player->scratchCard, 1);
  // Three completed cards and one update, each told once, whichever model is in use.
  EXPECT_EQ(told, 4);
}

TEST_F(RecordsTest, FeaturesWriteBackWhatTheyLearn) {
  std::string tag;
  neighbours::tagForNotifications.Plug(
      [&](const std::string& key, const std::string& value) { tag = key + "=" + value; });
  User player;
  Vora::Clubs::ClubInfo news;
  news.id = 3;
  player.updateClub(news);
  EXPECT_EQ(player.club->id, 3);
  EXPECT_EQ(tag, "club=3");

  player.UpdatePunchesCount(4, 900);
  // An amount of 0 leaves the earlier 900 in place, while the count is still taken.
  player.UpdatePunchesCount(5, 0);
  EXPECT_EQ(player.punches->counter, 5);
  EXPECT_EQ(player.punches->totalAmount, 900);

  Challenges week;
  week.endDate = "Sunday";
  // True means a new set of challenges. With the same endDate the second call returns false, but
  // its values are taken over all the same.
  EXPECT_TRUE(player.UpdateChallenges(Shared<Challenges>::New(week)));
  week.completedAll = true;
  EXPECT_FALSE(player.UpdateChallenges(Shared<Challenges>::New(week)));
  EXPECT_TRUE(player.challenges->completedAll);

  player.setSegment(Shared<Segment>::New());
  // A null does not remove the segment that is there.
  player.setSegment(nullptr);
  EXPECT_TRUE(player.segment);

  player.voraPower = Shared<VoraPower>::New();
  EXPECT_FALSE(player.IsVoraPower());
  // One second after the clock's noon. The text names no zone and is taken as UTC, so the power is
  // on now and off once 2 seconds have passed. Without a date, as above, it is off.
  player.voraPower->expirationDate = *DateTime::Parse("2026-01-05T12:00:01");  // as most dates of the server are meant
  EXPECT_TRUE(player.IsVoraPower());
  time->Pass(2);
  EXPECT_FALSE(player.IsVoraPower());

  auto bonus = Shared<StoreBonusResponse>::New();
  // An answer stamped one hour ahead of the local clock sets the offset between server and client
  // to that hour.
  bonus->ServerResponseDate = Clock::Utc() + std::chrono::hours(1);
  player.updateStoreBonus(bonus);
  EXPECT_EQ(TimeUtils::ClientServerTimeDifferenceOffset, std::chrono::hours(1));
  EXPECT_EQ(player.storeBonus, bonus);
}

}  // namespace
}  // namespace objectLogic
