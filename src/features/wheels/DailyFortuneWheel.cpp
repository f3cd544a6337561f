/*
 * Runs the daily wheel popup, first the free spin and then, where one is due or on offer, the
 * premium spin in the same popup. It is opened with its wedges already fetched. A press or the
 * automatic click leads through OnSpinClick and CollectWheel to OnCollected, which turns the rings
 * and opens the summary; closing the summary goes on to the premium wheel or leaves. _isCollecting
 * and skippedWheel describe the spin under way, while _untold and _question keep what a relogin
 * would still have to tell or ask.
 */
#include "features/wheels/DailyFortuneWheel.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/platform/Preferences.h"
#include "features/wheels/DailyWheelViews.h"
#include "kit/AfterGifts.h"
#include "kit/AskOnceMore.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShowUntilSeen.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "player/balance/header.h"
#include "player/prizes/IconsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(DailyFortuneWheel);

namespace {

constexpr const char *PopupName = "DAILY_FORTUNE_WHEEL", *AskedOnce = "SHOWED_CONFIRMATION_POPUP";
constexpr double Day = 24 * 3600;  // in seconds

// Needs a user with a daily wheel; initPopup closes the popup when there is none, so the methods
// after it can rely on this.
objectLogic::DailyWheelOfFortune& Today() {
  return *GameState::user->dailyWheel;
}

const char* Collecting(bool isPremium) {
  return isPremium ? httpAPICommand::COLLECT_PREMIUM_DAILY_WHEEL : httpAPICommand::COLLECT_DAILY_WHEEL;
}

// Hands on a good answer, or none.
template <class Answer>
void Ask(const char* endpoint, http::requestType type, Action<std::shared_ptr<Answer>> onEnd,
         std::shared_ptr<convertableObjects> question = nullptr) {
  auto request = HttpProvider::PostData<Answer>(endpoint, question, type);
  if (request->retryRequests > 0) return onEnd(nullptr);  // an earlier one is on its way
  request->onResult([onEnd](std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    // A transport error comes first, then the error inside the answer, then a missing answer. Just
    // an answer with no error text leaves the problem empty and is handed on.
    std::string problem = error ? error->ToString() : answer ? answer->error.value_or("") : "no answer";
    if (problem.empty()) return onEnd(answer);
    log::Error("Error collecting DailyFortuneWheel -> ex: " + problem);
    onEnd(nullptr);
  });
  request->Send();
}

// OnCollected reads wheelData of every prize, so one without it rules out the turning. The check
// for an empty list is needed because all_of is true when there is nothing to test.
bool NamesItsWedges(const objectLogic::DailyFortuneWheelSummaryData& spin) {
  return !spin.prizesData.empty() &&
         std::ranges::all_of(spin.prizesData, [](auto& prize) { return prize && prize->wheelData; });
}

// The wheel comes by itself, so it comes with its wedges.
class OpenDailyFortuneWheelCommand : public OpenPopupCommand<OpenDailyFortuneWheelCommand> {
  void InternalExecute() override {
    auto request = Popup::New()->WithName(PopupName)->WithNotification(PopupShowNotification::All);
    if (OpenWhenProvided({.package = AssetBundleControllerType::DAILY_FORTUNE_WHEEL,
                          .templateName = "DailyFortuneWheel",
                          .request = request,
                          .isOwed = true,
                          .gift = GiftOnItsWay()}))
      AskForData({this, &OpenDailyFortuneWheelCommand::AskForWheel});
  }
  void AskForWheel(Action<> onFailed) {
    auto take = [=, this](std::shared_ptr<objectLogic::DailyWheelOfFortuneResponse> wheel) {
      // One of the two has to be called for each answer, as the opening waits for either the data
      // or the failure.
      wheel ? Provide(wheel) : onFailed();
    };
    Ask<objectLogic::DailyWheelOfFortuneResponse>(
        Today().isDailyWheelCollected ? httpAPICommand::GET_PREMIUM_DAILY_WHEEL : httpAPICommand::GET_DAILY_WHEEL,
        http::requestType::Regular, {this, take});
  }
};

}  // namespace

