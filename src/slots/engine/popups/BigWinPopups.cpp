/*
 * Takes a big win from its data to its outro. The base class holds the course: initPopup stores
 * the data and calls Open, IncreaseWinAmount starts the tween that StartCount returns, and
 * EndCount marks the end. The derived classes supply the opening, the count and what a skip must
 * prepare. They share isSkip, which decides whether a press finishes the count or closes, and must
 * be set before PrepareSkip runs.
 */
#include "slots/engine/popups/BigWinPopups.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/PlayState.h"
#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/Neighbours.h"
#include "slots/engine/popups/Fanfares.h"
#include "slots/engine/popups/WinEvents.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(BigWinPopupBase);
REGISTER_COMPONENT(Slots::GenericBigWinEndPopup);
REGISTER_COMPONENT(UIlogic::BigWin);

namespace {

constexpr const char* POPUP_BIG_TO_MEGA = "BigToMega";
constexpr const char* POPUP_MEGA_TO_LEGENDARY = "MegaToLegendary";
constexpr const char* POPUP_SKIP_LEGENDARY = "SkipLegendary";

void TellOfTutorial(const GameEvent& event) {
  if (PlayState::isTutorialRunning) ClientEventsHandler::SendEvent(event);
}

void StopCountSounds() {
  SlotSounds::Stop("big_win_coins");
  SlotSounds::Stop("big_win_bg");
}

// The machine's own tune comes back.
void FadeFanfares() {
  if (!GameSounds::instance || !VoraSoundManager::Instance) return;
  for (const char* name : {"big_win", "mega_win", "legendary"})
    if (auto fanfare = GameSounds::instance->GetControl(SOUNDS_NAMES::other, name))
      VoraSoundManager::Instance->FadeEffect(fanfare->audioclip);
}

}  // namespace

void BigWinPopupBase::initPopup(const AnyData& given) {
  auto win = given.As<BigWinData>();
  if (!win) return DestroyPopup();
  data = *win;
  fanfares::MakeRoom();
  SlotSounds::PlayOn(GetObject(), SOUNDS_NAMES::other, "big_win_bg");
  Open();
}

void BigWinPopupBase::SendImpressionEvent(GameEvent event) const {
  TellOfTutorial(FTUEEvents::FirstBigWinImpression);
  // The event is taken by value, so these fields are filled in on a copy and the shared event
  // constants stay as they are.
  event.st3 = data.isFromFreeSpins ? "from_client" : "from_server";
  if (!data.isFromFreeSpins) event.value = data.lastTSE;
  ClientEventsHandler::SendEvent(std::move(event));
}

void BigWinPopupBase::IncreaseWinAmount() {
  // Both the end of the entrance and a tap can come here; a second start would count from 0 again.
  if (std::exchange(_hasStarted, true)) return;
  amountTweener = StartCount().OnDone({this, &BigWinPopupBase::EndCount});
}

void BigWinPopupBase::EndCount() {
  isSkip = true;
  StopCountSounds();
  SlotSounds::Play("big_win_end");
  CheckForAutoClose();
}

void BigWinPopupBase::OnSkipAnim() {
  if (isSkip) {
    _pressedGreat = true;
    TellOfTutorial(FTUEEvents::FirstBigWinGreatClick);
    return ClosePopup();
  }
  SlotSounds::Stop("big_win");
  SlotSounds::Stop("mega_win");
  // A tap can come before the count has begun, so it is started here to give Complete a tween to
  // finish.
  IncreaseWinAmount();
  isSkip = true;
  // Comes before Complete, as the generic pop-up refuses Legendary once it has reached End.
  PrepareSkip();
  amountTweener.Complete();
}

void BigWinPopupBase::ClosePopup() {
  // A further press during the outro ends here, so the closing is announced once.
  if (IsDestroyed() || std::exchange(_isLeaving, true)) return;
  amountTweener.Kill();
  StopCountSounds();
  FadeFanfares();
  int gameId = Slot::instance && Slot::instance->gameId >= 1 ? Slot::instance->gameId : -1;
  neighbours::onBigWinClosed(data.isFromFreeSpins ? BigWinKind::AfterFreeSpins : BigWinKind::OfASpin, gameId);
  DestroyAfterOutro(Get<Animator>(), "Popup_Outro");
  if (!_pressedGreat) TellOfTutorial(FTUEEvents::FirstBigWinExitClick);
}

void BigWinPopupBase::OnDisabled() {
  SlotSounds::Stop("big_win_coins");
}

// ---- The generic one

