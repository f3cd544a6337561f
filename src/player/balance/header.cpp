#include "player/balance/header.h"

#include "core/StartState.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Particles.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/HeaderVipPointsBalance.h"
#include "player/balance/HighestLevel.h"
#include "player/balance/Neighbours.h"
#include "player/balance/PickUpObject.h"
#include "player/balance/SeenPlace.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/StoreBonusService.h"
#include "records/PlayState.h"
#include "records/slots/SpinRecords.h"
#include "screens/LevelUp.h"
#include "services/Analytics.h"
#include "services/BigNumberService.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace UIlogic {

using Vora::Analytics::AnalyticType;

REGISTER_COMPONENT(header);

void header::OnCreated() {
  if (!instance) instance = this;
  StartState::OnUserReLogin.Add(this, &header::userReLogin);
  VoraSceneManager::MovedScene.Add(this, [this](auto&) { HandleSceneChange(); });
  VoraSceneManager::MoveSceneFailed.Add(this, &header::HandleSceneChangeFailed);
  SetButtons();
}

void header::OnStart() {
  SetReturnToLobby(true);
  VoraSceneManager::MovedScene.Add(this, [this](auto&) { OnMovedScene(); });
  OnMovedScene();
  _fill = Start(this, setUserOnHeader());
}

// The login has told the balance, and may even be another player's: nothing from before it counts.
void header::userReLogin() {
  UpdateVoraCoinsCommand::DropWaiting();
  _fill.Stop();
  _fill = Start(this, setUserOnHeader());
}

Routine header::setUserOnHeader() {
  co_await Until([] { return GameManager::LoadingComplete; });
  auto user = GameState::user;
  if (!user) co_return;
  voraCoinsTween.Kill();
  _coinBalanceHeader->SetCoinTotalAmount(BigNumberService::Instance().GetCoinsString());
  if (user->level) ShowLevelNumber(user->level->levelNumber);
  if (auto& info = user->levelInfo; info && user->level) {
    double span = double(info->xpToNextLevel) - double(info->startXP);
    UpdateLevelFill(span > 0 ? (double(user->level->experiencePoints) - double(info->startXP)) / span : 0);
  }
  OnFilled();
  StoreBonusService::Instance().SetBonusStore(false);
}

// ---- The balance ----

void header::UpdateVoraCoins(std::int64_t total) {
  log::logMsg(LogLevel::Log, Format("<color=#FFD700>COINS</color> got total {0:N0}", total));
  if (total < 1)
    return log::Error("we got a {0} sum, this is most likely an error, ignoring request.\nStackTrace -> {1}", total,
                      "header.UpdateVoraCoins");
  auto user = GameState::user;
  if (!user || !user->winnings) return log::Error("No user on GameManager (Update Vora Coins)");
  BigNumberService::IsQuintillionQualified() ? CoinLedger::ShowAll() : CoinLedger::ShowTotal({total});
  ShowBalance();
}

void header::UpdateVoraCoins(const std::string& total) {
  log::logMsg(LogLevel::Log, "<color=#FFD700>COINS</color> got total " + total);
  if (auto balance = objectLogic::Balance::Of(0, total)) CoinLedger::ShowTotal(*balance);
  ShowBalance();
}

void header::ShowBalance() {
  if (!GameState::user || !GameState::user->winnings) return;
  auto balance = CoinLedger::Shown();
  UpdateVoraCoinsCommand::DropWaiting();
  if (balance.coins == StoredBalance() && BigNumberService::IsQuintillionQualified() != balance.text.empty()) return;
  BigNumberService::Instance().SetQuintillionQualification(!balance.text.empty());
  balance.text.empty() ? TakeTotal(balance.coins.ToInt64()) : TakeText(balance);
  OnBalance();
}

Decimal header::StoredBalance() {
  auto& user = GameState::user;
  if (!user || !user->winnings) return 0;
  auto& text = user->winnings->voraCoinsStr;
  auto balance =
      objectLogic::Balance::Of(user->winnings->voraCoins, BigNumberService::IsQuintillionQualified() ? text : "");
  return balance ? balance->coins : 0;
}

void header::TakeTotal(std::int64_t total) {
  auto user = GameState::user;
  auto previous = std::exchange(user->winnings->voraCoins, total);
  if (instance) instance->ShowCoins(previous, total);
  bool isTrillionaire = user->club && user->club->clubEnum() == Vora::Clubs::ClubType::TRILLIONAIRE;
  if (previous < total && !isTrillionaire) neighbours::checkClubMilestone(previous, total);
  VoraCoinsValueChanged(previous, total);
  CheckCoinsStatus();
}

