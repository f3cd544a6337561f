/*
 * Asks for the club's daily bonus, shows it, and pays it out on a click. AskForBonus reaches
 * ActivatePopup with a win handed in or with the server's answer; ActivatePopup then calls
 * OnGranted, where DailyBonusClub frees its button. The click goes through Pay to PayWin, and the
 * popup fades. If the popup is gone when the answer comes, Tell keeps the win to be shown later.
 */
#include "features/bonuses/DailyBonusClub.h"

#include "core/OfLogin.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/bonuses/DailyBonusToCollect.h"
#include "features/bonuses/OpenDailyBonusPopupCommand.h"
#include "kit/ShowUntilSeen.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ClubBonusPopup);
REGISTER_COMPONENT(DailyBonusClub);

namespace {

// The server pays it once. After a new login the balance has these coins, and a new day brings a bonus of its own.
Action<> Tell(std::shared_ptr<objectLogic::VoraCoinsWin> paid) {
  return [paid, login = Ref<PresentLogin>(PresentLogin::Get())] {
    if (!login) paid->totalVoraCoins = 0, paid->voraCoinsStr = "";
    // Within the same login it is shown in any case; after a new one, only while dailyBonus is
    // below 0.
    if (login || GameState::user->dailyBonus < 0) New<OpenDailyBonusPopupCommand>()->Tell(paid).Execute();
  };
}

}  // namespace

// The bonus is paid as it is asked for. Who waits longer than a moment goes on playing meanwhile, and is told
// afterwards.
void ClubBonusPopup::AskForBonus() {
  constexpr double LongestUnasked = 3;
  // A win that comes with the popup is already paid, so it is shown without a second request.
  if (auto paid = PopupData->prefabObject.As<objectLogic::VoraCoinsWin>()) return ActivatePopup(paid);
  auto& user = *GameState::user;
  dayText->Set(Format("DAY {0} OF {1}. Two missed days lead back to DAY 1.", user.dailyBonus + 1,
                      user.levelInfo->dailyBonus.size()));
  parentObj->SetActive(false);
  std::string complaint = ClassNameOf(*this) + ": Error collecting DailyBonus! ex -> ";
  auto request = DailyBonusToCollect(this);
  // Captures a Ref and a copy of the name, because the answer may come after the popup is gone. If
  // the popup is still there, this does nothing and showing the win is left to onCollected.
  request.pay = [popup = Ref<ClubBonusPopup>(this), name = PopupData->PopupName](auto win) {
    if (!popup) ShowUntilSeen(name, Tell(win));
  };
  request.onCollected = {this, &ClubBonusPopup::ActivatePopup};
  request.onFailed = {this, &ClubBonusPopup::DestroyPopup};
  request.failureTexts = {complaint, ClassNameOf(*this) + ": no data", complaint};
  Collect(request);
  // parentObj is still hidden if no win has been shown, so the popup leaves and a late answer
  // takes the ShowUntilSeen path in pay.
  After(LongestUnasked, this, [this] {
    if (!parentObj->IsActive()) DestroyPopup();
  });
}

void ClubBonusPopup::ActivatePopup(std::shared_ptr<objectLogic::VoraCoinsWin> win) {
  _voraCoinsWin = win;
  auto picture = PictureOfClub();
  if (!picture) {
    log::Error(ClassNameOf(*this) + ": Failed finding sprite for DailyClub popup");
    return DestroyPopup();
  }
  Utils::PlaySound("dailyBonus", "Sounds/dailyBonus");
  parentObj->SetActive(true);
  popupAnimator->SetTrigger(START);
  clubImage->SetSprite(picture);
  Utils::TweenTextEffect(coinsText, std::max<std::int64_t>(win->voraCoinsAdded, 0), 1);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, [this, win] {
                                                            if (IsUntouched())
                                                              ShowAfterLogin(PopupData->PopupName, Tell(win));
                                                          }});
  OnGranted();
}

SpritePtr ClubBonusPopup::PictureOfClub() const {
  auto& user = GameState::user;
  if (!user || !user->club) return nullptr;
  // Platinum membership goes before the club's own type. A type without an entry gives null, as
  // does a missing user or club, and ActivatePopup then closes.
  auto club = PlayState::isInPlatinumClub ? Vora::Clubs::ClubType::PLATINUM : user->club->clubEnum();
  auto found = std::ranges::find(ClubUiData, club, &ClubPicture::club);
  return found == ClubUiData.end() ? nullptr : found->sprite;
}

void ClubBonusPopup::Pay(const Ref<Object>& from) {
  // Emptied before paying, so a second call pays nothing.
  if (auto win = std::exchange(_voraCoinsWin, nullptr)) PayWin(*win, from);
}

void DailyBonusClub::initPopup(const AnyData&) {
  loaderParent->SetActive(true);
  collectBtn->OnPress.AddOnly(this, &DailyBonusClub::OnClickCollect);
  // Must come before AskForBonus: a win handed in reaches OnGranted within that call, and
  // disabling the button afterwards would leave it dead.
  collectBtn->SetInteractable(false);
  AskForBonus();
}

void DailyBonusClub::OnGranted() {
  loaderParent->SetActive(false);
  collectBtn->SetInteractable(true);
}

void DailyBonusClub::OnClickCollect() {
  constexpr double CoinsFly = 3.25;
  if (std::exchange(_clickedCollect, true)) return;
  collectBtn->SetInteractable(false);
  Pay(collectBtn->GetObject());
  // The popup waits 3.25 seconds for the coins and then fades for 0.5, so it is destroyed about
  // 3.75 seconds after the click.
  After(CoinsFly, this, [this] {
    popupAnimator->SetTrigger(END);
    Tween::Fade(cnvs, 0, 0.5).OnDone({this, &PopupBase::DestroyPopup});
  });
}
