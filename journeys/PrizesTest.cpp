/*
 * Tests how prizes are worded, counted, converted and pictured, and how faces from the server are
 * kept. The first tests build prizes or messages from short JSON and need no running game. Those
 * on the Prizes fixture start one against a server whose answers they shape, mostly before Start,
 * and then ask the sprite services what they hold.
 */
#include "desk/game/Tasks.h"
#include "engine/records/NewValue.h"
#include "journeys/Journey.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/PrizeCell.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "shell/scenes/MainCanvas.h"

namespace {

using Prizes = Journey;
using enum AvailablePrizes;

// Its width of 8 is what tells a picture from the server apart from a built-in one below.
constexpr const char* Square = R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>)";

AvailablePrizesUtils::Prize PrizeOf(const std::string& json) {
  return objectLogic::convertFromJSON<objectLogic::AvailablePrizesData>(json);
}

// Amounts are cut, not rounded: 1,239,000 reads 1.23 and not 1.24. A voucher's rate of 1.5 shows
// as the 50 percent on top, and an amount of items goes before clientInfo. Only the start is
// compared, so markup may follow.
TEST(PrizeTexts, FollowTheGiftType) {
  for (auto [json, text] : std::vector<std::pair<const char*, const char*>>{
           {R"({"giftType":1,"voraCoins":999999})", "999,999"},
           {R"({"giftType":8,"voraCoins":1239000})", "1.23<size=80%>M"},
           {R"({"giftType":1,"voraCoinsStrShort":"5Q"})", "5Q"},
           {R"({"giftType":3,"voucher":{"multipleRate":1.5}})", "50<size=70%><b>%"},
           {R"({"giftType":24,"amountOfItems":3,"clientInfo":"a spin"})", "x3"},
           {R"({"giftType":24,"clientInfo":"a spin"})", "a spin"},
           {R"({"giftType":14})", "Ticket"}})
    EXPECT_THAT(AvailablePrizesUtils::GetAvailablePrizeText(PrizeOf(json)), testing::StartsWith(text));
}

TEST(PrizeTexts, TellTheAmountOfEachKindOfMessage) {
  for (auto [json, text] :
       std::vector<std::pair<const char*, const char*>>{{R"({"giftType":22,"cookies":4})", "x4"},
                                                        {R"({"giftType":22,"cookies":28,"amountOfItems":3})", "x3"},
                                                        {R"({"giftType":15,"amount":2})", "x2"},
                                                        {R"({"giftType":5,"hours":3})", "3h"},
                                                        {R"({"giftType":20,"clawId":2})", "x1"}}) {
    AvailablePrizesUtils::Message message = objectLogic::convertFromJSON<objectLogic::Message>(json);
    // The second round starts from the message made out of the first round's prize, so an amount
    // or claw lost on the way back fails there.
    for (int times = 0; times < 2; ++times) {
      auto prize = AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message);
      EXPECT_EQ(PrizeCell::AmountOf(prize), text);
      // The prize may have no clawId while the message holds a plain number, so a missing one must
      // match 0.
      EXPECT_EQ(prize->clawId.value_or(0), message->clawId);
      message = AvailablePrizesUtils::ConvertAvailablePrizesDataToMessage(prize);
    }
  }
}

// A prize without an amount counts as one: envelope 7 gives 3 + 1 = 4 and coins give 5 + 1 = 6.
// Envelope 2 stays an entry of its own, yet moves ahead of the coins that came before it, to stand
// beside the other envelope.
TEST(PrizeSummaries, CountEachKindAndKeepGiftTypesTogether) {
  std::string summary;
  for (auto& each : AvailablePrizesUtils::CreatePrizeSummarySortedListFromNormalList(
           {PrizeOf(R"({"giftType":6,"envelopeId":7,"amountOfItems":3})"),
            PrizeOf(R"({"giftType":1,"amountOfItems":5})"), PrizeOf(R"({"giftType":6,"envelopeId":2})"),
            PrizeOf(R"({"giftType":6,"envelopeId":7})"), PrizeOf(R"({"giftType":1})")}))
    summary += Format("{0}/{1}x{2} ", NameOf(each->giftType), each->envelopeId, each->amountOfItems);
  EXPECT_EQ(summary, "ENVELOPE/7x4 ENVELOPE/2x1 COINS/0x6 ");
}

