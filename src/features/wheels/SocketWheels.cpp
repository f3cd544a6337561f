/*
 * Runs two wheels whose outcome the server decides: one adds a percentage to a coin purchase, the
 * other multiplies a big win. Each sends a question over the socket, turns to the angle in the
 * reply and then takes the balance from it. The payments wheel asks as it opens, the fortune wheel
 * when it is spun. Wheel, question and result are also kept outside the pop-up, so that a new
 * login can show the same turn again. A pop-up removed while its answer is pending leaves behind a
 * listener that takes the coins without showing the wheel.
 */
#include "features/wheels/SocketWheels.h"

#include "core/OfLogin.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/StayPressed.h"
#include "kit/ShowUntilSeen.h"
#include "network/socketProvidor.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WheelOfPayments);

namespace {

constexpr double SpinSeconds = 6;
constexpr int WheelOfRiches = 2;
constexpr const char* FreeWheel = "buyWheelOfFortune";

void Play(const char* name, const char* path, float volume = 1) {
  Utils::PlaySound(name, path, nullptr, SOUNDS_NAMES::other, volume);
}

Tween TurnTo(const Ref<Object>& wheel, float degrees) {
  // Turns by what is missing to reach -degrees, wherever the wheel stands: from 30 to a result of
  // 90 it turns by -120 and ends at -90.
  return Tween::RotateBy(wheel, -degrees - wheel->place.LocalRotation(), SpinSeconds).Ease(Ease::InOutCirc);
}

void TakeBalance(const objectLogic::WOFResponse& result, const Ref<Object>& from) {
  // The total is the server's own and not a sum made here; the win is only the amount for the
  // flying coins.
  New<SetVoraCoinsCommand>()
      ->WithVoraCoinsStr(result.voraCoinsStr)
      .WithTotalVoraCoins(result.voraCoins)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from).WithDeltaAmount(
          result.win))  // named also where the top bar has them already
      .Execute();
}

// None, and logged, for every way in which a spin fails.
std::shared_ptr<objectLogic::WOFResponse> ResultOf(const std::shared_ptr<convertableObjects>& reply,
                                                   const objectLogic::SocketAPIerror* error) {
  // A socket error comes before an error inside the reply.
  std::string problem = error ? error->ToString() : reply ? reply->error.value_or("") : "";
  // The cast gives null for a missing reply and for one of another type, so callers need to test
  // only the result.
  if (problem.empty()) return std::dynamic_pointer_cast<objectLogic::WOFResponse>(reply);
  log::Error(problem);
  return nullptr;
}

using Question = std::shared_ptr<objectLogic::EmptyRequest>;

void SpinWheelOfPayments(const Question& question, socketAPI::SocketDelegate::Listener onReply) {
  using enum socketDelegateEnum;
  // The listener is in place before the question goes out, so the answer can't arrive ahead of it.
  socketProvidor::socketDelegate(SPIN_WHEEL_OF_PAYMENT) = onReply;
  socketProvidor::emitSocket(socketAPI::socketAPIcommand::SPIN_WHEEL_OF_PAYMENT, question, SPIN_WHEEL_OF_PAYMENT);
}

// For a wheel that can't be shown.
void TakeItsCoins(std::shared_ptr<convertableObjects> reply, std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (auto result = ResultOf(reply, error.get())) TakeBalance(*result, {});
}

// The server has dealt its turn, but the player hasn't seen it: a new login came before, or the answer was lost. Then
// there is no result, and to the same question the server gives it once more.
template <typename Wheel>
struct Untold {
  Shared<Wheel> wheel;
  // Once filled, the wheel can be shown again without asking the server.
  std::shared_ptr<objectLogic::WOFResponse> result;
  // Copies of this struct share the pointer, so a turn brought back after a login sends the very
  // same question.
  Question question = std::make_shared<objectLogic::EmptyRequest>();
  std::shared_ptr<Untold> earlier;  // another came before it was told
};
using Turn = Untold<objectLogic::WOP>;
OfLogin<Turn> untoldOfPayments;
OfLogin<Untold<objectLogic::WOF>> untoldOfFortune;

