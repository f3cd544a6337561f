/*
 * Opens a prize pop-up for one of several records, waits for its background picture and then
 * collects the prize. initPopup turns the record into _prize and finds a design, and setPopup
 * starts the download together with a time limit. OnBackground lays out buttons and texts and
 * reveals them once the picture is there. CollectPrize then runs an action, pays on the spot or
 * asks the server, and these ways end in ClosePopup. A missing design or a picture that does not
 * come ends in DestroyPopup instead.
 */
#include "features/rewards/CollectCoinsController.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/network/WebAddress.h"
#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "records/BtnActionType.h"
#include "records/User.h"
#include "records/sales/DynamicPopup.h"
#include "screens/DynamicPopupDesignUtilis.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/GameManager.h"
#include "ui/AutoSpin.h"

using namespace objectLogic;

REGISTER_COMPONENT(CollectCoinsController);

namespace {

constexpr double BackgroundTimeLimit = 15;
constexpr Repeat Attempts{.every = 3, .times = 3};  // a picture that is lost on its way keeps no prize back

// A promotion that is not listed becomes NOT_SET, for which cPopupObject finds no design.
COLLECT_COINS_POPUP_TYPE KindOfPromotion(int promoyType) {
  switch (static_cast<PROMO_TYPE>(promoyType)) {
    case PROMO_TYPE::BUY_X_GET_Y:
    case PROMO_TYPE::BUY_X_GET_Y_CLAW:
    case PROMO_TYPE::BUY_X_GET_Y_GUARANTEED_STAMP:
    case PROMO_TYPE::BUY_X_GET_Y_ORNAMENT:
      return COLLECT_COINS_POPUP_TYPE::PROMO_BUX_X_GET_Y;
    case PROMO_TYPE::MULTIPLE_YOUR_WIN:
      return COLLECT_COINS_POPUP_TYPE::PROMO_MULTIPLE_TOUR_WIN;
  }
  return COLLECT_COINS_POPUP_TYPE::NOT_SET;
}

std::shared_ptr<UniqueIdData> Named(const std::string& uniqID) {
  return std::make_shared<UniqueIdData>(uniqID);
}

}  // namespace

// ---- Which prize, and its design

void CollectCoinsController::initPopup(const AnyData& data) {
  auto refuse = [this](const std::string& reason) {
    log::Error(reason);
    DestroyPopup();
  };
  try {
    if (!data) return refuse("Collectable popup has no object ");
    auto prize = Classify(data);
    if (!prize) return refuse("Collectable popup could not find match object ");
    _prize = std::move(*prize);
    // A record that is itself a design is used as it is. Otherwise the design is looked up by
    // _prize.kind, so _prize has to be set before this.
    auto own = data.As<CollectCoinsPopup>();
    _cPopupObject = own ? own : cPopupObject();
    if (!_cPopupObject)
      return refuse(Format("Collectable popup design for type  {0} is not found ", NameOf(_prize.kind)));
    setPopup();
  } catch (const std::exception& error) {
    refuse(error.what());
  }
}

// The first type that fits wins, so the order counts wherever one record type derives from
// another. A bare CollectCoinsPopup is tried last and becomes GENERAL, with no amount and no
// endpoint.
std::optional<CollectCoinsController::Prize> CollectCoinsController::Classify(const AnyData& data) {
  if (auto champion = data.As<CotdPrizePopup>())
    return Prize{Kind::COTD_SCORE, champion->totalWin, httpAPICommand::COLLECT_COTD_SCORE, Named(champion->uniqID)};
  if (auto result = data.As<TournamentPrizePopup>()) {
    return Prize{Kind::TOURNAMENT_PRIZE,
                 result->prize,
                 httpAPICommand::COLLECT_TOURNANET_SCORE,
                 Named(result->uniqID),
                 {{"{rank}", ToText(result->rank)}, {"{tournamentName}", result->tournamentName}}};
  }
  if (auto league = data.As<leagueScorePopup>()) {
    return Prize{Kind::LEAGUE_SCORE,
                 league->totalWin,
                 httpAPICommand::COLLECT_LEAGUE_SCORE,
                 Named(league->uniqID),
                 {{"{rank}", ToText(league->rank)}, {"{leagueName}", league->leagueName}}};
  }
  if (auto promo = data.As<PromoScorePopup>()) {
    return Prize{KindOfPromotion(promo->promoyType),
                 promo->totalWin,
                 httpAPICommand::COLLECT_PROMO_WIN,
                 Named(promo->uniqID),
                 {{"{promoName}", promo->promoName},
                  {"{orginalWin}", ToText(promo->orginalWin, "N0")},
                  {"{multiple}", ToText(promo->multiple)}}};
  }
  if (auto card = data.As<PunchCardData>())
    return Prize{Kind::PUNCHES_CARD, card->totalAmount, httpAPICommand::COLLECT_LOYALTY_PUNCH_CARD};
  // Has no endpoint, so CollectPrize closes without asking the server; a WELCOME_POPUP is paid on
  // the spot before that.
  if (auto own = data.As<objectLogic::GeneralPopup>()) return Prize{own->CollectCoinsPopupType, own->totalWin};
  if (data.As<CollectCoinsPopup>()) return Prize{Kind::GENERAL};
  return std::nullopt;
}

