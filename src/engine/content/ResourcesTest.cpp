/*
 * Checks how content is found, shared and let go, against real files: before each test SetUp
 * writes a small content folder, and TearDown deletes it. The tests load pictures, templates,
 * clips, packages and scenes from it and compare names, values and the counts of warnings, errors
 * and faults. Lifetimes are seen through weak pointers, the number of live textures and references
 * that turn empty. Witness is the component through which objects in these templates and scenes
 * refer to each other.
 */
#include "engine/content/Resources.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/content/Describe.h"
#include "engine/content/Packages.h"
#include "engine/content/Template.h"
#include "engine/content/TemplateShelf.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

// A content folder of its own.
class ResourcesTest : public testing::Test {
 protected:
  void SetUp() override {
    Console::SetPrinting(false);
    // The process id keeps test programs that run at the same time out of each other's folders.
    _folder = fmt::format("{}resources_{}/", testing::TempDir(), getpid());
    Write("pictures/General/Coin.svg", Picture);
    Write("pictures/General/Privacy.Popup.svg", Picture);
    Write("pictures/slices.xml", R"(<slices><picture name="general/coin" left="4" top="3"/></slices>)");
    Write("pictures/Frame.svg", R"(<svg width="20" height="10" data-borders="1 2 3 4"/>)");
    // Each Loop holds two more, so the objects would double with every level. Leaving out one
    // faulty object at a time would not end that, which is why the reader gives up such a template
    // as a whole.
    Write("templates/bad.xml",
          R"(<templates><object name="Loop"><object extends="Loop"/><object extends="Loop"/></object></templates>)");
    Write("config/Start.xml", "<start/>");
    Write("templates/machine.xml", R"(<templates><object name="Machine" component="Witness" other="Symbol"/>
        <object name="Symbol" component="Image Witness" sprite="Frame" other="inner"><object name="inner"/></object></templates>)");
    Write("clips/albums.xml", R"(<animator><clip name="Album_Open" like="Open"/></animator>)");
    Write("clips/common.xml",
          R"(<animator><clip name="*Outro" seconds="1"/><clip name="Open" seconds="2"/></animator>)");
    Write("secret.txt", "outside");
    Write("elements.xml", "<elements/>");
    Write("templates/popups/Rate.xml", R"(<object name="Prefab/popups/Rate"><object name="inner"/></object>)");
    Write("templates/small.xml", R"(<templates><object name="One" x="1"/><object name="Two" x="2"/></templates>)");
    Write("scenes/hall.xml", R"(<scene><object name="a" component="Witness" other="b"/><object name="b"/></scene>)");
    // Makes <scene> a known kind of element, as "object" is without being declared; Complete
    // refuses an element of a kind it does not know.
    Write("elements.xml", "<elements><scene/></elements>");
    Write("packages/ALBUM/pictures/deep/Card.svg", Picture);
    Write("packages/ALBUM/templates/Album.xml", R"(<object name="popups/AlbumPopup" component="Witness"/>)");
    Write("packages/ALBUM/scenes/attic.xml", R"(<scene/>)");
    // Comes last, so that the folder is complete when it is opened.
    Resources::SetContentFolder(_folder);
  }
  void TearDown() override {
    World::Clear();
    std::filesystem::remove_all(_folder);
  }
  void Write(const std::string& path, std::string_view text) { Files::WriteSafely(_folder + path, text); }

  static constexpr const char* Picture =
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"><rect width="20" height="10"/></svg>)";
  std::string _folder;
};

// Remembers whether the object it refers to was there and active when its own hook ran. Templates
// can fill "other" because it is described; sawOther is left out of the description.
struct Witness : Component {
  Ref<Object> other;
  bool sawOther = false;
  void OnCreated() override { sawOther = other && other->IsActiveInScene(); }
  BOOST_DESCRIBE_CLASS(Witness, (Component), (other), (), ())
};
// Lets component="Witness" be found by name; ComponentsOf fails on a name without a registered
// type.
REGISTER_COMPONENT(Witness);