// The number stays in step, for the spin after which it holds the balance again.
void header::TakeText(const objectLogic::Balance& total) {
  auto& wallet = GameState::user->winnings;
  wallet->voraCoinsStr = total.text;
  wallet->voraCoins = std::min(total.coins, Decimal(std::numeric_limits<std::int64_t>::max())).ToInt64();
  if (!instance) return;
  instance->voraCoinsTween.Kill();
  instance->_coinBalanceHeader->SetCoinTotalAmount(total.text);
}

void header::ShowCoins(std::int64_t previous, std::int64_t total) {
  voraCoinsTween.Kill();
  auto show = [this](std::int64_t coins) { _coinBalanceHeader->SetCoinTotalAmount(coins); };
  show(std::min(previous, total));
  if (previous < total) voraCoinsTween = Tween::Number(this, previous, total, 2, show);
}

void header::VoraCoinsChangeEvent(std::int64_t total, const std::string& text) {
  if (!GameState::user) return log::Error("no user on game manager (Vora Coins Change)");
  text.empty() ? UpdateVoraCoins(total) : UpdateVoraCoins(text);
}

void header::UpdateVoraCoinsDelta(std::int64_t change) {
  CoinLedger::ShowChange(change, {});
  ShowBalance();
}

void header::CheckCoinsStatus() {
  constexpr int Services = AnalyticType::AnalyticsService | AnalyticType::PushEvents;
  if (!GameState::user || !GameState::user->winnings) return;
  auto coins = GameState::user->winnings->voraCoins;
  if (coins <= 999'999) neighbours::sendOutsideEvent({"ALMOST_OUT_OF_COINS", Services});
  if (coins == 0) neighbours::sendOutsideEvent({"OUT_OF_COINS", Services});
}

// ---- The level ----

void header::UpdateLevel(const Shared<objectLogic::UserLevel>& level) {
  if (!level) return;
  _fillTween.Kill();
  _fillTween = Tween::Value(this, levelFill->Fill(), level->experiencePercent / 100, 1,
                            [this](double share) { UpdateLevelFill(share); });
  XPParticles->Play();
  if (_latestLevelNum < level->levelNumber) ShowLevelNumber(level->levelNumber);
  VipPointsBalanceUI()->ShowNewest();
  OnUpdateLevel();
}

void header::ShowLevelNumber(int level) {
  _latestLevelNum = level;
  levelNumber->Set("LVL " + ToText(level, "N0"));
}

void header::UpdateLevelFill(float share) {
  levelFill->SetFill(share);
  levelFillEdge->place.SetLocalX(levelFill->Fill() * levelFill->GetPlace().Width() - 13);
}

void header::ShowLevelUp(bool withoutVisual) {
  if (!GameState::user || !GameState::user->levelInfo) return;
  auto info = GameState::user->levelInfo;
  if (_latestLevelNum < info->levelNum) ShowLevelNumber(info->levelNum);  // a purchase tells no more than this
  if (!withoutVisual) LevelUp->ShowLevelUp(info);
  OnLevelUp(info);
}

// ---- Buttons ----

void header::SetButtons(const std::string& unlockedUI) {
  if (!unlockedUI.empty()) return;
  auto bind = [this](const Ref<Button>& button, auto press) {
    button->OnPress.RemoveAll();
    button->OnPress.Add(this, press);
  };
  bind(SettingsButton, &header::OpenSettings);
  bind(XPButton, &header::ShowXPTooltip);
  bind(CoinsBalanceClickableArea, [] { neighbours::openCoinStore(); });
  bind(CoinStoreButton, [this] {
    neighbours::openCoinStore();
    Utils::DoPressAnimation(CoinStoreButton);
  });
  bind(HotSaleButton, [this] {
    OpenSale();
    Utils::DoPressAnimation(HotSaleButton);
  });
}

void header::OpenSettings() {
  Utils::DoPressAnimation(SettingsButton);
  if (PopupManager::CheckForPopupCountByName("SETTINGS") > 0) return;
  PopupManager::AddAndShowNextPopup(Popup::New()
                                        ->WithParent(MainCanvas::instance->GetObject())
                                        ->WithPrefabResourcePath(SettingsPrefab)
                                        ->WithNotification(PopupShowNotification::All)
                                        ->WithName("SETTINGS"));
}

void header::OpenSale() {
  neighbours::openSaleOfTopBar();
}

void header::ShowXPTooltip() {
  if (xpTooltipSequence.IsActive()) return;
  XPTooltip->Find("words")->SetActive(!IsAtHighestLevel());
  XPTooltip->Find("wordsAtTheTop")->SetActive(IsAtHighestLevel());
  XPTooltip->SetActive(true);
  xpTooltipSequence = Sequence(this)
                          .Append(Tween::MoveLocalY(XPTooltip, -225, 0.5).Ease(Ease::OutBack))
                          .Wait(5)
                          .Append(Tween::MoveLocalY(XPTooltip, 100, 0.5).Ease(Ease::InBack))
                          .OnDone([this] { XPTooltip->SetActive(false); });
}

void header::SetReturnToLobby(bool reload) {
  _backButton->OnPress.RemoveAll();
  _backButton->OnPress.Add(this, [this, reload] {
    Utils::DoPressAnimation(_backButton);
    if (!ShownScene::IsSlot()) PlayState::isInHighRollersLounge = false;  // or the way home would lead back in
    ReturnToLobby(reload);
  });
}

void header::ReturnToLobby(bool reload) {
  Utils::PlaySound("press");
  OnClickReturnedToLobbyBtn(reload);
  if (!reload || ShownScene::IsLobby()) return;
  neighbours::sendOutsideEvent(
      {"RETURN_TO_LOBBY", AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents});
  VoraSceneManager::SwitchScene(MainScene::lobby);
}

void header::SetActiveHomeButton(bool isActive) {
  _isHomeAllowed = isActive;
  _backButton->SetInteractable(_isHomeAllowed && !_isHomeKept);
}

void header::KeepHomeButton(bool isKept) {
  if (isKept != std::exchange(_isHomeKept, isKept)) SetActiveHomeButton(_isHomeAllowed);
}

void header::OnMovedScene() {
  _backButton->GetObject().Parent()->SetActive(!ShownScene::IsLobby());
  _backButton->Get<Image>()->SetSprite(PlayState::isInQuestSlot ? _returnButtonSprite : _homeButtonSprite);
}

// ---- Where it is drawn ----

void header::ChangeTopBarLayer(const std::string& layer, int order) {
  auto canvas = Get<Canvas>();
  if (!canvas) return;
  canvas->layer = {layer, order};
  for (auto& object : topBarObjects) {
    if (!object) continue;
    if (auto particles = object->Get<Particles>()) particles->layer.name = layer;
    if (auto nested = object->Get<Canvas>()) nested->layer.name = layer;
  }
}

std::string header::GetCurrentLayerName() const {
  auto canvas = Get<Canvas>();
  return canvas ? canvas->layer.name : "";
}

// ---- For machines and features ----

void header::SetMaxBetSaga(bool isActive) {
  neighbours::setMaxBetSaga(isActive);
}

void header::SetScriptedScripts(const std::vector<objectLogic::ScriptedSpin>& spins) {
  neighbours::setScriptedScripts(spins);
}

void header::CreatePickUpObject(const Ref<Object>& start, const SpritePtr& sprite, const Ref<Object>& target, int count,
                                bool rotate) {
  try {
    for (int made = 0; made < count; ++made) {
      auto pickUp = getPickUpObject();
      if (!pickUp) return;
      if (start) pickUp->GetPlace().SetWorldPosition(SeenPlace(*start, pickUp->GetObject()));
      pickUp->InitObject(sprite, target, rotate);
    }
  } catch (const std::exception& error) {
    log::Error("{0}: Error creating a PickUp Object animation! ex -> {1}", "header", ExceptionText(error));
  }
}

Ref<PickUpObject> header::getPickUpObject() {
  for (auto& each : pickUpObjectsList)
    if (each && !each->GetObject().IsActiveInScene()) return each;
  try {
    if (!PickUpGameObject) PickUpGameObject = Resources::LoadTemplate("Prefab/PickUpObject");
    return pickUpObjectsList.emplace_back(Object::Copy(PickUpGameObject, flights)->Get<PickUpObject>());
  } catch (const std::exception& error) {
    log::Error("{0}: Error getting 'PickUpObjectRigidbody' object! ex -> {1}", "header", ExceptionText(error));
    return {};
  }
}

}  // namespace UIlogic