void DailyFortuneWheel::CheckForDailyFortuneWheel() {
  auto today = GameState::user->dailyWheel;
  // Opens for a free spin not yet collected, or for a premium spin that is still there after it.
  if (today && (!today->isDailyWheelCollected || today->HasPremiumSpin()))
    New<OpenDailyFortuneWheelCommand>()->Execute();
}

// ---- Opening

void DailyFortuneWheel::initPopup(const AnyData& data) {
  auto wheel = data.As<objectLogic::DailyWheelOfFortuneResponse>();
  if (!wheel || !GameState::user->dailyWheel) return DestroyPopup();
  VoraSoundManager::Instance->PlayMusicClip(Resources::Load<SoundClip>("Sounds/wheel_bg"), GetObject(), 0.6f);
  // Hidden during the free wheel; SwitchToPremium brings it back.
  CloseButton->GetObject().SetActive(false);
  CloseButton->OnPress.Add(this, &DailyFortuneWheel::OnCloseClick);
  SpinButton->OnPress.Add(this, &DailyFortuneWheel::OnSpinClick);
  SkipButton->OnPress.Add(this, &DailyFortuneWheel::OnSkipClick);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &DailyFortuneWheel::ComeAfterLogin});
  // The purchase is reported by the store and not by BuyPremium. The report is ignored on the free
  // wheel and while a spin is being collected.
  GameManager::iAPManager->onBuydeilyFortuneWheelPreumiumComplete.Add(this, [this] {
    if (IsPremiumSpin && !_isCollecting) OnPremiumBought();
  });
  autoClickJob = After(AUTO_CLICK_DELAY, this, [this] {
    // Checked when the timer fires, because the popup may have moved on to the premium wheel by
    // then, where a click could start a purchase.
    if (!IsPremiumSpin) OnSpinClick();
  });
  if (!Today().isDailyWheelCollected) return OnFreeWheel(wheel);
  // Has to come before OnPremiumWheel, since Init and WedgeOf choose by IsPremiumSpin.
  SwitchToPremium();
  OnPremiumWheel(wheel);
}

void DailyFortuneWheel::Init(const Wheel& wheel) {
  // Both wheels of one popup call this. When the premium wheel follows the free one, the intro,
  // the rings and the day's multiplier are kept from the first call.
  if (std::exchange(init, true)) return;
  popupAnimator->SetTrigger(START);
  PlayWheelSound(WheelIntroSound);
  After(2, this, [this] {
    // The player may have pressed within these two seconds, and then the invitation to spin is out
    // of place.
    if (_isCollecting) return;
    PlayWheelSound(DailyWheelAnnouncmentSound);
    PointAtSpinButton(true);
  });
  InitRings();
  dayMultiplier = wheel->dayMultiplier;
  // The progression panel, the jackpot highlight and the skip button belong to the free wheel.
  if (IsPremiumSpin) return;
  ProgressionPanel->SetDailyProgressionPanel(*wheel, DailyProgressionPanelIntroSound);
  After(popupAnimator->ClipLength("DailyFortune_Intro"), this, [this] {
    for (auto& ring : WheelTiers) ring->HighlightJackpots(JackpotBlinkSound);
    SkipButton->GetObject().SetActive(true);
  });
}

void DailyFortuneWheel::OnFreeWheel(Wheel wheel) {
  Init(wheel);
  jackpotAmount = wheel->jackpotAmount;
  JackpotText->Set(ToText(jackpotAmount, "N0"));
  if (!wheel->wheels.empty()) FillRing(0, wheel->wheels.front());
}