TEST_F(ResourcesTest, PathsIgnoreCaseKeepDotsAndStayInside) {
  auto coin = Resources::Load<Sprite>("general/COIN");
  ASSERT_TRUE(coin);
  // The name is spelled as the file is, not as the path that was asked for.
  EXPECT_EQ(coin->name, "Coin");
  EXPECT_EQ(coin->PixelSize(), (Vec2{20, 10}));
  EXPECT_EQ(coin->borders.left, 4);
  EXPECT_EQ(Resources::Load<Sprite>("Frame")->borders.bottom, 4);
  EXPECT_EQ(coin, Resources::Load<Sprite>("General/Coin"));
  EXPECT_TRUE(Resources::Load<Sprite>("General/Privacy.Popup"));
  EXPECT_FALSE(Resources::Load<Sprite>("General/Privacy"));
  EXPECT_EQ(Resources::LoadText("config/start.xml"), "<start/>");
  EXPECT_EQ(Resources::List("General"), (std::vector<std::string>{"General/Coin", "General/Privacy.Popup"}));
  for (const char* path : {"../secret.txt", "config/../../secret.txt", "/etc/passwd", "", "config"})
    EXPECT_FALSE(Resources::LoadText(path)) << path;

  // Loading again gave the same sprite while one was held, yet nothing else may keep it alive once
  // the last holder lets go.
  std::weak_ptr<Sprite> held = coin;
  coin.reset();
  EXPECT_TRUE(held.expired());
  int warnings = Console::Count(LogLevel::Warning);
  Resources::Load<Sprite>("General/None");
  Resources::Load<Sprite>("General/None");
  EXPECT_EQ(Console::Count(LogLevel::Warning), warnings + 1);
}

TEST_F(ResourcesTest, TemplatesAreFoundByTheirNames) {
  // The name attribute counts here, in any letter case. The copy is called after the last part of
  // it: "Prefab/popups/Rate" gives "Rate(Clone)".
  auto rate = Resources::LoadTemplate("prefab/popups/rate");
  ASSERT_TRUE(rate);
  EXPECT_EQ(Object::Copy(rate)->name, "Rate(Clone)");
  EXPECT_EQ(Resources::LoadTemplate("two")->place.LocalPosition().x, 2);
  // One file may hold several templates, and the name of the file is not the name of any of them.
  EXPECT_FALSE(Resources::LoadTemplate("small"));
}

TEST_F(ResourcesTest, ATemplateGoesWithItsPicturesWhenNobodyUsesIt) {
  // The number of textures is taken here, before the template is read, so a higher one later means
  // that its picture is still loaded. Destroyed objects are removed first, or a copy that is
  // already gone could still count as a user.
  auto keepsPicture = [textures = Texture::CountAlive()] {
    World::RemoveDestroyed();
    Resources::ReleaseUnused();
    return Texture::CountAlive() > textures;
  };
  auto original = Resources::LoadTemplate("Machine");
  EXPECT_TRUE(keepsPicture());
  // Empties the variable in the same step, so that from here on the copy has to account for the
  // template and its picture.
  auto copy = Object::Copy(std::exchange(original, {}));
  EXPECT_TRUE(keepsPicture());
  EXPECT_TRUE(copy->Get<Witness>()->other);
  copy->DestroyNow();
  EXPECT_FALSE(keepsPicture());
  // What was released can be read again from its files.
  EXPECT_TRUE(Resources::LoadTemplate("Symbol")->Get<Image>()->sprite);
}

