/*
 * Helper functions for bonus games in which the player picks: opening sounds, requests to the
 * server, the reading of answers, and the closing pop-up. Send and SendAgain both go through
 * SendPick, which hands the game its answer, or null when the request failed. The game can then
 * ask IsLast and HasAllAmounts about an answer, and EndWith swaps the game for its last pop-up.
 */
#include "slots/engine/popups/Picks.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Tween.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/FeatureStep.h"
#include "slots/engine/popups/Uncovered.h"
#include "slots/engine/popups/WinEvents.h"
#include "ui/PopupManager.h"

namespace Picks {

void Announce(const Ref<Object>& game) {
  ReportWin(ClientEvents::WON_BONUS_GAME);
  SlotSounds::PlayOn(game, SOUNDS_NAMES::bonusGameIntro);
  SlotSounds::Play("bonus_game_speech_2");
}

void FadeStart(const Ref<Object>& panel) {
  auto group = panel->GetOrAdd<FadeGroup>();
  // Touches are cut off before the fade, so that nothing on the panel can be pressed while it is
  // still visible.
  group->interactable = group->takesTouches = false;
  Tween::Fade(group, 0, 0.25).OnDone([panel] { panel->SetActive(false); });
}

// A game that goes on after a break shows all boxes closed again, so the player looks for what has been won so far.
void ShowFirstTotal(const Ref<Text>& total, const AnyData& popupData) {
  auto isResumed = popupData.As<bool>();
  if (!isResumed || !*isResumed) return total->Set("0");
  // Empty stands for not known yet, and ShowMissingTotal looks for just this. The request below
  // carries no pick index.
  total->Set("");
  NobodyWaits unseen;
  auto nothingPicked = std::make_shared<objectLogic::SlotsBonusGameRequest>(Slot::instance->gameId);
  HttpProvider::PostData<objectLogic::SlotsBonusGameResponse>(httpAPICommand::SLOTS_BONUS_GAME, nothingPicked)
      ->CanBeSendTwice(true)  // no pick waits for its answer
      ->onResult([total](const Answer& answer, auto) {
        if (total && answer && answer->error.value_or("").empty()) ShowMissingTotal(*total, answer);
      })
      ->Send();
}

void ShowMissingTotal(Text& total, const Answer& answer) {
  // If a total has been written while the request was under way, it is newer and stays.
  if (total.Value().empty()) total.Set(ToText(answer->currentGameAmount, "N0"));
}

static void SendPick(int index, Action<Answer> onAnswer, const std::shared_ptr<http::HttpRequestBase>& unread) {
  auto pick = std::make_shared<objectLogic::SlotsBonusGameRequest>(Slot::instance->gameId, index);
  auto onEnd = [onAnswer](const Answer& answer, auto) {
    bool hasFailed = !answer || (answer->error && !answer->error->empty());
    // If the slot has gone meanwhile, neither the game nor NoteStep hears of the answer.
    if (!onAnswer || !Slot::instance) return;
    onAnswer(hasFailed ? nullptr : answer);
    NoteStep(hasFailed, !onAnswer);
  };
  SendStep<objectLogic::SlotsBonusGameResponse>(httpAPICommand::SLOTS_BONUS_GAME, pick, onEnd, unread);
}

void Send(int index, Action<Answer> onAnswer) {
  SendPick(index, std::move(onAnswer), nullptr);
}

void SendAgain(int index, Action<Answer> onAnswer) {
  SendPick(index, std::move(onAnswer), LostStep(Slot::instance->gameId));
}

bool IsLast(const Answer& answer) {
  // Needs an answer that is not null, so a failed pick must be sorted out before. A winAmount of 0
  // ends the game, and so does an answer that brings winningAmounts.
  return answer->winAmount < 1 || !answer->winningAmounts.empty();
}

bool HasAllAmounts(const Answer& answer) {
  if (answer && !answer->winningAmounts.empty()) return true;
  log::Error("Bonus Game > discoverAllResults:  no response or winningAmounts available");
  return false;
}

void ShowEnd(PopupBase& game, const Ref<Object>& endTemplate, const Answer& answer) {
  EndWith(game, Popup::New()
                    ->WithName("BONUS_GAME_END")
                    ->WithParent(game.GetObject())
                    ->WithPopupManagerType(PopupManagerType::Slots)
                    ->WithPrefab(endTemplate)
                    ->WithData(answer)
                    ->WithPriority(SlotsPopupPriority::BonusGameEndPopup)
                    ->WithNotification(PopupShowNotification::Parent));
}

// The game fades behind it, so that the machine is seen as it leaves.
static Routine ShowUncovered(PopupPtr popup, Ref<FadeGroup> game) {
  // Both parameters are taken by value, since a reference could dangle once the routine has paused
  // here.
  co_await Uncovered();
  PopupManager::showChildPopup(popup);
  Tween::Fade(game, 0, 0.4).Delay(0.3);
}

void EndWith(PopupBase& game, const PopupPtr& last) {
  // Hooked up before the pop-up is shown, so that the game goes with it however soon it is
  // destroyed.
  last->OnDestroyedAction.AddListener({&game, &PopupBase::DestroyPopup});
  Start(&game, ShowUncovered(last, game.GetObject().GetOrAdd<FadeGroup>()));
}

}  // namespace Picks
