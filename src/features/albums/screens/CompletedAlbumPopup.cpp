/*
 * Has the server score a finished album, celebrates the win and moves the album to its next round.
 * initPopup fills the window and calls Score, whose win goes both to the local take, which begins
 * the next round, and to onScoreAlbum, which reveals the window. The coins are paid when a popup
 * that has celebrated is removed, or directly in take when the popup is already gone.
 */
#include "features/albums/screens/CompletedAlbumPopup.h"

#include "engine/content/Describe.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampsAlbumController.h"
#include "kit/Collect.h"
#include "kit/OnePress.h"
#include "kit/PlayerWaits.h"
#include "kit/ShowUntilSeen.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/albums/AlbumRecords.h"
#include "screens/ConnectionPopups.h"
#include "sound/SoundComponents.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(CompletedAlbumPopup);
REGISTER_COMPONENT(GoldenRoundPopup);

namespace {

void Pay(const objectLogic::VoraCoinsWin& win) {
  New<SetVoraCoinsCommand>()->WithTotalVoraCoins(win.totalVoraCoins).WithVoraCoinsStr(win.voraCoinsStr).Execute();
}

// The golden round is announced only after a round that wasn't golden. The counter moves only if
// the answer names a next round.
void BeginNextRound(const objectLogic::VoraCoinsWin& win, bool wasGolden) {
  auto& album = StampsAlbumController::instance;
  if (!wasGolden) ShowUntilSeen(GoldenRoundPopup::NAME, [&album] { album->ShowGoldenRoundPopup(); });
  if (auto& next = win.advanceAlbumToNextRoundInfo) album->UpdateAlbumRound(next->albumRoundCounter);
}

}  // namespace

void CompletedAlbumPopup::initPopup(const AnyData& data) {
  auto album = data.As<objectLogic::StampsAlbumResponse>();
  if (!album) return OnExit();
  _totalWin = album->totalWin;
  WinAmountText->Set(AlbumHelp::PrizeText(album->totalWin, album->totalWinStr));
  OnOnePress(CloseButton, this, {this, &CompletedAlbumPopup::DestroyPopup});
  _isGolden = StampsAlbumController::instance->IsGoldenRoundActive();
  if (_isGolden) UseGoldenRibbons();
  // Runs only after the second refusal: the outer Score gets a callback that scores again, and
  // that one gets giveUp.
  auto giveUp = [this] {
    OnExit();
    UIlogic::TellOfRefusal();
  };
  Score({this, [=, this] { Score({this, giveUp}); }});  // what the server has told in vain it tells again
}

void CompletedAlbumPopup::Score(Action<> onFailed) {
  // The popup is held as a Ref and the flag as a copy, so the answer can still be handled after
  // the popup has gone.
  auto take = [popup = Ref(this), wasGolden = _isGolden](Win win) {
    BeginNextRound(*win, wasGolden);
    // A popup that is still there pays in OnRemoved instead, so the balance isn't set from both
    // places.
    if (!popup) Pay(*win);
  };
  auto celebrate = [this, wait = PlayerWaits()](Win win) { onScoreAlbum(win); };
  Collect<objectLogic::VoraCoinsWin>({.endpoint = httpAPICommand::SCORE_STAMPS_ALBUM,
                                      .pay = take,
                                      .onCollected = {this, celebrate},
                                      .onFailed = std::move(onFailed)});
}

void CompletedAlbumPopup::UseGoldenRibbons() {
  for (auto& ribbon : _backRibbonImages) ribbon->SetSprite(_backRibbonSprite);
  _frontalRibbonImages.at(0)->SetSprite(_leftFrontalRibbonSprite);
  _frontalRibbonImages.at(1)->SetSprite(_rightFrontalRibbonSprite);
}

void CompletedAlbumPopup::onScoreAlbum(Win win) {
  _coinsWin = win;
  parentObj->SetActive(true);
  parentObj->Get<Animator>()->SetTrigger(START);
  // Without a positive total the text from initPopup stays as it is.
  if (_totalWin > 0) Utils::TweenTextEffect(WinAmountText, _totalWin, 2);
  Fanfare::Play(AlbumCompletedMusic, GetObject());
  AlbumHelp::PlayAfter(1.2, this, AlbumCompletedStampSound);
  AlbumHelp::PlayAfter(2, this, AlbumCompletedFireworksSound);
  AlbumHelp::PlayAfter(3, this, AlbumCompletedCoinsFlySound);

  DialogResponse(true);
  PopupManager::RemoveFromQueues("STAMP_REDEEM_POPUP");  // its duplicates are gone
  NobodyWaits unseen;                                    // the player celebrates
  AlbumHelp::Refresh();
}

// The coins reach the top bar however it goes.
void CompletedAlbumPopup::OnRemoved() {
  // _coinsWin is empty until the score has come, so closing before that pays nothing here.
  if (_coinsWin && World::IsRunning()) Pay(*_coinsWin);
}

void GoldenRoundPopup::initPopup(const AnyData&) {
  _popupAnimator->SetTrigger(START);
  _button->OnPress.Add(this, [this] {
    // A second press during the outro would start it again.
    _button->SetInteractable(false);
    DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
  });
}