// The jackpots of the free wheel make way, since those of the premium one may lie elsewhere.
WedgeData DailyFortuneWheel::WedgeOf(const Prize& prize, const Ref<Object>& jackpotTemplate) {
  WedgeData wedge{.shouldRenewWedgeJackpot = true};
  // A jackpot wedge carries its own object and returns early, so the missing sprite is not
  // reported for it.
  if (prize->wheelData->isJackpot) {
    wedge.jackpotObj = Object::Copy(jackpotTemplate, GetObject());
    return wedge;
  }
  if (prize->giftType != AvailablePrizes::COINSMULTI) {
    std::tie(wedge.PrizeText, wedge.Sprite) = LookOfDailyPrize(*prize);
  } else {
    wedge.Sprite = IconsManager::Instance->GetCoinsSprite(prize->wheelData->coinsIconID);
    if (IsPremiumSpin)
      wedge.PremiumPrizeAmount = prize->voraCoins;
    else
      wedge.PrizeAmount = WithoutMultiplier(prize->voraCoins, dayMultiplier);
  }
  // Only logged; the wedge is still returned, without its sprite.
  if (!wedge.Sprite)
    LogError(Format("Missing sprite for AvailablePrize ID = {0} of type = {1}", prize->id, NameOf(prize->giftType)));
  return wedge;
}

// ---- The premium wheel

void DailyFortuneWheel::SwitchToPremium() {
  auto store = GameManager::iAPManager ? GameManager::iAPManager->iAPstore : nullptr;
  if (!Today().isPremiumWheelPurchased) ShowPriceOf(store ? store->deilyFortuneWheelPreumium : nullptr, SpinButtonText);
  IsPremiumSpin = true;
  ProgressionPanel->ClosePanel();
  // Stays off until the premium announcement has ended, so nobody can buy or spin before the rings
  // are filled.
  SpinButton->SetInteractable(false);
  SkipButton->GetObject().SetActive(false);
  CloseButton->GetObject().SetActive(true);
}

void DailyFortuneWheel::OfferPremium() {
  SwitchToPremium();
  NobodyWaits unseen;  // it may stay away
  Ask<objectLogic::DailyWheelOfFortuneResponse>(
      httpAPICommand::GET_PREMIUM_DAILY_WHEEL, http::requestType::Regular,
      {this, [this](Wheel wheel) { wheel ? OnPremiumWheel(wheel) : DestroyPopup(); }});
}

// The announcement follows the answer, so that the rings count up to what can really be won.
void DailyFortuneWheel::OnPremiumWheel(Wheel wheel) {
  if (wheel->wheels.empty()) {
    log::Error("DailyFortuneWheel Error: Missing Premium Wheel data!");
    return DestroyPopup();
  }
  Init(wheel);
  // If the free wheel named 1,000 and this one names 5,000, the text starts at 1,000 and later
  // counts up to 5,000. Without a free wheel both ends are 5,000.
  if (jackpotAmount == 0) jackpotAmount = wheel->jackpotAmount;  // no free wheel has named one
  JackpotText->Set(ToText(jackpotAmount, "N0"));
  After(2, this, [this, wheel] { Utils::TweenTextEffect(JackpotText, wheel->jackpotAmount, 2, jackpotAmount); });
  for (size_t ring = 0; ring < wheel->wheels.size(); ++ring)
    if (!FillRing(ring, wheel->wheels[ring])) return;
  AnnouncePremium(
      [this] { SpinButtonAnimator->SetTrigger(Today().isPremiumWheelPurchased ? "PremiumNoPrice" : "Premium"); },
      [this] { SpinButton->SetInteractable(CloseButton->IsInteractable()); });
}

// Handles just the failure; success arrives through the store event added in initPopup, which
// calls OnPremiumBought.
void DailyFortuneWheel::BuyPremium() {
  Buy({.start = [](IAPManager& store) { return store.buyDailyFortuneWheelPremium(); },
       .buttons = {SpinButton, CloseButton},
       .isSoldOnce = true,
       .onFailed = [] { log::logMsg(LogLevel::Log, "DailyFortuneWheel: Payment FAILED!"); }});
}

void DailyFortuneWheel::OnPremiumBought() {
  log::logMsg(LogLevel::Log, "DailyFortuneWheel: Payment SUCCEEDED!!");
  SetButtonsInteractable({SpinButton, CloseButton}, true);
  SpinButtonText->Set("");
  SpinButtonAnimator->SetTrigger("PremiumNoPrice");
  PointAtSpinButton(true);
  autoClickJob = After(AUTO_CLICK_DELAY, this, [this] {
    // Both are asked again when the timer fires: without a premium spin the click would lead back
    // to BuyPremium, and a button that is off means something else is going on.
    if (Today().HasPremiumSpin() && SpinButton->IsInteractable()) OnSpinClick();
  });
}

