/*
 * Downloads from a desk::Server that answers inside the process, and moves the game's clock on
 * with Run until the answers have come. The name in the address picks the reply: a picture, a 304
 * with or without one, or bytes that are none. The tests then compare what the callbacks were told
 * with what the image shows, since the two may differ.
 */
#include "services/Pictures.h"

#include "desk/server/Server.h"
#include "engine/content/Resources.h"
#include "engine/platform/Preferences.h"
#include "services/Neighbours.h"
#include "services/ServicesRoomTest.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

constexpr const char* Host = "https://pictures.test/";

class PicturesTest : public ServicesRoomTest {
 protected:
  PicturesTest() {
    // No real network is involved, so the addresses under Host need not exist.
    server.AnswerInProcess();
    std::string coin = Files::Read(Resources::ContentFolder() + "pictures/General/coin.svg");
    // The same picture with another status, so that only the status can explain a different
    // result.
    auto notModified = desk::Reply::Status(304, coin);
    server.On("coin.svg", [coin](auto&, auto&) { return coin; });
    server.On("unchanged.svg", [notModified](auto&, auto&) { return notModified; });
    server.On("empty.svg", [](auto&, auto&) { return desk::Reply::Status(304); });
    // The request succeeds, but the text cannot be read as a picture.
    server.On("broken.svg", [](auto&, auto&) { return "no picture"; });
    server.On("77/picture", [coin](auto&, auto&) { return coin; });
  }
  // Avatars and icons are told apart by the name of their sprite.
  std::string Shown() { return image->sprite ? image->sprite->name : "nothing"; }

  desk::Server server;
  Ref<Image> image = Object::Make("face")->Add<Image>();
};

TEST_F(PicturesTest, DownloadsAPicture) {
  for (auto [name, isThere] : {std::pair("coin.svg", true),
                               {"unchanged.svg", true},
                               {"broken.svg", false},
                               {"missing.svg", false},
                               {"<>", false}}) {
    int calls = 0;
    SpritePtr picture;
    // "<>" goes without the host, which makes it no web address. Its callback runs before the call
    // returns, the others during Run.
    Utils::DownloadImageFromUrl(std::string(name == std::string("<>") ? "" : Host) + name,
                                [&](auto& texture, auto& sprite) {
                                  EXPECT_EQ(bool(texture), bool(sprite));
                                  picture = sprite;
                                  ++calls;
                                });
    game.Run(1);
    // Once in every case: a caller that waits for the answer must neither hang nor be told twice.
    EXPECT_EQ(calls, 1) << name;
    EXPECT_EQ(bool(picture), isThere) << name;
  }
  EXPECT_THAT(
      written,
      Contains(HasSubstr("Utils - Download image url - https://pictures.test/missing.svg with StatusCode - 404")));
}

TEST_F(PicturesTest, ShowsADownloadedPicture) {
  struct Case {
    const char* name;
    bool takesUnchanged, isSuccess, isShown;
  };
  // The same 304 fails or succeeds depending on whether the caller accepts it. With "empty.svg"
  // the call succeeds although nothing is shown, because the image just keeps what it had.
  for (auto each : {Case{"coin.svg", false, true, true},
                    {"unchanged.svg", false, false, false},
                    {"unchanged.svg", true, true, true},
                    {"empty.svg", true, true, false},
                    {"broken.svg", false, false, false}}) {
    SCOPED_TRACE(each.name);
    // Otherwise the picture of the previous case would pass for this one's.
    image->SetSprite(nullptr);
    // Stays without a value if the callback does not run, which is then not mistaken for false.
    std::optional<bool> isSuccess;
    Utils::DownloadImageFromUrl(std::string(Host) + each.name, image, [&](bool success) { isSuccess = success; }, true,
                                each.takesUnchanged, {0.5f, 1});
    game.Run(1);
    EXPECT_EQ(isSuccess, each.isSuccess);
    ASSERT_EQ(bool(image->sprite), each.isShown);
    if (!each.isShown) continue;
    EXPECT_EQ(image->sprite->pivot, Vec2(0.5f, 1));
    // The image has taken the picture's size, as setNativeSize is true here.
    EXPECT_EQ(image->GetPlace().Size(), image->sprite->PixelSize());
  }

  std::vector<bool> answers;
  auto hear = [&](bool success) { answers.push_back(success); };
  Utils::DownloadImageFromUrl("", image, hear);
  EXPECT_THROW(Utils::DownloadImageFromUrl("coin", image, hear), std::invalid_argument);
  Utils::DownloadImageFromUrl(std::string(Host) + "coin.svg", image, hear);
  image->GetObject().Destroy();
  game.Run(1);
  // One false each for the empty address, the malformed one, which also throws, and the picture
  // whose image was destroyed before it came.
  EXPECT_EQ(answers, std::vector<bool>(3, false));
}

