/*
 * Moves the machines' camera whenever the scene changes or the screen is fitted anew. MovedScene
 * is the one way in: the lobby and special scenes get the view remembered in OnCreated, and a
 * machine's scene gets the one that FindView brings, from the server first and from the setup
 * otherwise. Apply then writes it to the camera. GameState::RecentSlotSceneID must be set before a
 * machine's scene is announced, because the expected name is built from it.
 */
#include "shell/scenes/MainCameraFieldView.h"

#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "shell/scenes/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "ui/widgets/fitting/FitsScreen.h"

REGISTER_COMPONENT(MainCameraFieldView);

namespace {

const std::string SLOTGAME = "slotGame_", LOBBY_SCENE = "lobby", RESKIN = "reskin";

// Before the machine, which fits what the camera sees.
class ViewOfScreen : public FitsScreen {
  void Fit() override {
    if (MainCameraFieldView::Instance) MainCameraFieldView::Instance->LookAnew();
  }
  BOOST_DESCRIBE_CLASS(ViewOfScreen, (FitsScreen), (), (), ())
};
REGISTER_COMPONENT(ViewOfScreen);

// In the lounge some machines wear the look of the room that the player collects: "12-mermaid_room" is
// "_mermaidreskin".
std::string SuffixOf(const std::string& scene) {
  if (!PlayState::isInLounge || SmallLetters(scene).find(RESKIN) == std::string::npos) return {};
  std::string model = neighbours::loungeModelName();
  // "12-mermaid_room" becomes "mermaid_room" here, and the next line cuts it at the underscore to
  // "mermaid". A name without an underscore is kept whole. The sign is unsigned because isdigit
  // must not be given a negative value.
  std::erase_if(model, [](unsigned char sign) { return std::isdigit(sign) || sign == '-'; });
  return "_" + model.substr(0, model.find('_')) + RESKIN;
}

}  // namespace

void MainCameraFieldView::OnCreated() {
  VoraMonoton::OnCreated();
  if (!IsTheInstance()) return;
  if (!_slotCamera) _slotCamera = Get<Camera>();
  if (!_slotCamera) return;
  // Views are kept in machine units and Apply multiplies by MachineUnit, so the place is divided
  // here to come back unchanged.
  Vec2 place = _slotCamera->GetPlace().WorldPosition() / MachineUnit;
  orignalMainCameraConfig_Lobby = {{}, {place.x, place.y}, _slotCamera->FieldOfView()};
  GetObject().Add<ViewOfScreen>();
}

void MainCameraFieldView::OnEnabled() {
  // The subscription lasts until OnDestroyed, so a camera that is merely disabled still follows
  // the scenes.
  VoraSceneManager::MovedScene.AddOnly(this, &MainCameraFieldView::MovedScene);
}

void MainCameraFieldView::OnDestroyed() {
  VoraSceneManager::MovedScene.RemoveAllOf(this);
  VoraMonoton::OnDestroyed();
}

void MainCameraFieldView::Lobby() {
  MovedScene(LOBBY_SCENE);
}

void MainCameraFieldView::Slot() {
  MovedScene(SLOTGAME + GameState::RecentSlotSceneID);
}

void MainCameraFieldView::LookAnew() {
  if (!_scene.empty()) MovedScene(_scene);
}

void MainCameraFieldView::MovedScene(const std::string& scene) {
  // Kept even when the scene is turned down below, so that LookAnew can try it again. LookAnew
  // passes _scene itself, and assigning a string to itself does no harm.
  _scene = scene;
  // The scene manager decides this, not the name passed in: Lobby() has no effect of its own while
  // the manager reports a machine.
  if (VoraSceneManager::IsLobby() || VoraSceneManager::IsSpecialScene()) {
    if (orignalMainCameraConfig_Lobby) Apply(*orignalMainCameraConfig_Lobby);
    return;
  }
  std::string machine = SLOTGAME + GameState::RecentSlotSceneID, expected = machine + SuffixOf(scene);
  // A scene other than the machine asked for last leaves the camera as it is.
  if (!IsSameWord(scene, expected)) return;
  // Looked up without the suffix, so "slotGame_1137_mermaidreskin" shares the view of
  // "slotGame_1137".
  auto view = FindView(machine);
  if (!view) return log::Error("MainCameraFieldView: Couldn't find ViewConfig for slot -> " + expected);
  Apply(*view);
  log::logMsg(LogLevel::Log, fmt::format("<color=white>MainCameraFieldView: For slot -> <color=green>{}</color> {} "
                                         "({}, {}, {}) {}</color>",
                                         expected, view->ViewType, view->Position.x, view->Position.y, view->Position.z,
                                         view->FieldOfView));
}

std::optional<MainCameraViewConfig> MainCameraFieldView::FindView(const std::string& machine) const {
  auto tellMissing = [&] {
    log::logMsg(LogLevel::Log, fmt::format("{0} - No camera settings for slot type: {1} in server data",
                                           "MainCameraFieldView", machine));
  };
  MainCameraViewConfig told;
  if (neighbours::findMachineView(machine, _slotCamera, told)) return told;
  tellMissing();
  auto view = FindInSetup(machine);
  if (!view) tellMissing();
  return view;
}

std::optional<MainCameraViewConfig> MainCameraFieldView::FindInSetup(const std::string& machine) const {
  if (!slotsCameraConfigs) return {};
  const CameraSlotsSetup::SlotCameraWrapper *found = nullptr, *common = nullptr;
  for (auto& each : slotsCameraConfigs->slotSetups) {
    if (each.SlotType == "SLOTGAME") common = &each;
    if (!IsSameWord(each.SlotType, machine)) continue;
    // Two rows for one machine give no view at all, not even the common one, and MovedScene then
    // logs an error.
    if (found) return {};  // two that contradict each other
    found = &each;
  }
  // The "SLOTGAME" row serves machines that have none of their own, wherever it stands in the
  // list.
  if (!found) found = common;
  if (!found) return {};
  auto make = [](const char* type, const CameraSlotsSetup::SlotCameraData& data) {
    return MainCameraViewConfig{type, data.CameraPos, data.FieldOfVIew};
  };
  switch (Utils::GetCurrentDeviceType(_slotCamera)) {
    case CameraTypes::WIDE_PHONE:
      return make("Wide Aspect", found->WidePhoneData);
    case CameraTypes::PHONE:
      return make("Regular Aspect", found->PhoneData);
    case CameraTypes::TABLET:
      return make("Tablet Aspect", found->TabletData);
    default:
      return MainCameraViewConfig{};
  }
}

void MainCameraFieldView::Apply(const MainCameraViewConfig& view) {
  if (!_slotCamera) return;
  _slotCamera->GetPlace().SetWorldPosition(Vec2{view.Position.x, view.Position.y} * MachineUnit);
  _slotCamera->SetFieldOfView(view.FieldOfView);
  // A z of -20 gives a factor of 10 / 20 = 0.5. Zero is left out, as it would divide by zero.
  if (view.Position.z != 0) _slotCamera->zoom *= 10 / std::abs(view.Position.z);
  // Read back from the camera after all changes, not copied from the view, so these tell what the
  // camera really has.
  _ownFieldOfView = _slotCamera->FieldOfView();
  _ownOrthographicSize = _slotCamera->OrthographicSize();
}
