// A gift whose answer gets lost is given to whoever asks again: once, and without "collected already".
#include "desk/game/Wallet.h"
#include "journeys/Journey.h"
#include "ui/PopupManager.h"

namespace {

struct Gift {
  std::string name, endpoint;
  std::vector<std::string> taps;  // the last one asks for it
  std::set<std::string> switches;
};

void PrintTo(const Gift& gift, std::ostream* out) {
  *out << gift.name;
}

class LostGift : public Journey, public testing::WithParamInterface<Gift> {};

INSTANTIATE_TEST_SUITE_P(
    All, LostGift,
    testing::Values(
        Gift{"HourlyBonus", "vorastore/collect_user_bonus", {"LobbyHourlyBonus/_collectButton"}},
        Gift{"ClubsGift", "player/collect_platinum_club_daily_reward", {"gift1/_collectButton"}, {"clubs", "platinum"}},
        Gift{"Invitations", "coupon/collect_friends_invite_rewards", {"button_collectRewards"}, {"invitations"}},
        Gift{"Feeding", "pets/use_cookie", {"PetsSideButton/Button", "PetsMainScreen(Clone)/_cookieButton"}, {"pets"}},
        Gift{"Announcement",
             "social/delete_message_by_user",
             {"InboxButton/btn", "updatesTab", "_readButton", "_deleteMessageButton"},
             {"inbox"}}),
    testing::PrintToStringParamName());

TEST_P(LostGift, IsGivenOnceToWhoAsksAgain) {
  auto& [name, endpoint, taps, switches] = GetParam();
  Start(Veteran(switches));
  for (size_t next = 1; next < taps.size(); ++next) TapUntil(taps[next - 1], [&] { return game.Shows(taps[next]); });
  auto ask = [&](size_t time) {
    Tap(taps.back());
    WaitUntil("the server is asked", [&] { return server.Asked(endpoint).size() == time; });
    Run(3);
  };
  server.Misbehave(endpoint, desk::Fault::Broken().Times(1));
  ask(1);
  EXPECT_FALSE(std::exchange(errors, {}).empty()) << "the loss is logged";
  auto given = desk::Coins(Player());
  ask(2);
  EXPECT_EQ(desk::Coins(Player()), given);
  auto asked = server.Asked(endpoint);
  EXPECT_EQ(asked[0].Record()["tse"].Int(), asked[1].Record()["tse"].Int()) << "the server knows it as one question";
  PopupManager::removeAllPopupAndCloseCurrent();
}

}  // namespace