TEST_F(PicturesTest, AnOlderPictureThatComesLaterTakesNoPlace) {
  // Asked for first, but held back until after the other one has arrived.
  server.Misbehave("unchanged.svg", desk::Fault::Delay(5));
  Utils::DownloadImageFromUrl(std::string(Host) + "unchanged.svg", image, {}, true, true);
  Utils::DownloadImageFromUrl(std::string(Host) + "coin.svg", image, {});
  game.Run(2);
  auto newer = image->sprite;
  EXPECT_TRUE(newer);
  // With the 2 before, the clock is now at 7 and past the delay of 5, so the older answer has come
  // and must have been dropped.
  game.Run(5);
  EXPECT_EQ(image->sprite, newer);
}

TEST_F(PicturesTest, LoadsFacesFromWhereverTheyAre) {
  struct Case {
    std::string path, before, after;
    int callsAtOnce, callsInTheEnd;
  };
  // The web address is called back twice, after one frame and when the download has ended; its
  // empty "after" leaves the picture unchecked. "avatars/../x" has a name too short for an ending
  // and gets the default icon.
  for (const auto& each : {Case{"https://a.test/avatars/3.png", "nothing", "", 0, 2},
                           {"avatars/3.png", "nothing", "3", 0, 1},
                           {"avatars/none.png", "3", "profileIcon", 0, 1},
                           {"avatars/../x", "3", "profileIcon", 0, 1},
                           {"guest_pic.jpg", "nothing", "profileIcon", 0, 1},
                           {"guest_pic.jpg", "3", "3", 0, 1},
                           {"somebody", "nothing", "nothing", 1, 1},
                           {"", "nothing", "nothing", 0, 0}}) {
    SCOPED_TRACE(each.path);
    // No avatar is called "nothing", so the search finds none and the image starts empty.
    image->SetSprite(Resources::Find<Sprite>("Avatars/" + each.before));
    int calls = 0;
    Start(image.Get(), Utils::LoadImage(each.path, image, [&] { ++calls; }));
    // Counted before a frame has passed: just the unknown path "somebody" calls back at once.
    EXPECT_EQ(calls, each.callsAtOnce);
    game.Run(1);
    EXPECT_EQ(calls, each.callsInTheEnd);
    if (!each.after.empty()) {
      EXPECT_EQ(Shown(), each.after);
    }
  }
}

TEST_F(PicturesTest, AsksTheSocialNetworkForAFace) {
  neighbours::socialNetworkAddress.Plug([] { return Host; });
  // Height 80 and width 60, in that order; the query below must name them the other way round.
  Utils::getFbProfilePicture("77", image, 80, 60);
  // Given up before any request, because of the signs in the id.
  Utils::getFbProfilePicture("../78?", image, 80, 60);
  game.Run(1);
  EXPECT_TRUE(image->sprite);
  ASSERT_EQ(server.Asked("77/picture").size(), 1u);
  EXPECT_EQ(server.Asked("77/picture")[0].query, "type=large&width=60&height=80");
}

TEST_F(PicturesTest, MaterialsAreMadeToFitTheDevice) {
  // The image has not been given a material by the test yet; the call must log nothing.
  Utils::FixMaterialUVMode(image->GetObject());
  image->material = std::make_shared<Material>();
  Utils::FixMaterialUVMode(image->GetObject());
  EXPECT_TRUE(image->material->Has("_UVMode"));
  EXPECT_TRUE(written.empty());
  // Has neither an Image nor a SpriteRenderer, which is logged and not thrown.
  Utils::FixMaterialUVMode(Object::Make("empty"));
  EXPECT_THAT(written, Contains(HasSubstr("Object name 'empty' is missing")));
}

}  // namespace
