/*
 * Gives the album's screens shared helpers for bundles, end times, pop-up requests, sounds, labels
 * and analytics. Most hold no state of their own: they read the current album from
 * StampsAlbumController or the player from GameState at each call. The display helpers write
 * straight into the objects they are given, in list order, so the order of a list decides what
 * each entry shows.
 */
#include "features/albums/AlbumHelp.h"

#include "core/TimeLeft.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/motion/Job.h"
#include "features/albums/StampsAlbumController.h"
#include "kit/OpenPopupCommand.h"
#include "player/analytics/ClientEventsHandler.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/PlayerSwitches.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/ReferencerProvider.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

namespace AlbumHelp {

bool IsClawSwitchedOn() {
  return GameState::user && GameState::user->enableBySwitch && GameState::user->enableBySwitch->albumClawMachine;
}

// A bundle goes only if it is loaded and the pop-up count for its type is zero. While the album
// pop-up is opening, the whole call is dropped, whatever packages were passed.
void UnloadUnlessWanted(std::initializer_list<AssetBundleControllerType> packages) {
  if (!World::IsRunning() || !PopupManager::Instance) return;
  if (PopupOpener::IsOpening(StampsAlbumController::ALBUM_POPUP)) return;  // it has loaded them, and waits for its data
  auto manager = ReferencerProvider::ManagerAssetsBundle();
  for (auto package : packages)
    if (PopupManager::CheckForPopupCountByAssetBundleType(package) == 0 && manager->IsAssetBundleLoaded(package))
      manager->UnloadBundle(package);
}

void Refresh() {
  VoraEventSystem::Instance().AlbumRefresh.Invoke();
}

std::vector<UtcTime> NextEnds() {
  auto& album = StampsAlbumController::instance->GetAlbum();
  if (!album) return {};
  std::vector<DateTime> dates{album->endData};
  for (auto& glossy : album->stickyCollections) dates.push_back(glossy->sticky.endDate);
  std::vector<UtcTime> ends;
  // Unset and past dates are dropped, and a date without a time zone is read as UTC. The rest keep
  // their order, the album's own end first, so the result is not sorted by time.
  for (auto& date : dates)
    if (date && MillisecondsUntil(date) > 0) ends.push_back(date.Utc(DateTime::Unmarked::IsUtc));
  return ends;
}

PopupPtr Request(std::string name, AnyData data) {
  return Popup::New()
      ->WithName(std::move(name))
      ->WithData(std::move(data))
      ->WithParent(MainCanvas::instance->GetObject())
      ->WithNotification(PopupShowNotification::All);
}

std::string PrizeText(std::int64_t totalWin, const std::string& totalWinStr) {
  // -1 marks a prize that has only its ready-made text; 0 is still formatted as a number.
  return totalWin == -1 ? totalWinStr : ToText(totalWin, "N0");
}

void PlayAfter(double seconds, Owner owner, const SoundClipPtr& clip, float volume) {
  // A delay worked out as -0.5 becomes 0. The job copies the clip pointer and volume, so neither
  // has to outlive this call.
  After(std::max(seconds, 0.0), owner, [=] { PlayEffect(clip, volume); });
}

void ShowFirst(const std::vector<Ref<Object>>& objects, int count) {
  // With five objects and a count of 2, indexes 0 and 1 are shown; a count of 0 hides them all,
  // and one above five shows them all.
  for (int i = 0; i < std::ssize(objects); ++i) objects[i]->SetActive(i < count);
}

void ShowOnly(const std::vector<Ref<Object>>& objects, int index) {
  // An index outside the list, such as -1, hides everything.
  for (int i = 0; i < std::ssize(objects); ++i) objects[i]->SetActive(i == index);
}

void ShowBadge(const Ref<Object>& badge, bool isShown, const std::string& text) {
  badge->SetActive(isShown);
  // The text is written even when the badge has just been hidden.
  if (auto label = badge->GetInChildren<Text>(true)) return label->Set(text);
  log::Error("{0}: Missing text component under '{1}' object!", badge->Parent()->name, badge->name);
}

void WriteByStampType(const std::vector<Ref<Text>>& labels, const std::map<std::string, int>& table) {
  // The label's position gives its type: the first is looked up as "10", the third as "12". If the
  // table holds 3 for "12", the third label reads "x3"; a stored 0 reads "x0", not a dash.
  for (int type = 10; auto& label : labels) {
    auto found = table.find(std::to_string(type++));
    label->Set(found == table.end() ? "-" : Format("x{0}", found->second));
  }
}

void Report(const char* screen, GameEvent::Words element, EventNameTypes name, GameEvent::Number win) {
  // The album data is read as the event is sent, so it describes the album at that moment.
  ClientEventsHandler::SendEvent(
      {"album", screen, std::move(element), name, {}, win, StampsAlbumController::GetAlbumClientEventData()});
}

}  // namespace AlbumHelp