// ---- A spin

void DailyFortuneWheel::OnSpinClick() {
  // A press by hand cancels the pending automatic click, which would otherwise press a second
  // time.
  autoClickJob.Kill();
  PlayWheelSound(SpinButtonSound);
  // Returns before _isCollecting is set, or a purchase that fails would leave the popup looking as
  // if it were spinning.
  if (IsPremiumSpin && !Today().HasPremiumSpin()) return BuyPremium();
  if (std::exchange(_isCollecting, true)) return;
  SetButtonsInteractable({SpinButton, SkipButton, CloseButton}, false);
  After(1, this, [this] { SkipButton->SetInteractable(true); });
  SpinButtonAnimator->SetTrigger("Press");
  // The request waits for the press animation to end. A skip in the meantime sends no second one,
  // as _isCollecting is already set.
  After(SpinButtonAnimator->ClipLength(IsPremiumSpin ? "SpinButton_PremiumPress" : "SpinButton_Press"), this,
        {this, &DailyFortuneWheel::CollectWheel});
}

// A spin counts as used only when the server has dealt it.
void DailyFortuneWheel::CollectWheel() {
  // The answer can arrive after the popup is gone or a login has replaced the user's data. So it
  // holds a checked reference to the popup, and copies of the day's record and the kind of wheel,
  // to mark the spin that was really asked for.
  auto onEnd = [wheel = Ref(this), today = GameState::user->dailyWheel, isPremium = IsPremiumSpin](Summary spin) {
    if (spin) (isPremium ? today->isPremiumWheelCollected : today->isDailyWheelCollected) = true;
    if (spin && wheel && NamesItsWedges(*spin)) return wheel->OnCollected(spin);
    // Reached with a dealt spin when the popup is gone or a prize lacks its wedge. No summary will
    // tell of the coins then, so the header gets the new balance directly.
    if (spin && spin->currentVoracoins > 0) header::UpdateVoraCoins(spin->currentVoracoins);
    if (!wheel) return;
    wheel->DestroyPopup();
    // The refusal is for a missing answer; a dealt spin that cannot be shown just closes the
    // popup.
    if (!spin) UIlogic::TellOfRefusal();
  };
  // Kept in a field so that ComeAfterLogin can repeat this very question if the answer does not
  // come.
  _question = std::make_shared<objectLogic::EmptyRequest>();
  Ask<objectLogic::DailyFortuneWheelSummaryData>(Collecting(IsPremiumSpin), http::requestType::Cached, onEnd,
                                                 _question);
}

void DailyFortuneWheel::OnCollected(Summary summary) {
  // Two references with different lives: OpenSummary empties the first, while _untold lasts until
  // the summary is closed, so a relogin during the summary can still show it again.
  dailyFortuneWheelSummaryData = _untold = summary;
  _question = nullptr;
  PointAtSpinButton(false);
  // The player skipped before the answer came, so OpenSummary found nothing then and has to be
  // called again here.
  if (skippedWheel) return OpenSummary();
  std::vector<int> wedges;
  // Keeps the order of the prizes: indexes 3 and 7 become {3, 7}.
  for (auto& prize : summary->prizesData) wedges.push_back(prize->wheelData->index);
  SpinToWedges(wedges, IsPremiumSpin, [this] {
    SkipButton->GetObject().SetActive(false);
    _endOfSpin = After(ShowPrizeSeconds, this, {this, &DailyFortuneWheel::OpenSummary});
  });
}

void DailyFortuneWheel::OnSkipClick() {
  if (std::exchange(skippedWheel, true)) return;
  autoClickJob.Kill();
  SkipButton->SetInteractable(false);
  AfterPress(SkipButton, {this, &DailyFortuneWheel::OpenSummary});
  // Skipping before any spin sends the request at once, without a press animation. If a spin is
  // already under way, its own request serves.
  if (!std::exchange(_isCollecting, true)) CollectWheel();
}

