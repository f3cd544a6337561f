#include "core/CameraTypes.h"
#include "engine/platform/Preferences.h"
#include "records/design/AppDesign.h"
#include "services/DeviceInfo.h"
#include "services/ServerAnswers.h"
#include "services/ServicesRoomTest.h"
#include "services/SlotUtils.h"
#include "services/StoredFiles.h"
#include "services/TaskWidget.h"

using objectLogic::EmptyRequest;
using objectLogic::NetworkError;

namespace Features::Lounge {

struct Asker {
  template <class T>
  std::pair<bool, std::string> Ask(std::shared_ptr<convertableObjects> answer,
                                   std::shared_ptr<NetworkError> error = nullptr) const {
    return {Utils::CheckConvertibleObjectResponse<T>(answer, error), Utils::GetCurrentFunctionName()};
  }
  std::function<void(int)> AskInLambda(std::function<void(int)> unused) {
    [] { Utils::CheckConvertibleObjectResponse<EmptyRequest>(nullptr, nullptr); }();
    return unused;
  }
};

}  // namespace Features::Lounge

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::StartsWith;

using ToolboxTest = ServicesRoomTest;

TEST_F(ToolboxTest, AnswersAreCheckedForTheirCallers) {
  Features::Lounge::Asker asker;
  auto answer = std::make_shared<EmptyRequest>();
  EXPECT_EQ(asker.Ask<EmptyRequest>(answer), std::pair(true, std::string("Ask")));
  EXPECT_FALSE(asker.Ask<NetworkError>(answer).first);
  EXPECT_TRUE(written.empty());

  answer->error = "closed";
  EXPECT_FALSE(asker.Ask<EmptyRequest>(answer).first);
  EXPECT_FALSE(asker.Ask<EmptyRequest>(answer, std::make_shared<NetworkError>("lost")).first);
  asker.AskInLambda(nullptr);
  EXPECT_THAT(written, ElementsAre("Features.Lounge.Asker: Ask  - response object return with error. closed",
                                   StartsWith("Features.Lounge.Asker: Ask - Error getting response object. "),
                                   "Features.Lounge.Asker: AskInLambda - response object is null"));
}

TEST_F(ToolboxTest, WidgetsOpenAtEachStep) {
  struct Case {
    int step;
    std::int64_t num, numLeft;
    bool useShowProgressLogic;
    double last;
    bool staysClosed;
  };
  auto settings = Shared<objectLogic::ManagerSettingsUnity>::New();
  GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
  GameState::AppDesign->managerSettingsUnity = settings;
  EXPECT_TRUE(Utils::NeedToOpenWidget(100, 70, true, 0).staysClosed);
  settings->sideButtonWidgetSettings = Shared<objectLogic::SideButtonWidgetSettings>::New();
  for (auto each : {Case{25, 100, 70, true, 20, false},
                    {25, 100, 70, true, 26, true},
                    {25, 100, 80, true, 0, true},
                    {25, 100, 70, false, 20, true},
                    {-1, 100, 70, true, 20, true},
                    {25, 0, 0, true, 0, true}}) {
    settings->sideButtonWidgetSettings->widgetOpenPercentageInterval = each.step;
    auto [staysClosed, percent] = Utils::NeedToOpenWidget(each, each.last);
    EXPECT_EQ(staysClosed, each.staysClosed) << each.step << " " << each.last;
    EXPECT_DOUBLE_EQ(percent, each.num ? 100 - double(each.numLeft) : 0);
  }
  GameState::AppDesign = nullptr;
}

TEST_F(ToolboxTest, PackagesAreDeletedWhole) {
  Files::WriteSafely(Files::DataFolder() + "AssetsData.json", "{}");
  Files::WriteSafely(Files::DataFolder() + "Assets/STAMPS", "bytes");
  Utils::DeleteCachedAssetsFolder();
  Utils::DeleteCachedAssetsFolder();
  EXPECT_FALSE(Files::Exists(Files::DataFolder() + "Assets"));
  EXPECT_THAT(TakeWritten(),
              ElementsAre("Deleted successfully assets json file", "Deleted successfully assets folder"));
  Files::WriteSafely(Files::DataFolder() + "Assets/STAMPS/picture", "bytes");
  Utils::DeleteCachedAssetsFolder();
  EXPECT_THAT(written, ElementsAre(StartsWith("Failed deleting assets folder or file ")));
}

TEST_F(ToolboxTest, ScreensHaveClasses) {
  auto camera = Object::Make("camera")->Add<Camera>();
  for (auto [width, type] : {std::pair(1900.f, CameraTypes::WIDE_PHONE),
                             {1899.9f, CameraTypes::PHONE},
                             {1700.f, CameraTypes::PHONE},
                             {1330.f, CameraTypes::TABLET}}) {
    Screen::SetSize({width, 1000});
    EXPECT_EQ(Utils::GetCurrentDeviceType(camera), type) << width;
  }
  EXPECT_EQ(Utils::GetCurrentDeviceType(nullptr), CameraTypes::NONE);
}

TEST_F(ToolboxTest, TheDeviceIsDescribed) {
  EXPECT_EQ(Utils::MBtoGB(3000), "3GB");
  EXPECT_EQ(Utils::MBtoGB(1025), "2GB");
  EXPECT_THAT(
      Utils::GetHardwareInfo(),
      MatchesRegex("Graphics Device Name: .*<br/>Graphics Memory Size: [0-9]+GB<br/>.*<br/>Maximum Texture Size: "
                   "[0-9]+<br/>.*<br/>Screen Size: 1280x720"));
  EXPECT_FALSE(Utils::CheckBlacklist());
}

TEST_F(ToolboxTest, SymbolsComeInTwoShapes) {
  std::vector<std::vector<int>> rows{{1, 2, 3, 4, 5}, {6, 7, 8, 9, 10}, {11, 12, 13, 14, 15}};
  auto grid = SlotUtils::ConvertFinalSymbolsListToArray(rows);
  EXPECT_EQ(grid(1, 4), 10);
  EXPECT_EQ(SlotUtils::ConvertFinalSymbolsArrayToList(grid), rows);

  auto filledUp = SlotUtils::ConvertFinalSymbolsArrayToList(SlotUtils::ConvertFinalSymbolsListToArray({{7, 7}}));
  EXPECT_THAT(filledUp, ElementsAre(ElementsAre(7, 7, 0, 0, 0)));
  EXPECT_THROW(SlotUtils::ConvertFinalSymbolsListToArray({{1, 2, 3, 4, 5, 6}, {}}), std::out_of_range);
  EXPECT_TRUE(written.empty());
  EXPECT_TRUE(SlotUtils::ConvertFinalSymbolsArrayToList(SlotUtils::ConvertFinalSymbolsListToArray({})).empty());
  EXPECT_THAT(written, ElementsAre("SlotUtils Error: Trying to convert an EMPTY 2D array!"));
}

}  // namespace