// Both places must get the same wheel pointer. initPopup compares them, and a different one would
// start a new question instead of finding this one.
void BringAgain(const Turn& dealt) {
  untoldOfPayments = dealt;
  GameState::user->UpdateWOP(dealt.wheel);  // the lobby shows it
}

bool HasFreeWheel() {
  return std::ranges::count(GameState::user->entryGifts, FreeWheel) > 0;
}

}  // namespace

// ---- The wheel of payments

void WheelOfPayments::initPopup(const AnyData&) {
  DialogResponse(true);
  auto wheel = GameState::user->WOP;
  if (!wheel || wheel->percents.size() < texts.size()) {
    log::Warning("Error initiating WOP. ex: not every wedge has its percent");
    // A wheel with too few percents can't be drawn but is still spun for its coins. The listener
    // is a free function, because this pop-up is about to go.
    if (wheel) SpinWheelOfPayments(std::make_shared<objectLogic::EmptyRequest>(), &TakeItsCoins);
    GameState::user->UpdateWOP(nullptr);
    return DestroyPopup();
  }
  // Set for as long as the turn is neither paid nor refused. ComeAfterLogin and OnRemoved go by
  // it.
  _wheel = wheel;
  increaseTextAmount->Set(ToText(wheel->wopPrize, "N0") + " +?");
  for (size_t wedge = 0; wedge < texts.size(); ++wedge) texts[wedge]->Set(Format("+{0}%", wheel->percents[wedge]));
  blackShadow->SetAlpha(0);
  Get<Animator>()->SetTrigger(START);
  SpinButton->SetInteractable(false);
  SpinButton->OnPress.Add(this, &WheelOfPayments::OnClick_Spin);
  Play("trumpet_sound", "Sounds/royal_trumpet");
  After(3.2, this, [] { Play("wheel_of_riches", "Sounds/Speech/wheel_of_riches"); });
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &WheelOfPayments::ComeAfterLogin});
  // The same wheel keeps its question and any result. A new one gets a fresh entry with the untold
  // one behind it: if B opens while A is untold, A becomes B's earlier. If B has been paid when C
  // opens, B is skipped and C takes over A.
  if (auto last = *untoldOfPayments; last.wheel != wheel)
    untoldOfPayments = {.wheel = wheel, .earlier = last.wheel ? std::make_shared<Turn>(last) : last.earlier};
  if (auto dealt = untoldOfPayments->result) return GetReady(dealt);
  SpinWheelOfPayments(untoldOfPayments->question, {this, &WheelOfPayments::OnReply});
  // The wait ends when responseData is filled, which GetReady does.
  ShowWaitOn(SpinButton->GetObject(), [this] { return bool(responseData); });
}

void WheelOfPayments::OnReply(std::shared_ptr<convertableObjects> reply,
                              std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (auto result = ResultOf(reply, error.get())) return GetReady(result);
  // A reply without a result is a refusal, and the wheel is dropped. No reply means that the
  // outcome is unknown, so the turn is kept for the next login. This must run before _wheel is
  // cleared, since ComeAfterLogin does nothing without it.
  reply ? GameState::user->UpdateWOP(nullptr) : ComeAfterLogin();
  _wheel = nullptr;  // another wheel may already listen when this one goes
  DialogResponse(true);
  DestroyPopup();
  if (reply) UIlogic::TellOfRefusal();
}

void WheelOfPayments::GetReady(const std::shared_ptr<objectLogic::WOFResponse>& result) {
  // Kept in both places: here for the animation and the payment, outside for a login that
  // interrupts them.
  responseData = untoldOfPayments->result = result;
  GameState::user->UpdateWOP(nullptr);
  IAPManager::NoteUse();
  // The button comes on only once there is a result, so OnClick_Spin can read responseData without
  // a check.
  SpinButton->SetInteractable(true);
}

void WheelOfPayments::ComeAfterLogin() {
  // The turn is copied into the action, which therefore depends neither on this pop-up nor on
  // later changes to the kept entry.
  if (_wheel) ShowAfterLogin(*this, [dealt = *untoldOfPayments] { BringAgain(dealt); });
}

