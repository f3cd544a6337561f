/*
 * Checks who gets a prize message, and in which order. Features subscribe under a name and note it
 * when they take a message; the table's handler notes "table", with the place if there is one.
 * Each test then compares the list of takers. The last one leaves the chain aside and looks at how
 * long a boost runs.
 */
#include "player/balance/PrizeMessageService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/TimeLeft.h"
#include "engine/scene/Game.h"
#include "network/SocketAnswers.h"
#include "player/balance/DoubleXPService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "player/prizes/PrizeKinds.h"
#include "records/inbox/Message.h"
#include "records/inbox/MessageLists.h"
#include "records/player/LevelRecords.h"
#include "records/prizes/AvailablePrizes.h"

using testing::ElementsAre;

namespace {

const auto Clover = PrizeKind::New("CLOVER", {AvailablePrizes(9035), "Clover"});
std::vector<std::string> takers;

// Takes the messages that come from its name.
struct Feature : Component, IPrizeMessageSubscriber {
  // Runs after the name is noted, so a feature that throws here still appears among the takers.
  std::function<void(const PrizeMessage&)> then;
  // Only the end of the source has to match: "hunt" is accepted by both "hunt" and "t", and "maze"
  // by "e".
  bool CanHandle(const PrizeMessage& message) override { return message->couponSource.ends_with(Name()); }
  void Handle(const PrizeMessage& message) override {
    takers.push_back(Name());
    if (then) then(message);
  }
};

struct PrizeChain : testing::Test {
  PrizeChain() {
    chain.Initialize();
    PrizeMessageService::SetPrize(AvailablePrizes::WHEEL, [](auto&, const Ref<Object>& from) {
      takers.push_back(from ? "table from " + from->name : "table");
    });
  }
  // The feature lives on an object of that name, so destroying the object also takes it out of the
  // chain.
  Ref<Feature> Subscribe(const std::string& name) {
    auto feature = Object::Make(name)->Add<Feature>();
    chain.SubscribeForMessages(feature.Get());
    return feature;
  }
  static PrizeMessage From(const std::string& source, AvailablePrizes type = AvailablePrizes::WHEEL) {
    auto message = PrizeMessage::New();
    message->couponSource = source;
    message->giftType = type;
    return message;
  }

  // Declared before the chain, so the game exists when Instance is first called here and when the
  // constructor's body runs.
  TestGame game;
  PrizeMessageService& chain = PrizeMessageService::Instance();
};

// "t" is newer and takes the first "hunt". Neither name ends "other", which goes to the table.
// Once "t" is destroyed, the older feature gets the next "hunt".
TEST_F(PrizeChain, TheLatestThatAcceptsIsTheOnlyTaker) {
  Subscribe("hunt");
  auto latest = Subscribe("t");
  chain.Initialize();  // again: the table is still asked last
  chain.Invoke(From("hunt"));
  chain.Invoke(From("other"));
  latest->GetObject().Destroy();
  chain.Invoke(From("hunt"));
  EXPECT_THAT(takers, ElementsAre("t", "table", "hunt"));
}

TEST_F(PrizeChain, AFeatureBringsAKindOfPrizeOfItsOwn) {
  PrizeMessageService::SetPrize(Clover, [](auto&, auto&) { takers.push_back("clover"); });
  chain.Invoke(From("bottles", AvailablePrizes(9035)));
  EXPECT_THAT(takers, ElementsAre("clover"));
  EXPECT_EQ(AvailablePrizesUtils::GetPrizeName(Clover), "Clover");
  EXPECT_EQ(ParseEnum<AvailablePrizes>("CLOVER"), Clover) << "so the table of pictures finds it";
}

// "e" is asked first, removes "maze" and throws. The chain being walked still holds "maze", but
// Offer no longer finds it in the list and skips it, so the table is next.
TEST_F(PrizeChain, AFailedSubscriberPassesTheMessageOn) {
  auto older = Subscribe("maze");
  Subscribe("e")->then = [&](auto&) {
    chain.Unsubscribe(older.Get());
    throw std::runtime_error("no screen");
  };
  chain.Invoke(From("maze"));
  EXPECT_THAT(takers, ElementsAre("e", "table"));
}

TEST_F(PrizeChain, APlaceCountsForItsOwnMessageOnly) {
  Subscribe("maze")->then = [&](const PrizeMessage& message) {
    // The changed source no longer ends in "maze"; otherwise the feature would take its own
    // message again without end.
    message->couponSource += "_handled";
    chain.HandleExternalMessage(message);
  };
  // The message handed back names no place and keeps the chest. The next one, "push", comes after
  // the place is restored and finds none.
  chain.HandleExternalMessage(From("maze"), Object::Make("chest"));
  chain.Invoke(From("push"));
  EXPECT_THAT(takers, ElementsAre("maze", "table from chest", "table"));
}

TEST_F(PrizeChain, AClawGoesBeforeItsGiftType) {
  PrizeMessageService::SetLuckyClaw([](auto&, auto&) { takers.push_back("claw"); });
  // Only the pair 2 and 7 goes to the claw's handler; changing either number leaves the message to
  // its gift type.
  for (auto [claw, ball] : {std::pair{2, 7}, {0, 7}, {4, 1}, {2, 8}}) {
    auto message = From("");
    message->clawId = claw;
    message->packageId = ball;
    chain.Invoke(message);
  }
  EXPECT_THAT(takers, ElementsAre("claw", "table", "table", "table"));
}

TEST_F(PrizeChain, PushedEnvelopesAndRefusedPushesAreLeftAlone) {
  Subscribe("album");
  auto push = std::make_shared<objectLogic::ReadMultiMessageResponse>();
  // "a" goes to the table and the last message to the feature. The envelope is skipped although
  // its source would match, and so is the null entry.
  push->readMessagesResult = {From("a"), From("album", AvailablePrizes::ENVELOPE), nullptr, From("album")};
  socketAPI::InvokeSlot(socketDelegateEnum::READ_MULTIPLE_MESSAGES, push, nullptr);
  // The same messages come again, now with an error in the answer, and add no taker.
  push->error = "too late";
  socketAPI::InvokeSlot(socketDelegateEnum::READ_MULTIPLE_MESSAGES, push, nullptr);
  EXPECT_THAT(takers, ElementsAre("table", "album"));
}

TEST_F(PrizeChain, ABoostThatIsClaimedLateShortensNone) {
  auto& service = DoubleXPService::Instance();
  auto secondsAfterClaiming = [&](int seconds) {
    auto message = From("season", AvailablePrizes::MULTIXP);
    message->multiXP = Shared<objectLogic::MultiXPDataObject>::New();
    message->multiXP->expirationDate = Clock::Utc() + std::chrono::seconds(seconds);
    // Handle is called directly, so neither the chain nor a subscription plays a part here.
    service.Handle(message);
    return MillisecondsUntil(service.MultiXP()->expirationDate) / 1000;
  };
  EXPECT_EQ(secondsAfterClaiming(60), 60);
  EXPECT_EQ(secondsAfterClaiming(90), 90);
  // 30 seconds would end before the 90 that are running, so the later date stays.
  EXPECT_EQ(secondsAfterClaiming(30), 90);
}

}  // namespace
