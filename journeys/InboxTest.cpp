#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "journeys/Journey.h"
#include "records/GameState.h"
#include "records/User.h"

namespace {

using testing::HasSubstr;

class Inbox : public Journey {
 protected:
  void Open(const std::string& tab) {
    Start(Veteran({"inbox"}));
    Tap("InboxButton/btn");  // fetches its package
    Run(2);
    Tap("InboxButton/btn");
    WaitForPopup("NEW_INBOX");
    Tap(tab);
    Run(0.6);
    Look(tab);
  }
  void Close() {
    Tap("panel/close");
    WaitForNoPopup();
  }
};

// The player picks the picture that they are given.
struct Gallery : ShareService {
  std::string picture;
  void PickPicture(Action<const std::string&> path) override { path(picture); }
  void Share(const std::string&, const std::string&, const std::string&, Action<bool>) override {}
  void AskForReview(Action<bool>) override {}
  void ShowReview(Action<bool>) override {}
};

TEST_F(Inbox, APrizeIsPaidOnceAndAnAnnouncementIsDeleted) {
  Open("updatesTab");
  auto before = desk::Coins(Player());
  EXPECT_EQ(GameState::user->GetRelevantMessageCounter(), 1);
  Tap("_readButton");
  WaitFor("_deleteMessageButton");
  Look("announcement");
  EXPECT_GT(desk::Coins(Player()), before);
  Tap("_deleteMessageButton");
  WaitFor("_noMessagesPanel");
  EXPECT_EQ(Player()["messages"].Size(), 0u);
  Tap("inviteTab");
  Run(0.5);
  Look("invite");
  Close();
}

TEST_F(Inbox, AGiftWaitsForTheAnswerToTheOneBefore) {
  Open("giftsTab");
  server.Misbehave("coupon/collect_gift", desk::Fault::Delay(1).Times(1));
  Tap("friends/_collectButton");
  Tap("_collectAllButton");
  Tap("_sendAllButton");
  WaitUntil("all are sent", [&] { return Player()["giftsSent"].Size() == 4; });
  EXPECT_EQ(game.Read("collected/label"), "5 / 50");
  Tap("_editButton");
  Tap("_modeEdit");
  Tap("yes");
  WaitUntil("the friend is gone", [&] { return Player()["formerFriends"].Size() == 1; });
  Close();
}

TEST_F(Inbox, ATicketGoesOutWithItsPictureAndIsAnswered) {
  auto gallery = std::make_shared<Gallery>();
  gallery->picture = Files::DataFolder() + "shot.png";
  Files::WriteSafely(gallery->picture, "pixels");
  ShareService::Replace(gallery);
  Open("supportTab");
  Tap("newTicket");
  Tap("send");
  EXPECT_THAT(game.Read("_titleInput/text"), HasSubstr("Add title"));
  Tap("_titleInput");
  game.Type("My coins");
  Tap("_bodyInput");
  game.Type("Where are <b>they?");
  Tap("attach");
  Look("compose");
  Tap("send");
  WaitFor("comments/_collectButton");
  Run(0.5);
  Look("thread");
  EXPECT_THAT(server.Asked("social/send_ticket_to_support").at(0).body,
              HasSubstr("filename=\"shot.png\"\r\nContent-Type: image/png\r\n\r\npixels"));
  EXPECT_EQ(game.Read("OwnComment(Clone)/_bodyText"), "Where are <b>they?");
  Tap("comments/_collectButton");
  WaitUntil("it is collected", [&] { return game.Read("comments/_collectButton") == "Collected"; });
  Tap("_replyButton");
  Tap("_bodyInput");
  game.Type("Thanks");
  Tap("send");
  WaitUntil("the reply is there", [&] { return Player()["tickets"][0]["comments"].Size() == 4; });
  Close();
}

}  // namespace