void WheelOfPayments::OnClick_Spin() {
  SpinButton->SetInteractable(false);
  Play("fortuneWheel", "Sounds/fortuneWheel");
  Tween::Fade(spinArrow, 0, 0.3);
  TurnTo(wheelImg->GetObject(), responseData->deg).OnDone({this, &WheelOfPayments::OnStopped});
  Tween::Fade(blackShadow, 1, 0.3).Delay(2.6);
}

void WheelOfPayments::OnStopped() {
  Play("cheers", "Sounds/cheers");
  // For a purchase of 10,000 with 50 percent and a win of 5,000 this reads "10,000 + 50%" and the
  // final amount is 15,000. The win comes from the reply and isn't worked out from the percentage.
  // _wheel is still needed here, so payment has to come later.
  totalCoinsText->Set(
      Format("Total Coins For Purchase {0} + {1}%", ToText(_wheel->wopPrize, "N0"), responseData->winPercent));
  finalCoinsText->Set(ToText(_wheel->wopPrize + responseData->win, "N0"));
  descText->Set(Format("*Coin Purchase Amount + {0}% MORE COINS = Total Coins Amount!", responseData->winPercent));
  After(1, this, [this] {
    Tween::Fade(blackShadow, 0, 0.4);
    endPopUp->GetObject().SetActive(true);
    endPopUp->SetAlpha(0);
    Tween::Fade(endPopUp, 1, 0.5);
  });
}

void WheelOfPayments::OnClick_Great() {
  // Pay empties responseData, so a second press ends here.
  if (!responseData) return;
  Pay(SpinButton->GetObject());
  // Has to follow Pay, which clears the wheel in the kept entry. The other way round it would
  // clear the earlier turn just brought back.
  BringEarlier();
  Tween::Scale(endPopUp->GetObject(), 0, 0.4);
  if (auto shade = GetBlackBG()) Tween::Fade(shade->Get<FadeGroup>(), 0, 0.4);
  Tween::Scale(parent, 0, 0.4).Ease(Ease::InOutBack).OnDone({this, &PopupBase::DestroyPopup});
}

void WheelOfPayments::BringEarlier() {
  // Held by a pointer of its own, because BringAgain overwrites the entry that owned it while
  // still reading from it.
  auto earlier = untoldOfPayments->earlier;
  if (!earlier) return;
  BringAgain(*earlier);
  ShowAfterLogin(*this, [dealt = *earlier] { BringAgain(dealt); });
}

// What is cleared away before its answer has come is paid by it all the same.
void WheelOfPayments::OnRemoved() {
  // The question is out but unanswered. The new listener captures nothing of the pop-up, so it can
  // outlive it. Without a reply the user's wheel stays in place.
  if (_wheel && !responseData)
    socketProvidor::socketDelegate(socketDelegateEnum::SPIN_WHEEL_OF_PAYMENT) = [](auto reply, auto error) {
      if (reply) GameState::user->UpdateWOP(nullptr);
      TakeItsCoins(reply, error);
    };
  // Does nothing if the player has already collected; otherwise a result that has come is paid
  // without a starting point for the coins.
  Pay({});
}

void WheelOfPayments::Pay(const Ref<Object>& from) {
  _wheel = nullptr;
  if (auto result = std::exchange(responseData, nullptr)) {
    // An empty wheel marks the turn as told. The earlier one stays in the entry for BringEarlier
    // or the next wheel.
    untoldOfPayments->wheel = nullptr;
    TakeBalance(*result, from);
  }
}

// ---- The wheel of fortune