TEST_F(Prizes, EveryGiftTypeHasAPictureOfItsOwn) {
  Start();
  auto sheet =
      Object::Copy(Template::FromText(
                       R"(<grid name="sheet" component="PrizeRow" PrizeRow.cell="PrizeCell" anchor="center" scale="0.6"
      width="2900" height="1400" GridLayout.cell="260 330"/>)",
                       "sheet"),
                   MainCanvas::instance->GetObject());
  AvailablePrizesUtils::Prizes prizes;
  std::set<SpritePtr> pictures;
  for (auto& type : AllNamesOf<AvailablePrizes>()) {
    if (type.value < 1 || type.value == int(ENVELOPE_PACKAGE)) continue;
    // One text serves every type, so it carries the ids of several kinds at once. The doubled
    // braces are how fmt writes a single one.
    prizes.push_back(PrizeOf(fmt::format(
        R"({{"giftType":{},"envelopeId":14,"genieType":1,"clawId":1,"scratchCardId":1,"clientWheelId":2,"voraCoins":2500000}})",
        type.value)));
    pictures.insert(AvailablePrizesUtils::GetAvailablePrizeSprite(prizes.back()));
  }
  sheet->Get<PrizeRow>()->Show(prizes);
  Run(2.5);
  Look("all");
  // The set drops repeats, so two types that share a picture make it smaller than the list.
  EXPECT_EQ(pictures.size(), prizes.size());
  // A single missing picture would still pass the count above, as null is one distinct entry.
  EXPECT_FALSE(pictures.contains(nullptr));
  EXPECT_EQ(IconsManager::Instance->GetEnvelopeSprite(14, 0, true)->name, "wanted_5");
  EXPECT_EQ(IconsManager::Instance->GetMissionSpriteByID(int(desk::MissionKind::Jackpot), 0)->name, "jackpot");
  EXPECT_EQ(IconsManager::Instance->GetTeamsSprite(TeamsSpriteTypes::TEAM_ICON, 3, "7")->name, "emblem_7");
  // With -1 as the text the number decides, so 3 gives emblem_3, while the 7 above wins over it.
  EXPECT_EQ(IconsManager::Instance->GetTeamsSprite(TeamsSpriteTypes::TEAM_ICON, 3, "-1")->name, "emblem_3");
}

TEST_F(Prizes, TheServersPicturesApplyWhetherOrNotThePackageOfTablesComes) {
  Provoke("AVAILABLE_PRIZES_BUNDLE");
  // While the package is refused, the picture can come only from the design's override, which is
  // set before Start.
  server.Misbehave("packages/AVAILABLE_PRIZES_BUNDLE", desk::Fault::Refusal(404));
  server.On("pig.svg", [](auto&, auto&) { return Square; });
  Prepare().OnDesign([&](Json& design) {
    desk::At(design, "managerSettingsUnity/UseIconsManagerAssetBundle") = true;
    desk::At(design, "managerDesignUnity/availablePrizeImagesOverrideDataDesign") =
        Json::List{Json::Object{{"prizeURL", server.Address() + "pig.svg"}, {"prizeType", 7}}};
  });
  Start();
  EXPECT_EQ(IconsManager::Instance->GetPiggySprite()->PixelSize().x, 8);
  server.Behave();
  TakeBreak(601);
  WaitForLobby();
  Run(3);
  // The override must still hold after the refusal is lifted and the lobby has come again; only
  // the reset below brings back the built-in piggy.
  EXPECT_EQ(IconsManager::Instance->GetPiggySprite()->PixelSize().x, 8);
  IconsManager::Instance->ResetAllPrizesSpriteBackToDefault();
  EXPECT_EQ(IconsManager::Instance->GetPiggySprite()->name, "piggy");
}

TEST_F(Prizes, AFaceIsFetchedOnceAndTheOldestMakesRoom) {
  server.On("face", [](auto&, auto&) { return Square; });
  server.Misbehave("face", desk::Fault::CutOff().Times(2));  // a connection that is lost for a moment costs no face
  Start();
  int answers = 0;
  auto ask = [&](int number) {
    ProfileSpriteService::Instance().GetSprite(Format("{0}face?{1}", server.Address(), number),
                                               [&](auto&) { ++answers; });
  };
  ask(0);
  // Asked again before the first answer is awaited, the same face must still answer both callers,
  // hence the wait for 2.
  ask(0);
  WaitUntil("the first has come", [&] { return answers == 2; });
  ask(1);
  WaitUntil("the second has come", [&] { return answers == 3; });
  // Faces 0 to 199 have now been asked for, 200 in all, and answers stand at 3 + 198 = 201.
  for (int i = 2; i < 200; ++i) ask(i);
  WaitUntil("all have come", [&] { return answers == 201; });
  // This use makes face 0 recent again, so that face 200 pushes out face 1 instead.
  ask(0);
  ask(200);
  WaitUntil("the last has come", [&] { return answers == 203; });
  // Forgetting the earlier requests lets the checks at the end count only what is fetched from
  // here on.
  server.ForgetAsked();
  ask(0);
  ask(1);
  // This callback leaves the counter alone, so the wait below is for faces 0 and 1 only: 203 + 2 =
  // 205.
  ProfileSpriteService::Instance().GetSprite("small_images/../face",
                                             [](auto& face) { EXPECT_EQ(face->name, "profileIcon"); });
  WaitUntil("both have come", [&] { return answers == 205; });
  // Face 0 was still kept and only face 1 had to be fetched again. The assertion stops the test
  // before an empty list is indexed.
  ASSERT_EQ(server.Asked("face").size(), 1u);
  EXPECT_EQ(server.Asked("face")[0].query, "1");
}

}  // namespace