namespace Slots {

void GenericBigWinEndPopup::OnCreated() {
  _allPopupButton->OnPress.Add(this, &BigWinPopupBase::OnSkipAnim);
  _bigGreenButton->OnPress.Add(this, [this] {
    if (_bigGreenButtonAnimator) _bigGreenButtonAnimator->SetTrigger("Press");
    isSkip ? ClosePopup() : OnSkipAnim();
  });
  textEnterAnimation->OnDone.Add(this, &BigWinPopupBase::IncreaseWinAmount);
}

void GenericBigWinEndPopup::Open() {
  ReadDesign();
  SlotSounds::Play("big_win_coins");
  ChangeState(BigWinState::Big);
}

void GenericBigWinEndPopup::ReadDesign() {
  auto& design = ManagerDesignUnity::Current().bigWinPopupDesign;
  if (!design) return log::Error("GenericBigWinEndPopup - Big win design could not be found. Using default values");
  _totalAnimationDuration = design->totalAnimationDuration;
  _megaWinPercentage = design->megaWinPercentage;
  _legendaryWinPercentage = design->dovededoWinPercentage;
}

Tween GenericBigWinEndPopup::StartCount() {
  auto show = [this](std::int64_t coins) { _winAmount->Set(ToText(coins, "N0")); };
  return Tween::Number(this, 0, data.winAmount, _totalAnimationDuration, show)
      .OnStep([this](double share) {
        // The higher share is tested first, since it passes the lower test as well. With 15
        // seconds, 0.5 and 0.9, Mega comes after 7.5 seconds and Legendary after 13.5.
        if (share >= _legendaryWinPercentage)
          ChangeState(BigWinState::Legendary);
        else if (share >= _megaWinPercentage)
          ChangeState(BigWinState::Mega);
      })
      .OnDone([this] { ChangeState(BigWinState::End); });
}

void GenericBigWinEndPopup::PrepareSkip() {
  ChangeState(BigWinState::Legendary);
}

void GenericBigWinEndPopup::ChangeState(BigWinState state) {
  // Relies on the order of the enumerators. The tween asks for the same state at step after step,
  // and this lets it announce itself once.
  if (state <= _currentState) return;
  _currentState = state;
  if (state == BigWinState::Big) Announce(ClientEvents::BIG_WIN, START, "big_win", PopupEvents::BigWinImpression);
  if (state == BigWinState::Mega)
    Announce(ClientEvents::MEGA_WIN, POPUP_BIG_TO_MEGA, "mega_win", PopupEvents::MegaWinImpression);
  if (state == BigWinState::Legendary)
    Announce(ClientEvents::LEGENDARY_WIN, isSkip ? POPUP_SKIP_LEGENDARY : POPUP_MEGA_TO_LEGENDARY, "legendary",
             PopupEvents::LegendaryWinImpression);
}

void GenericBigWinEndPopup::Announce(const char* outsideEvent, const char* trigger, const char* sound,
                                     const GameEvent& impression) {
  ReportWin(outsideEvent);
  _popupAnimator->SetTrigger(trigger);
  SlotSounds::Play(sound);
  SendImpressionEvent(impression);
}

}  // namespace Slots

// ---- A machine's own

namespace UIlogic {

void BigWin::Open() {
  // True from five times the bet: with a bet of 1,000, a win of 5,000 gives 5,000 / 5 = 1,000,
  // while 4,999 gives 999. Dividing the win avoids the overflow that multiplying the bet could
  // bring.
  bool isMegaWin = data.winAmount / 5 >= data.totalBet;
  _isLegendaryWin = data.winAmount / 8 >= data.totalBet;
  // Where the second title appears. A legendary win of 9,000 gives 3,000, and Show brings the
  // third title above 6,000. A mega win of 5,001 gives 2,501, half rounded up: the rest, 2,500, is
  // never more than that, so the third title stays away.
  if (isMegaWin) amountForMegaWin = _isLegendaryWin ? data.winAmount / 3 : data.winAmount - data.winAmount / 2;
  After(0.7, this, [this] {
    // A tap within these 0.7 seconds has already stopped the tune, which must not start after it.
    if (!isSkip) SlotSounds::Play("big_win");
  });
  SendImpressionEvent(_isLegendaryWin ? PopupEvents::LegendaryWinImpression
                      : isMegaWin     ? PopupEvents::MegaWinImpression
                                      : PopupEvents::BigWinImpression);
}

Tween BigWin::StartCount() {
  ReportWin(ClientEvents::BIG_WIN);
  SlotSounds::Play("big_win_coins");
  for (auto& particles : {ParticlesCoins, ParticlesSunshine})
    if (particles) particles->Play();
  return Tween::Number(this, 0, data.winAmount, maxTime, [this](std::int64_t coins) { Show(coins); });
}

void BigWin::Show(std::int64_t currentAmount) {
  WinAmount->Set(ToText(currentAmount, "N0"));
  if (amountForMegaWin <= 0 || currentAmount < amountForMegaWin) return;
  if (!std::exchange(isMegaWinShowing, true))
    ChangeTitle(BigWinTitle, MegaWinTitle, ClientEvents::MEGA_WIN, "mega_win");
  else if (currentAmount - amountForMegaWin > amountForMegaWin && !std::exchange(isLegendaryWinShowing, true))
    ChangeTitle(MegaWinTitle, LegendaryWinTitle, ClientEvents::LEGENDARY_WIN, "legendary");
}

void BigWin::ChangeTitle(const Ref<Image>& from, const Ref<Image>& to, const char* outsideEvent, const char* sound) {
  ReportWin(outsideEvent);
  Tween::Fade(from, 0, 1);
  to->GetObject().SetActive(true);
  SlotSounds::Play(sound);
}

// The largest wins leave out the second title.
void BigWin::PrepareSkip() {
  // Marking the second title as shown lets Show go straight to the third at the final amount. The
  // first title is faded here, because Show will then fade only the second.
  if (_isLegendaryWin && !std::exchange(isMegaWinShowing, true)) Tween::Fade(BigWinTitle, 0, 1);
}

}  // namespace UIlogic