namespace UIlogic {

REGISTER_COMPONENT(WheelOfFortune);

void WheelOfFortune::initPopup(const AnyData& data) {
  wofData = data.As<objectLogic::WOF>();
  if (!wofData) {
    log::Error("No Wof Object");
    return DestroyPopup();
  }
  // Listens from the opening, although the question is sent only by SpinWOF.
  socketProvidor::socketDelegate(socketDelegateEnum::SPIN_WHEEL_OF_FORTUNE) = {this, &WheelOfFortune::OnReply};
  Get<Animator>()->SetTrigger(START);
  GameManager::iAPManager->OnWOFComplete.Add(this, &WheelOfFortune::TakeBought);
  ShowPrice();
  bool isRiches = wofData->wheelType == WheelOfRiches;
  auto bigWin = std::max<std::int64_t>(wofData->wofMaxPrize, 0);
  wheelOriginAmount = ToText(bigWin, "N0");
  WinText->Set(
      Format("Multiply your <color=#00CAFFFF>BIG WIN</color>\n {0} <color=#00CAFFFF>X</color>?", wheelOriginAmount));
  // The highest amount on offer: a big win of 2,000 gives 100,000 on the wheel of riches and
  // 20,000 on the other.
  AreYouSurePopupAmount->Set(ToText(bigWin * (isRiches ? 50 : 10), "N0"));
  // The user already holds a wheel of this type, so there is nothing to buy and it can be spun at
  // once.
  if (auto held = GameState::user->wheelOfFortune; held && held->wheelType == wofData->wheelType) GetReady();
  Play("trumpet_sound", "Sounds/royal_trumpet");
  VoraSoundManager::Instance->PlayMusicClip(Resources::Load<SoundClip>("Sounds/wheel_bg"), GetObject(), 0.6f);
  if (bigWin > 0)
    After(2.5, this, [isRiches] {
      isRiches ? Play("wor_intro", "Sounds/Speech/wheel_of_riches")
               : Play("tww_intro", "Sounds/Speech/the_stars_wheel");
    });
}

void WheelOfFortune::ShowPrice() {
  FirstTimeOnHouseText->GetObject().SetActive(HasFreeWheel());
  if (HasFreeWheel()) return PriceLineText->Set("Multiply your BIG WIN for FREE");
  if (!GameManager::iAPManager || !GameManager::iAPManager->iAPstore) return;
  // The first available product for this type of wheel sets the price. If none is found, the line
  // keeps its text.
  for (auto& product : GameManager::iAPManager->iAPstore->wheelOfFortune)
    if (product && product->WofType == wofData->wheelType && product->IAP && product->IAP->Available)
      return PriceLineText->Set(
          Format("Multiply your BIG WIN for only <color=#eeb90e>{0}</color>", product->IAP->localizedPriceString));
}

void WheelOfFortune::GetReady() {
  // Leaving WAIT_FOR_IAP closes the way to buying: BuyWOF and TakeBought both return in any other
  // state.
  WOFState = WOF_STATE::READY_TO_SPIN;
  for (Object* offer : {&CloseBtn->GetObject(), &SpinToWinBtn->GetObject(), &*PriceSign}) offer->SetActive(false);
  SpinBtn->GetObject().SetActive(true);
  Arrow->SetSprite(ArrowSprite);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &WheelOfFortune::ComeAfterLogin});
}

void WheelOfFortune::BuyWOF() {
  AreYouSurePopup->SetActive(false);
  if (WOFState != WOF_STATE::WAIT_FOR_IAP) return;
  if (HasFreeWheel()) {
    GetReady();
    SpinWOF();
    return GameState::user->RemoveEnteryGift(FreeWheel);
  }
  // The wheel is captured by value, so the purchase doesn't need this pop-up, which is destroyed
  // when the store makes the player wait.
  Buy({.start = [wheel = wofData](IAPManager& store) { return store.buyWOF(wheel); },
       .buttons = {SpinToWinBtn, CloseBtn},
       .isSoldOnce = true,
       .onWaiting = {this, &PopupBase::DestroyPopup}});
}

void WheelOfFortune::TakeBought(const Shared<objectLogic::WOF>& wheel) {
  if (!wheel || WOFState != WOF_STATE::WAIT_FOR_IAP) return;
  // The bought wheel replaces the offered one before the spin, as the kept turn is recognised by
  // this pointer.
  wofData = wheel;
  GetReady();
}

void WheelOfFortune::SpinWOF() {
  Arrow->GetObject().SetActive(false);
  SpinBtn->SetInteractable(false);
  // Another wheel gets a new question. The same one keeps its own, and if its result is known it
  // turns without asking the server.
  if (untoldOfFortune->wheel != wofData) untoldOfFortune = {wofData};
  if (auto dealt = untoldOfFortune->result) return Turn(dealt);
  socketProvidor::emitSocket(socketAPI::socketAPIcommand::SPIN_WHEEL_OF_FORTUNE, untoldOfFortune->question,
                             socketDelegateEnum::SPIN_WHEEL_OF_FORTUNE);
}

