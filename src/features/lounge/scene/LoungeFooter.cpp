/*
 * Runs the bar at the foot of the lounge and guards the panel of challenges above it. initPopup
 * either takes the challenges it is handed or requests them, and both ways lead to UpdateData,
 * which fills the progress bar and the panel and enables the button. ShowPanel is the common way
 * to open and close, keeping panel, background and tooltip in step. Where there is no
 * LoungeManager, closing the panel also closes the footer.
 */
#include "features/lounge/scene/LoungeFooter.h"

#include "engine/content/Describe.h"
#include "features/lounge/LoungeCommands.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/scene/LoungeExtraChallenges.h"
#include "features/lounge/scene/LoungeManager.h"
#include "features/lounge/scene/LoungeProgressBar.h"
#include "kit/AskUntilAnswered.h"
#include "records/GameState.h"
#include "records/User.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(LoungeFooter);

void LoungeFooter::OnEnabled() {
  // Hidden until an answer has told which round it is.
  LoungeHelp::ShowAll(RoundTwoObjects, false);
}

void LoungeFooter::initPopup(const AnyData& data) {
  try {
    auto challenges = data.As<objectLogic::ExtraChallengesData>();
    ToggleBlackBG(challenges != nullptr, 0);
    // Must come before UpdateData, which enables the button again when the data are already here.
    ExtraChallengesButton->SetInteractable(false);  // until there are some to show
    challenges ? UpdateData(*challenges) : RequestExtraChallengesData();
    ExtraChallengesButton->OnPress.AddOnly(this, &LoungeFooter::OnPanelButton);
    BigPrizeButton->OnPress.AddOnly(this, &LoungeFooter::AnimateBigPrizeTooltip);
    footerAnimator->SetTrigger(START);
  } catch (const std::exception& error) {
    log::Error("Error opening lounge footer popup ex: " + ExceptionText(error));
    CloseAndUnload();
  }
}

// The server pays the completed tasks with its answer, though the footer has gone. One that is asked for meanwhile
// gets the same answer, and shows them.
void LoungeFooter::RequestExtraChallengesData() {
  // Shared by all footers, so that an answer can tell whether a later request has been made since.
  static int requests = 0;
  // Keeps what is needed if the footer goes first: its own number and the player who asked, held
  // weakly so as not to keep that user alive.
  auto take = [footer = Ref<LoungeFooter>(this), request = ++requests,
               player = std::weak_ptr(GameState::user)](Challenges data) {
    if (footer) return footer->OnGetExtraChallengesData(data);
    // Without the footer the coins are paid directly, but only for the latest request and the same
    // player. If request 1 is answered after request 2 was sent, it pays nothing and leaves that
    // to the second.
    if (request == requests && player.lock() == GameState::user && data->ExtraChallenges)
      LoungeHelp::PayCoins(LoungeExtraChallenges::SumNewRewards(*data->ExtraChallenges), nullptr, data->answerOrder);
  };
  // What happens on failure is left to the caller: in the scene the request is repeated, elsewhere
  // the footer closes.
  auto ask = [take](Action<> onFailed) {
    New<GetExtraChallenegsCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  };
  // In the scene the player would do without the challenges for the whole visit.
  World::FindFirst<LoungeManager>() ? AskUntilAnswered({this, ask}) : ask({this, &LoungeFooter::CloseAndUnload});
}

void LoungeFooter::OnGetExtraChallengesData(Challenges data) {
  auto& lounge = *LoungeListener::Instance;
  // Set before UpdateData, because the rows ask for the round while they are being filled.
  lounge.setRoundTwoForExtraChallenges(*data);
  UpdateData(*data);
  LoungeHelp::ShowAll(RoundTwoObjects, lounge.IsRoundTwoForExtraChallenges());
  if (openExtraChallengesPanel) ShowPanel(true);
  if (auto scene = World::FindFirst<LoungeManager>()) scene->OnGetExtraChallengesData();
}

void LoungeFooter::UpdateData(const objectLogic::ExtraChallengesData& data) {
  LoungeProgressBar->AnimateProgressbar(data);
  // May call back into ShowPanel at once, if a task has just been completed.
  extraChallenges->UpdateExtraChallenges(data);
  ExtraChallengesButton->SetInteractable(true);
  _hasData = true;
}

// ---- The panel

void LoungeFooter::OnPanelButton() {
  PlayEffect(ExtraChallengesSound);
  ExtraChallengesButton->SetInteractable(false);
  // Keeps a quick second tap from turning the panel round while it still slides.
  After(2, this, [this] { ExtraChallengesButton->SetInteractable(true); });
  ShowPanel(!extraChallenges->IsOpen());
}

// Outside the lounge's scene the footer is there only for the panel.
void LoungeFooter::ShowPanel(bool state) {
  extraChallenges->TogglePanel(state);
  bigPrizeTooltipSequence.Complete();  // it would lie over the panel
  ToggleBlackBG(state, 1);
  if (!state && !World::FindFirst<LoungeManager>()) CloseAndUnload();
}

bool LoungeFooter::IsAtRest() const {
  // A panel that slides out is still active, so the footer is at rest only when the slide has
  // ended.
  return _hasData && !extraChallenges->GetObject().IsActive();
}

void LoungeFooter::ToggleBlackBG(bool state, float duration) {
  // The fade before it might otherwise finish later and switch off a background that is wanted
  // again.
  BlackBGTween.Kill();
  // Switched on ahead of the fade in; on the way out it is switched off only when the fade is
  // done.
  if (state) blackBG->GetObject().SetActive(true);
  BlackBGTween =
      Tween::Fade(blackBG, state ? 0.7f : 0, duration).OnDone([=, this] { blackBG->GetObject().SetActive(state); });
}

void LoungeFooter::AnimateBigPrizeTooltip() {
  // One run takes six seconds: half a second up, five of waiting, half a second down. Calls in
  // between are ignored.
  if (bigPrizeTooltipSequence.IsActive()) return;
  PlayEffect(BigPrizeToolTipSound, 0.6f);
  BigPrizeTooltip->SetActive(true);
  BigPrizeButton->SetInteractable(false);
  bigPrizeTooltipSequence = Sequence(this)
                                .Append(Tween::MoveLocalY(BigPrizeTooltip, topPos, 0.5).Ease(Ease::OutBack))
                                .Wait(5)
                                .Append(Tween::MoveLocalY(BigPrizeTooltip, bottomPos, 0.5).Ease(Ease::InBack))
                                .OnDone([this] {
                                  BigPrizeTooltip->SetActive(false);
                                  BigPrizeButton->SetInteractable(true);
                                });
}