// After a skip the answer may still be on its way; then it opens the summary.
void DailyFortuneWheel::OpenSummary() {
  SkipButton->GetObject().SetActive(false);
  // Taking the summary out makes a second call harmless: both a skip and the end of the spin can
  // lead here, and the later one finds null.
  auto summary = std::exchange(dailyFortuneWheelSummaryData, nullptr);
  if (!summary) return;
  _endOfSpin.Kill();
  // Set here because the summary popup gets just this record and the answer is not marked before.
  summary->isPremiumSpin = IsPremiumSpin;
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName(PopupName)
                                   ->WithParent(GetObject())
                                   ->WithPrefab(SummaryPrefab)
                                   ->WithData(summary)
                                   ->WithNotification(PopupShowNotification::All)
                                   ->WithPopupDestroyed({this, &DailyFortuneWheel::OnSummaryClosed}));
}

void DailyFortuneWheel::OnSummaryClosed() {
  // The player has seen the result, so a relogin need not tell it again.
  _untold = nullptr;
  skippedWheel = _isCollecting = false;
  ClearJackpot();
  CloseButton->SetInteractable(true);
  // Only the free wheel can go on, either to a premium spin already there or to an offer; after
  // the premium summary the popup leaves.
  bool goesOn = !IsPremiumSpin && (Today().HasPremiumSpin() || MayOfferPremium());
  goesOn ? OfferPremium() : UnloadAndDestroy();
}

// ---- Leaving

void DailyFortuneWheel::OnCloseClick() {
  AfterPress(CloseButton, [this] {
    // The question is asked once and remembered in the preferences, so later closings leave at
    // once until ResetPlayerPrefs deletes the mark.
    if (Preferences::GetInt(AskedOnce) != 0) return UnloadAndDestroy();
    Preferences::SetInt(AskedOnce, 1);
    AskBeforeLeaving();
  });
}

// Only the summary: the wheel itself has no spin left.
void DailyFortuneWheel::ComeAfterLogin() {
  using SummaryPopup = DailyFortuneWheelSummaryPopup;
  // Captures the kind of wheel and not the popup, since it runs after the login, when this popup
  // may no longer exist.
  auto tell = [isPremium = IsPremiumSpin](const Summary& spin) {
    spin->isPremiumSpin = isPremium;
    SummaryPopup::OpenAfterLogin(*spin);
  };
  // The result is already known here, so it is shown without asking the server.
  if (_untold) return ShowAfterLogin(SummaryPopup::Name, [tell, spin = _untold] { tell(spin); });
  if (!_question) return;
  // Judges from the new login's data whether the lost request was dealt. Asked on day 3 and now on
  // day 4, it was. Asked on day 5 and back on day 1 after 2 hours, it was too; after 30 hours the
  // change of day proves nothing, and only isDailyWheelCollected counts. A premium spin was dealt
  // if none is left.
  auto wasDealt = [isPremium = IsPremiumSpin, day = Today().day, asked = Clock::Steady()] {
    auto& today = GameState::user->dailyWheel;
    if (!today) return false;
    // Only who has spun gets further, and from the last day to the first. Days later each streak begins anew.
    bool goesOn = today->day > day || (today->day < day && Clock::Steady() - asked < Day);
    return isPremium ? !today->HasPremiumSpin() : today->isDailyWheelCollected || goesOn;
  };
  // Uses the endpoint and the question of the first attempt, so it repeats that request and does
  // not start another spin.
  ShowAfterLogin(SummaryPopup::Name, AskOnceMore<objectLogic::DailyFortuneWheelSummaryData>(Collecting(IsPremiumSpin),
                                                                                            _question, tell, wasDealt));
}

void DailyFortuneWheel::ResetPlayerPrefs() {
  Preferences::Delete(AskedOnce);
  log::logMsg(LogLevel::Log, "Removed SHOWED_CONFIRMATION_POPUP prefs");
}

void DailyFortuneWheel::OnRemoved() {
  // Still set only if the popup goes before OpenSummary has taken the result; the header then gets
  // the new balance here.
  if (dailyFortuneWheelSummaryData) header::UpdateVoraCoins(dailyFortuneWheelSummaryData->currentVoracoins);
}