void WheelOfFortune::OnReply(std::shared_ptr<convertableObjects> reply,
                             std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (auto result = ResultOf(reply, error.get())) return Turn(result);
  // As with payments, a refusal drops the wheel and silence keeps the turn for the next login. The
  // cast to void gives both branches the same type.
  reply ? void(GameState::user->wheelOfFortune = nullptr) : ComeAfterLogin();
  DestroyPopup();
  UIlogic::TellOfRefusal();
}

void WheelOfFortune::Turn(const std::shared_ptr<objectLogic::WOFResponse>& result) {
  // Stored before the wheel starts to turn, so a login in the middle of the animation can bring
  // back the same outcome.
  response = untoldOfFortune->result = result;
  GameState::user->wheelOfFortune = nullptr;
  IAPManager::NoteUse();
  Play("bonus_wheel_sound", "Sounds/fortuneWheel");
  TurnTo(Wheel, response->deg).OnDone({this, &WheelOfFortune::OnStopped});
  // Halfway through the six-second turn. OnStopped ends the drum roll.
  After(3, this, [this] {
    Play("special_sound_reel", "Slots/Sounds/long_drum_roll", 0.5f);
    Tween::Fade(BlackShadow, 1, 1);
  });
}

void WheelOfFortune::ComeAfterLogin() {
  if (untoldOfFortune->wheel != wofData) return;  // not dealt yet: the login brings it
  // Restores the kept turn and the user's wheel together, with the result if it had come, so that
  // SpinWOF finds them matching.
  ShowAfterLogin(*this, [dealt = *untoldOfFortune] {
    untoldOfFortune = dealt;
    GameState::user->wheelOfFortune = dealt.wheel;  // the lobby shows it
  });
}

void WheelOfFortune::OnStopped() {
  Utils::StopSound("special_sound_reel");
  Tween::PunchScale(Wheel->Parent(), {0.04f, 0.04f}, 1);
  Play("party_sound", "Sounds/party");
  Play("cheers", "Sounds/cheers", 0.6f);
  Play("crowd", "Slots/Sounds/crowd_large");
  After(3, this, {this, &WheelOfFortune::ShowWin});
}

void WheelOfFortune::ShowWin() {
  Play("hey", "Sounds/hey");
  for (Object* covered : {&BlackShadow->GetObject(), &WinText->GetObject(), &SpinBtn->GetObject()})
    covered->SetActive(false);
  EndPopupMultipliers->Set(
      fmt::format("{} x {} x {}:", wheelOriginAmount, response->multiplier, response->vipMultiplier));
  EndPopup->SetActive(true);
  // The collect button appears only when the amount has finished counting up.
  Action<> offerCollect{this, [this] { EndPopupCollectBtn->GetObject().SetActive(true); }};
  if (response->win > 0) return void(Utils::TweenTextEffect(EndPopupTotalAmount, response->win, 2, 0, offerCollect));
  // A win of zero or less has nothing to count up, so it is written at once and the button offered
  // straight away.
  EndPopupTotalAmount->Set(ToText(response->win, "N0"));
  offerCollect();
  log::Error("no amount on wof spin response!!!! - taking from multiplier");
}

void WheelOfFortune::ClosePopup() {
  // Blocks further presses during the outro. The coins are taken in OnRemoved and not here, so
  // they are paid however the pop-up ends.
  Get<FadeGroup>()->interactable = false;
  DestroyAfterOutro(Get<Animator>(), "FadeOut");
}

void WheelOfFortune::OnRemoved() {
  if (response) return TakeBalance(*response, {});
  if (!SpinBtn || SpinBtn->IsInteractable()) return;  // it has not been turned
  // The spin was asked for but not answered. This listener uses nothing of the pop-up, and clears
  // the user's wheel only if a reply comes.
  socketProvidor::socketDelegate(socketDelegateEnum::SPIN_WHEEL_OF_FORTUNE) = [](auto reply, auto error) {
    if (reply) GameState::user->wheelOfFortune = nullptr;
    TakeItsCoins(reply, error);
  };
}

}  // namespace UIlogic
