/*
 * Chooses a banner template and an amount for a tile, puts a copy on the tile and keeps its number
 * growing. A banner stores just its starting amount and adds the shared tick count when it draws,
 * so the banners advance together. One repeating job raises that count about ten times a second,
 * once StartCounting has been called and while banners listen. The amount is the entry's personal
 * jackpot if that is at least 1, and otherwise follows from rules applied to the player's default
 * bet.
 */
#include "slots/tiles/LobbyJackpotsManager.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "services/Pictures.h"
#include "slots/tiles/LobbySlotIcon.h"

REGISTER_COMPONENT(LobbyJackpotObject);
REGISTER_COMPONENT(LobbyJackpotsSO);
REGISTER_COMPONENT(LobbyJackpotsManager);

namespace {

// A 64-bit integer ends near 9.22e18, which leaves about 2.2e17 for the ticks that are added on
// top.
constexpr std::int64_t LargestJackpot = 9'000'000'000'000'000'000;  // leaves the counter its room

bool IsOnScreen(const Object& object) {
  Box screen{ScreenToWorld({0, 0}), ScreenToWorld(Screen::Size())};
  // A banner that overlaps the screen in part still counts as visible.
  return object.IsActiveInScene() && !screen.Intersect(object.place.WorldBox()).IsEmpty();
}

Ref<LobbyJackpotObject> PutOnTile(const Ref<LobbyJackpotObject>& prefab, std::int64_t amount, LobbySlotIcon& tile) {
  auto banner = Object::Copy(prefab, tile.GetLobbySlotIconTransform());
  banner->GetObject().SetIndex(1);
  banner->SetJackpot(amount);
  return banner;
}

}  // namespace

// ---- One banner

void LobbyJackpotObject::OnCreated() {
  LobbyJackpotsManager::JackpotCountUpdate.Add(this, &LobbyJackpotObject::OnCount);
}

void LobbyJackpotObject::SetJackpot(std::int64_t amount) {
  _label = GetInChildren<Text>(true);
  if (!_label) {
    log::Error("LobbyJackpotObject: error setting lobby jackpot object!");
    return GetObject().SetActive(false);
  }
  _currentJackpot = std::min(amount, LargestJackpot);
  Show();
}

void LobbyJackpotObject::Show() {
  _label->Set(Format("{0:n0}", _currentJackpot + LobbyJackpotsManager::Ticks()));
}

void LobbyJackpotObject::OnCount(int) {
  // Ticks that come before SetJackpot has found a label are ignored, and hidden banners skip the
  // work. They lose nothing, as Show reads the shared count and is right again at the next tick in
  // view.
  if (_label && IsOnScreen(GetObject())) Show();
}

void LobbyJackpotObject::SetCustomJackpotImage(const std::string& address) {
  // The banner is hidden if its picture does not come.
  if (auto picture = Get<Image>())
    Utils::DownloadImageFromUrl(address, picture, {this, [this](bool hasCome) { GetObject().SetActive(hasCome); }},
                                false);
}

// ---- Which banner, and which amount

Ref<LobbyJackpotObject> LobbyJackpotsManager::SetJackpotBanner(const objectLogic::Slot& entry, LobbySlotIcon& tile) {
  try {
    // An absent amount compares as smaller than 1 and so falls through to the rules.
    if (entry.personalJackpotAmount >= 1) return PersonalBanner(entry, tile);
    if (!entry.JackpotLobby || !GameState::user || !GameState::user->levelInfo) return {};
    return BannerOfType(0, AmountByRules(*entry.JackpotLobby, GameState::user->levelInfo->defaultBet), tile);
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, "LobbyJackpotsManager: Error setting personal jackpot");
    return {};
  }
}

Ref<LobbyJackpotObject> LobbyJackpotsManager::PersonalBanner(const objectLogic::Slot& entry, LobbySlotIcon& tile) {
  std::int64_t amount = *entry.personalJackpotAmount;
  // A banner made for this machine wins over the type and the picture that the entry asks for.
  if (_lobbyJackpotsDataSO)
    for (auto& own : _lobbyJackpotsDataSO->LobbySlotJackpots)
      if (own.GameID == entry.id) return PutOnTile(own.JackpotPrefab, amount, tile);

  auto asked = entry.jackpotObject;
  if (!asked)
    return BannerOfType(entry.isFlamingLink == true ? 2 : entry.isFlamingLinkSingle == true ? 1 : 0, amount, tile);
  if (asked->jackpotImageURL.empty()) return BannerOfType(asked->jackpotType, amount, tile);
  auto banner = BannerOfType(0, amount, tile);
  if (banner) banner->SetCustomJackpotImage(asked->jackpotImageURL);
  return banner;
}

Ref<LobbyJackpotObject> LobbyJackpotsManager::BannerOfType(int type, std::int64_t amount, LobbySlotIcon& tile) {
  if (type < 0 || type >= std::ssize(JackpotsObjectsArray)) {
    log::Error("{0}: Provided bad jackpot index {1}, reverting to 0", ClassName(*this), type);
    // With three templates, type 3 falls back to 0. With none, at() throws and SetJackpotBanner
    // returns no banner.
    type = 0;
  }
  if (auto prefab = JackpotsObjectsArray.at(type)) return PutOnTile(prefab, amount, tile);
  log::Error("{0}: Missing Jackpot Type {1}", ClassName(*this), type);
  return {};
}

// With minBet 0.5, a default bet of 1000 and no linesNum, 50 lines give 25000. If rounding leaves
// that unchanged, the line bet is 500; a rate of 100 makes the ratio 5, and a value of 10000 then
// gives 50000, provided the limits allow 5.
std::int64_t LobbyJackpotsManager::AmountByRules(const objectLogic::JackpotLobby& rules, std::int64_t defaultBet) {
  int lines = rules.linesNum > 0 ? rules.linesNum : 50;
  std::int64_t lineBet = Utils::roundJackpotNumber(rules.minBet * static_cast<double>(defaultBet) * lines) / lines;
  double ratio = static_cast<double>(lineBet) / static_cast<double>(rules.rate);
  if (ratio > rules.maxRate) ratio = rules.maxRate;
  if (ratio < rules.minRate) ratio = rules.minRate;
  // Written as a negation so that a ratio that is not a number, as from 0 / 0, also gives 0.
  if (!(ratio >= 1) || rules.value <= 0) return 0;
  // Compares by division because the product could overflow: a ratio of 1e10 and a value of 1e9
  // would give 1e19.
  if (ratio >= static_cast<double>(LargestJackpot) / static_cast<double>(rules.value)) return LargestJackpot;
  return static_cast<std::int64_t>(ratio) * rules.value;
}

// ---- The counter

void LobbyJackpotsManager::StartCounting() {
  // A second call must not reset the count, or the shown jackpots would drop.
  if (_counting) return;
  _counter = 0;
  JackpotCount();
  // Not bound to the object: the lounges show banners while the lobby is hidden.
  _counting = Every({.every = 0.1, .first = 0.1}, nullptr, {this, &LobbyJackpotsManager::JackpotCount});
}

void LobbyJackpotsManager::JackpotCount() {
  // Without listeners the count stands still.
  if (JackpotCountUpdate.HasListeners()) JackpotCountUpdate(++_counter);
}