Shared<CollectCoinsPopup> CollectCoinsController::cPopupObject() const {
  auto& popups = GameManager::DynamicPopup;
  if (_prize.kind == Kind::NOT_SET || !popups || !popups->managerCollectCoins) return nullptr;
  // Designs are matched by the name of the kind, not by its number. Empty entries are skipped and
  // the first match is taken.
  for (auto& design : popups->managerCollectCoins->popups)
    if (design && IsSameWord(design->subType, NameOf(_prize.kind))) return design;
  return nullptr;
}

// ---- Laying it out

void CollectCoinsController::setPopup() {
  auto& image = _cPopupObject->image;
  // The layout is built only when the picture arrives, so without a usable address there would
  // never be anything to show.
  if (!image || !WebAddress::Parse(image->src)) {
    log::Warning("Collect coins popup cannot load image, ex: it has no web address");
    return DestroyPopup();
  }
  // Must be set before the download starts: OnBackground takes an empty _giveUp to mean that the
  // picture has already come, and would ignore it.
  _giveUp = After(BackgroundTimeLimit, this, {this, &CollectCoinsController::DestroyPopup});
  _fetching = Every(Attempts, this, {this, &CollectCoinsController::FetchBackground});
}

void CollectCoinsController::FetchBackground() {
  Utils::DownloadImageFromUrl(_cPopupObject->image->src,
                              {this, [this](const TexturePtr&, const SpritePtr& picture) { OnBackground(picture); }});
}

void CollectCoinsController::OnBackground(const SpritePtr& picture) {
  // An attempt can answer late, after another has already brought the picture; that answer is
  // dropped. A failed attempt is ignored while another is pending, and the last failure destroys
  // the pop-up.
  bool hasCome = !_giveUp, comesAgain = _fetching.IsPending();
  if (hasCome || (!picture && comesAgain)) return;
  if (!picture) return DestroyPopup();
  auto& image = *_cPopupObject->image;
  BgImage->SetSprite(picture);
  BgImage->GetPlace().SetSize({image.width, image.height});
  BgImage->GetPlace().SetLocalPosition({image.left, image.top});
  // Buttons and texts are laid out while the loader still covers for them, so the player does not
  // see a half-built pop-up.
  SetButtons();
  setTexts();
  Loader->GetObject().SetActive(false);
  BgImage->GetObject().SetActive(true);
  PlayParticles();
  // Ends the remaining attempts. Ending _giveUp as well keeps the time limit from destroying the
  // open pop-up, and marks the picture as come for late answers.
  _fetching.KillSilently();
  _giveUp.KillSilently();
  LeaveByItself(*this, {this, &CollectCoinsController::OnCloseClicked});
}

void CollectCoinsController::setTexts() {
  for (auto& design : _cPopupObject->texts) {
    if (!design || !design->available) continue;
    auto parent = design->parent.empty() ? nullptr : World::Find(design->parent);
    // A parent that is not named, or not found in the scene, is replaced by the background, so the
    // text still appears.
    if (!parent) parent = BgImage->GetObject();
    auto text = Object::Make(design->text, parent)->Add<Text>();
    text->GetPlace().MakeRect();
    text->align = Align::MiddleLeft;
    // Keeps a text that lies over a button from catching its taps.
    text->takesTouches = false;
    DynamicPopupDesignUtilis::SetTextDesign(*design, text, parent);
    // Set after the design is applied, so this limit holds whatever SetTextDesign has chosen.
    text->maxSize = 200;
    text->Set(replaceTextWithParams(design->text));
  }
}

