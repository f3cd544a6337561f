/*
 * Fetches the per-player parts of the design and puts them into the current one. A request covers
 * either the carousel alone or everything, and _running holds the kind that counts at the moment.
 * Callbacks for the carousel wait in one shared list, which the next answer stored in a design
 * empties, whichever request brought it.
 */
#include "records/design/ManagerFetch.h"

#include "core/log.h"
#include "engine/motion/Job.h"
#include "records/GameState.h"
#include "records/Neighbours.h"

namespace objectLogic {

REGISTER_RECORD(RequestManagersFromServer);
REGISTER_RECORD(RequestManagersResponse);

}  // namespace objectLogic

namespace {

template <class Section>
void ReplaceIfSent(Shared<Section>& section, const Shared<Section>& sent, const char* name) {
  // JSON that is still unread counts as sent; otherwise the old section stays.
  if (sent || sent.UnreadJson())
    section = sent;
  else
    log::Error("GameManager: Error getting {0} from Server!", name);
}

}  // namespace

void ManagerFetch::GetManagers() {
  // The start-up waits for these, so a request for the carousel alone must not keep them back.
  if (_running != Wanted::Everything) Ask(Wanted::Everything);
}

void ManagerFetch::GetCarouselManager(const Action<>& callback) {
  // Removing first keeps a callback that asks twice from being called twice.
  _onCarousel.Remove(callback);
  _onCarousel.Add(callback);
  if (_running == Wanted::Nothing) Ask(Wanted::Carousel);
}

// Once more when the answer is lost: the start waits for it.
void ManagerFetch::Ask(Wanted wanted) {
  constexpr double Patience = 5;
  static const std::vector<std::string> carousel{"managerCarousel"},
      everything{"managerSideButtons", "managerSettingsUnity",  "managerMilestoneSales",
                 "managerCarousel",    "managerUnityTaskIcons", "managerIAP"};
  _running = wanted;
  // Shared by both tries: the first answer or failure closes it, so a late second one is ignored
  // and no retry follows.
  auto isOpen = std::make_shared<bool>(true);
  auto ask = [=] {
    neighbours::askForManagers(
        wanted == Wanted::Everything ? everything : carousel,
        [=](const neighbours::ManagersAnswer& answer) {
          if (std::exchange(*isOpen, false)) onManagerRequestResponse(wanted, *answer);
        },
        [=] {
          // If a carousel request fails after one for everything has started, the callbacks stay,
          // since that one brings a carousel too.
          if (!std::exchange(*isOpen, false) || _running != wanted) return;
          _running = Wanted::Nothing;
          _onCarousel.RemoveAll();
        });
  };
  ask();
  After(Patience, nullptr, [=] {
    if (*isOpen) ask();
  });
}

void ManagerFetch::onManagerRequestResponse(Wanted wanted, const objectLogic::RequestManagersResponse& answer) {
  // A late carousel answer must not end a running request for everything.
  if (_running == wanted) _running = Wanted::Nothing;
  auto design = GameState::AppDesign;
  if (!design) return;
  design->managerCarousel = answer.managerCarousel;
  // The list is emptied before the calls, so a callback that registers again waits for the next
  // answer.
  std::exchange(_onCarousel, {}).Raise();
  if (wanted != Wanted::Everything) return;

  // Taken over even when empty, unlike the sections below, which keep their old content.
  design->managerMilestoneSales = answer.managerMilestoneSales;
  ReplaceIfSent(design->managerIAP, answer.managerIAP, "managerIAP");
  ReplaceIfSent(design->managerSideButtons, answer.managerSideButtons, "managerSideButtons");
  ReplaceIfSent(design->managerUnityTaskIcons, answer.managerUnityTaskIcons, "managerUnityTaskIcons");
  _gotManagers = true;
}