TEST_F(ResourcesTest, HostileTemplatesGetAReadableError) {
  std::string deep;
  for (int i = 0; i < 20'000; ++i) deep += "<object>";
  for (int i = 0; i < 20'000; ++i) deep += "</object>";
  for (auto [xml, error] : {
           std::pair<std::string, std::string>{deep, "elements lie more than 100 deep"},
           {"<object extends='Loop'/>", "this template has no end"},
           {"<object component='Animator'><set><clip><scale ease='65536'/></clip></set></object>",
            "no value named 65536"},
           {"<object component='TweenAnimation'><motion kind='2147483647'/></object>", "\"2147483647\" is none of"},
       }) {
    // The result does not matter here. A text that can't be read or has no end gives no template,
    // while a bad value only leaves its field unset; both are told as faults.
    Template::FromText(xml, "hostile.xml");
    EXPECT_THAT(TemplateShelf::Faults(), testing::Contains(testing::HasSubstr(error)));
  }
  int errors = Console::Count(LogLevel::Error);
  Object::Copy(Template::FromText("<object component='TweenAnimation' loops='-2147483648'/>", "hostile.xml"));
  World::StartNew();
  EXPECT_EQ(Console::Count(LogLevel::Error), errors + 1);
}

TEST_F(ResourcesTest, EveryFileOfClipsIsShared) {
  // No clip has this very name: the pattern "*Outro" in common.xml answers for it with 1 second.
  // Album_Open takes its 2 seconds from Open, which stands in another file.
  EXPECT_EQ(Animator::FindShared("Album_Outro")->seconds, 1);
  EXPECT_EQ(Animator::FindShared("Album_Open")->seconds, 2);
}

TEST_F(ResourcesTest, APackageMayGoWhileItsThingsAreShown) {
  EXPECT_FALSE(Packages::Open(_folder + "packages/NONE"));
  auto album = Packages::Open(_folder + "packages/ALBUM");
  ASSERT_TRUE(album);
  EXPECT_EQ(album->Name(), "ALBUM");
  EXPECT_EQ(album->SceneNames(), (std::vector<std::string>{"attic"}));
  EXPECT_EQ(album->LoadAllSprites().size(), 1u);
  // A package finds its things by the last part of their path: "card" is deep/Card, and
  // "AlbumPopup" below is popups/AlbumPopup.
  auto card = album->Load<Sprite>("card");
  ASSERT_TRUE(card);
  auto original = album->LoadTemplate("AlbumPopup");
  auto popup = Object::Copy(original);

  album->Unload();
  EXPECT_FALSE(album->Load<Sprite>("card"));
  EXPECT_FALSE(Resources::Load<Sprite>("deep/Card"));
  EXPECT_TRUE(Packages::AllOpen().empty());
  EXPECT_EQ(card->PixelSize(), (Vec2{20, 10}));
  // The package is closed, but its popup still lives. Once that is destroyed and removed, the
  // template goes without a call of ReleaseUnused.
  EXPECT_TRUE(original) << "what is shown keeps the template to which its references may lead";
  popup->DestroyNow();
  World::RemoveDestroyed();
  EXPECT_FALSE(original);
}

TEST_F(ResourcesTest, AScenesObjectsAllExistBeforeTheirHooksRun) {
  std::string told;
  Scenes::Load("hall", [&](bool done) { told += done ? "loaded " : "failed "; });
  Scenes::Load("cellar", [&](bool done) { told += done ? "loaded " : "failed "; });
  // Loading waits for a later frame: a step in the same frame tells nothing, and the first one
  // after BeginFrame answers both requests in their order.
  Scenes::Step();
  EXPECT_EQ(told, "");
  Clock::BeginFrame();
  Scenes::Step();
  EXPECT_EQ(told, "loaded failed ");
  EXPECT_EQ(Scenes::Loaded(), (std::vector<std::string>{"hall"}));
  // "a" stands before "b" in the file, so sawOther can be true only if both were made before the
  // first hook ran.
  auto witness = World::Find("a")->Get<Witness>();
  EXPECT_TRUE(witness->sawOther);
  EXPECT_EQ(witness->other, World::Find("b"));
  EXPECT_TRUE(Scenes::UnloadNow("hall"));
  EXPECT_FALSE(witness);
  EXPECT_FALSE(Scenes::UnloadNow("hall"));
}

}  // namespace
}  // namespace engine