void CollectCoinsController::SetButtons() {
  auto& action = _cPopupObject->buttonAction;
  // Without an action or its sprite both buttons stay as the template has them, and a designed
  // place for the close button is not applied either.
  if (!action || action->spriteName.empty()) return;
  GetButton->GetInChildren<Text>(true)->align = Align::TopCenter;
  DynamicPopupDesignUtilis::SetButton(action.Get(), GetButton);
  GetButton->GetPlace().SetLocalScale(1);
  GetButton->GetObject().SetActive(bool(action->text));
  if (action->text) {
    auto& caption = GetButton->GetInChildren<Text>(true)->GetPlace();
    caption.SetSize({GetButton->GetPlace().Width(), action->text->height});
    caption.SetLocalPosition({action->text->left, action->text->top});
  }

  // One of the two always stays, or the player could not go on.
  auto& close = _cPopupObject->buttonClose;
  if (close) CloseBtn->GetPlace().SetLocalPosition({close->left, close->top});
  CloseBtn->GetObject().SetActive(close || !action->text);
}

std::string CollectCoinsController::replaceTextWithParams(std::string text) const {
  auto words = _prize.words;
  // A GENERAL prize carries no amount, so its {totalWin} is left standing instead of being shown
  // as 0.
  if (_prize.kind != Kind::GENERAL) words["{totalWin}"] = ToText(_prize.totalWin, "N0");
  words["{name}"] = GameState::user->fname;
  std::erase(words["{name}"], '<');  // a name brings no tags
  for (auto& [place, word] : words) text = Replaced(text, place, word);
  return text;
}

void CollectCoinsController::PlayParticles() {
  if (Particles) Particles->Play();
}

// ---- Collecting

void CollectCoinsController::CollectPrize() {
  ReferencerProvider::ManagerAssetsBundle()->StartCheckingBundles();
  // Also serves as the mark that collecting has begun: OnCloseClicked reads it, and a close after
  // this does not collect a second time.
  GetButton->SetInteractable(false);
  if (_prize.kind == Kind::GENERAL) return RunAction();
  if (_prize.kind == Kind::WELCOME_POPUP) PayWin(VoraCoinsWin(_prize.totalWin), GetObject());
  if (_prize.endpoint.empty()) return ClosePopup();

  // Success and failure both close the pop-up, so a failed request does not hold the player here.
  CollectCoins({.endpoint = _prize.endpoint,
                .body = _prize.body,
                .buttons = {GetButton},
                .untilPaid = true,
                .onCollected = {this, [this](auto) { ClosePopup(); }},
                .onFailed = {this, &CollectCoinsController::ClosePopup}},
               GetObject());
  if (_prize.kind == Kind::PUNCHES_CARD) GameState::user->UpdatePunchesCount(0, 0);
}

void CollectCoinsController::RunAction() {
  auto& button = _cPopupObject->buttonAction;
  // Copied by value, and data is filled from it before ClosePopup, so the code after the closing
  // uses locals only and no member of the pop-up.
  auto action = button && button->action ? *button->action : classBtnAction();
  GeneralActionClickData data{.gameId = action.gameId, .type = action.type};
  ClosePopup();
  // Other types just close. GO_TO_GAME also needs a game: with gameId 0 nothing is opened.
  if ((action.type == BtnActionType::GO_TO_GAME && action.gameId > 0) ||
      action.type == BtnActionType::OPEN_LEAGUE_OF_STARS || action.type == BtnActionType::SHOW_SCRATCH_CARD)
    GameUtils::OpenGameActionByType(action.type, &data);
}

// A prize is the player's, whichever button they tap, if any.
void CollectCoinsController::OnCloseClicked() {
  // With the collect button still enabled, closing a prize collects it. Once collecting has begun,
  // or for GENERAL, it only closes, and the action of a GENERAL pop-up is not run.
  _prize.kind != Kind::GENERAL && GetButton->IsInteractable() ? CollectPrize() : ClosePopup();
}

void CollectCoinsController::ClosePopup() {
  if (Particles) Particles->Stop();
  OnExit();
}
