#include "journeys/UnseenWaits.h"

#include "core/VoraEventSystem.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "journeys/Proofreader.h"
#include "network/NobodyWaits.h"
#include "records/Money.h"
#include "records/ShownScene.h"
#include "slots/engine/Slot.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using namespace engine;

namespace {

constexpr double SecondsToAsk = 0.8;   // many a button does so after its animation
constexpr double SecondsToSign = 1.5;  // a shorter wait needs none

bool ShowsWait() {
  if (Slot::instance && Slot::instance->GetSlotState() == SlotState::spinning) return true;
  auto isSpinner = [](auto& image) { return image->sprite && image->sprite->name == "spinner" && Shows(*image); };
  auto isWord = [](auto& text) { return text->Value() == "Loading..." && Shows(*text); };
  return std::ranges::any_of(World::FindAll<Image>(), isSpinner) || std::ranges::any_of(World::FindAll<Text>(), isWord);
}

}  // namespace

void WatchForUnseenWaits() {
  static int changes, newsOfTeam;
  static double lastTouch = -1, lastTap = -1;
  static std::string tapped;
  static Ref<Object> button;
  static std::optional<Visit> here;
  Input::OnAnyTouchDown.Add([](const Touch& touch) {
    auto hit = Input::ObjectAt(touch.screen);
    // Otherwise it can't be told which tap has asked, and another finger may close the screen as it lifts.
    bool isAlone = Input::Fingers().size() == 1 && Clock::Steady() > lastTouch + SecondsToAsk;
    bool isOnButton = isAlone && hit && hit->GetInParents<Button>();
    lastTouch = Clock::Steady();
    lastTap = isOnButton ? lastTouch : -1;
    tapped = isOnButton ? Aim::PathOf(*hit) : "";
    button = isOnButton ? hit : nullptr;
    here.emplace();
    ++changes;
  });
  objectLogic::OnMoney.Add([](auto&, auto&, auto) { ++changes; });     // a prize may be there before its answer
  neighbours::onPopupsCleared.Add([] { changes += !IsMakingWay(); });  // the sign has gone with its page
  Vora::General::VoraEventSystem::Instance().OnTeamsDataUpdated.AddListener([] { ++newsOfTeam; });
  OnPlayerWaits.Add([](const std::string& question, const std::function<bool()>& isOver) {
    bool isShownByMachine = question == "spin_bonus_selector_reel";  // a crystal flickers until its answer
    if (isShownByMachine || Clock::Steady() > lastTap + SecondsToAsk) return;
    After(SecondsToSign, nullptr, [=, change = changes, news = newsOfTeam] {
      bool hasEnded = PopupManager::IsPopupDisplaying("TIME_IS_UP_POPUP");         // which takes the page along
      bool isDone = news != newsOfTeam && !(button && button->IsActiveInScene());  // as another answer has told
      bool hasGoneOn = change != changes || here->IsOver() || hasEnded || isDone;
      if (hasGoneOn || isOver() || ShowsWait()) return;
      Console::Write(LogLevel::Assert,
                     fmt::format("Nothing shows that {} is asked after a tap on {}", question, tapped));
    });
  });
}
