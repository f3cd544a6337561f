/*
 * Checks the balance text and the flag behind it by playing the server's part: the tests change
 * the wallet, fire the login and manager events, and call the socket slot directly. The fixture
 * starts with both a number and a server text in the wallet, so the string returned shows which
 * one was chosen.
 */
#include "services/BigNumberService.h"

#include "network/socketProvidor.h"
#include "services/ServicesRoomTest.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(ServicesRecords, HaveNoMistakes) {
  EXPECT_THAT(FindRecordMistakes(), ElementsAre());
}

class BigNumberServiceTest : public ServicesRoomTest {
 protected:
  BigNumberServiceTest() {
    service.Initialize();
    GameState::user->winnings->voraCoins = 1234567;
    GameState::user->winnings->voraCoinsStr = "98,765,432,109,876,543,210";
  }
  void Push(std::int64_t amount, std::string error = {}) {
    auto data = std::make_shared<BigNumberService::BigNumberDataObjects>();
    data->voraCoinsQuintillion = amount;
    // A push without an error still carries an empty text, which the service has to take as no
    // error.
    data->error = error;
    socketProvidor::socketDelegate(socketDelegateEnum::WIN_QUINTILLION)(data, nullptr);
  }
  BigNumberService& service = BigNumberService::Instance();
};

TEST_F(BigNumberServiceTest, ShowsTheServersTextWhileTheBalanceIsBeyondNumbers) {
  EXPECT_EQ(service.GetCoinsString(), "1,234,567");
  GameState::user->winnings->voraCoinsQuintillion = 98;
  StartState::OnUserReLogin();
  EXPECT_EQ(service.GetCoinsString(), "98,765,432,109,876,543,210");
  // The flag is set, as the text above shows, but the player's switch is still off.
  EXPECT_FALSE(BigNumberService::IsQuintillionQualified());
  GameState::user->enableBySwitch->voraCoinsQuintillion = true;
  EXPECT_TRUE(BigNumberService::IsQuintillionQualified());

  // A negative amount clears the flag. The wallet still says 98, so the manager event sets it
  // again.
  Push(-1);
  EXPECT_FALSE(BigNumberService::IsQuintillionQualified());
  GameState::OnReceivedManagers();
  EXPECT_TRUE(BigNumberService::IsQuintillionQualified());
  // The cast picks the overload for amounts: a plain 0 would fit the bool one equally well and not
  // compile.
  service.SetQuintillionQualification(std::int64_t(0));
  EXPECT_FALSE(BigNumberService::IsQuintillionQualified());
}

TEST_F(BigNumberServiceTest, BadPushesChangeNothing) {
  GameState::user->enableBySwitch->voraCoinsQuintillion = true;
  Push(5);
  auto& slot = socketProvidor::socketDelegate(socketDelegateEnum::WIN_QUINTILLION);
  slot(nullptr, std::make_shared<objectLogic::SocketAPIerror>("Request Time Out"));
  slot(nullptr, nullptr);
  // Its amount of 0 would clear the flag if the error were ignored.
  Push(0, "closed");
  EXPECT_TRUE(BigNumberService::IsQuintillionQualified());
  EXPECT_THAT(written, ElementsAre(HasSubstr("BigNumberService: Error with data from socket WIN_QUINTILLION, ex -> "),
                                   "BigNumberService: The data object is not as expected",
                                   "BigNumberService: Error, ex -> closed"));
}

}  // namespace
