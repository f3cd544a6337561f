/*
 * Keeps the tables of pictures for prizes, missions and teams and finds sprites in them by type
 * and number. Built-in tables are loaded at the start, and tables from asset bundles may replace
 * them once the managers have arrived. Pictures named by the server are then written over single
 * prize and mission entries. For prizes this waits until the design data is there and no first
 * bundle is still on its way, since a new table would drop what was written into the old one.
 */
#include "player/prizes/IconsManager.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/prizes/EnvelopeResourceService.h"
#include "player/prizes/Neighbours.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/design/AppDesign.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/prizes/TaskIcons.h"
#include "services/Pictures.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/InitScript.h"
#include "shell/startup/Neighbours.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(IconsManager);

namespace {

constexpr const char* Me = "IconsManager";

// Lets a lookup log and return null in one statement. The name of this class is passed as {0}, so
// the caller's own values start at {1}.
template <class... Values>
SpritePtr Missing(std::string_view pattern, const Values&... values) {
  log::Error(pattern, Me, values...);
  return nullptr;
}

// The first element whose member has this value, or none.
template <class List, class Member, class Value>
auto* FindBy(List& list, Member member, const Value& value) {
  // The pointer leads into the list itself, so callers can write through it, but it must not be
  // kept once the list grows.
  auto found = std::find_if(list.begin(), list.end(), [&](auto& each) { return each.*member == value; });
  return found == list.end() ? nullptr : &*found;
}

template <class Table>
auto* EntriesOf(Table& table, AvailablePrizes type) {
  // Null means the type has no list at all, which callers treat differently from an empty list.
  auto* list = FindBy(table, &AvailablePrizeSpriteList::PrizeType, type);
  return list ? &list->SpriteListForPrize : nullptr;
}

template <class Table>
Ref<Table> TableOn(const Ref<Object>& asset, const char* name) {
  // A null asset and one of the wrong type end the same way, logged and null, so handlers need
  // only one test.
  auto table = asset ? asset->Get<Table>() : nullptr;
  if (!table) Missing("{0} - The scriptable object from the bundle is not on {1} type", name);
  return table;
}

template <class Table>
Ref<Table> BuiltInTable(const std::string& name) {
  return Resources::LoadTemplate(IconsManager::AVAILABLE_PRIZES_SPRITES_DATA_SO_PATH + name)->Get<Table>();
}

}  // namespace

// ---- Prizes

SpritePtr IconsManager::GetAvailablePrizeSprite(AvailablePrizes type, int id) const {
  auto* entries = EntriesOf(_availablePrizeSpritesDataSo, type);
  // A type without a list is no error and gives null silently; a number out of range or an empty
  // entry is logged.
  if (!entries) return nullptr;
  // Numbers start at 1: in a list of four, 1 reads element 0, 4 reads the last and 5 is refused.
  if (id < 1 || id > std::ssize(*entries)) {
    return Missing("{0}: An Exception Was Thrown In {1} Method, ex -> {2}", "GetAvailablePrizeSprite",
                   Format("{0} has no picture {1}", NameOf(type), id));
  }
  if (auto& sprite = (*entries)[id - 1].Sprite) return sprite;
  return Missing("{0}: Couldn't Find Sprite For Type => {1} And ID => {2}", NameOf(type), id);
}

SpritePtr IconsManager::GetDynamicPrizeSprite(int index) const {
  return DynamicAvailablePrizesSO::GetDynamicSprite(_dynamicAvailablePrizeSpritesDataSo, index);
}

SpritePtr IconsManager::GetScratchCardSprite(AvailablePrizes scratchCardType, int id) const {
  // The old card ignores the id. A type that is no scratch card throws instead of giving null.
  if (scratchCardType == AvailablePrizes::SCRATCHCARD) return First(scratchCardType);
  if (scratchCardType == AvailablePrizes::NEW_SCRATCH_CARD) return GetAvailablePrizeSprite(scratchCardType, id);
  throw std::invalid_argument("scratchCardType");
}

SpritePtr IconsManager::GetCoinsSprite(int index) const {
  // This index starts at 0, the table's numbers at 1, so index 0 asks for picture 1.
  return GetAvailablePrizeSprite(AvailablePrizes::COINS, index + 1);
}
SpritePtr IconsManager::GetCoinsBagSprite() const {
  return First(AvailablePrizes::COINSMULTI);
}
SpritePtr IconsManager::GetXPSprite() const {
  return First(AvailablePrizes::MULTIXP);
}
SpritePtr IconsManager::GetVoucherSprite() const {
  return First(AvailablePrizes::VOUCHER);
}
SpritePtr IconsManager::GetCannonBallsSprite() const {
  return First(AvailablePrizes::CANNON_BALLS);
}
SpritePtr IconsManager::GetPiggySprite() const {
  return First(AvailablePrizes::PIGGY);
}
SpritePtr IconsManager::GetCollectableSprite() const {
  return First(AvailablePrizes::COLLECTABLE);
}
SpritePtr IconsManager::GetMgKeySprite() const {
  return First(AvailablePrizes::MINI_GAMES_KEY);
}
SpritePtr IconsManager::GetSwapTokenSprite() const {
  return First(AvailablePrizes::SWAP_TOKEN);
}
SpritePtr IconsManager::GetMainBarSprite() const {
  return First(AvailablePrizes::MAIN_BAR);
}
SpritePtr IconsManager::GetSecondaryBarSprite() const {
  return First(AvailablePrizes::SECONDARY_BAR);
}
SpritePtr IconsManager::GetQuestPointsSprite() const {
  return First(AvailablePrizes::QUEST_POINTS);
}

SpritePtr IconsManager::GetLuckyClawSprite(int clawType) const {
  return GetAvailablePrizeSprite(AvailablePrizes::LUCKY_CLAW, clawType);
}

SpritePtr IconsManager::GetLuckyClawSprite(const objectLogic::AvailablePrizesData& prize) const {
  // A prize without a claw id gets no picture, and nothing is logged.
  return prize.clawId ? GetLuckyClawSprite(*prize.clawId) : nullptr;
}

SpritePtr IconsManager::GetWildGenieSprite(WildGenieType genie) const {
  // The enum's value is the picture number, so the order of the pictures in the table has to
  // follow the values of WildGenieType.
  return GetAvailablePrizeSprite(AvailablePrizes::GENIE_STAMP, static_cast<int>(genie));
}

SpritePtr IconsManager::GetVipBadgeIconByIndex(int rank) const {
  // Ranks start at 0, unlike the picture numbers of prizes.
  if (rank >= 0 && rank < std::ssize(_vipBadges)) return _vipBadges[rank];
  log::Warning("{0}: Couldn't find VIP Badge sprite for rank ID of = {1}!", Me, rank);
  return nullptr;
}

// ---- Envelopes

SpritePtr IconsManager::GetEnvelopeSprite(int envelopeID, int envelopeTypeId, bool isWanted) const {
  auto type = static_cast<EnvelopeType>(GetEnvelopeType(envelopeID, envelopeTypeId));
  // When the type has no picture, an ordinary envelope is shown instead, even if a wanted one was
  // asked for.
  if (auto sprite = GetEnvelopeSprite(type, isWanted)) return sprite;
  Missing("{0}: Couldn't Find Sprite For envelopeTypeId = {1} Or envelopeID = {2}", envelopeTypeId, envelopeID);
  return First(AvailablePrizes::ENVELOPE);
}

SpritePtr IconsManager::GetEnvelopeSprite(EnvelopeType type, bool isWanted) const {
  // Wanted envelopes have a list of their own with its own numbering, so the number and the list
  // must both follow isWanted.
  int id = GetEnvelopeIdConversion(static_cast<int>(type), isWanted);
  if (auto sprite = GetAvailablePrizeSprite(isWanted ? AvailablePrizes::WANTED_STAMPS : AvailablePrizes::ENVELOPE, id))
    return sprite;
  return Missing("{0}: Couldn't find sprite for envelope type {1} (Wanted: {2})", NameOf(type), isWanted);
}

int IconsManager::GetEnvelopeType(int envelopeID, int envelopeTypeId) {
  // A type that is given wins over the lookup. An envelope the service does not know, or not yet,
  // becomes type 0, which is no valid picture number and so leads to the fallback in
  // GetEnvelopeSprite.
  if (envelopeTypeId > 0) return envelopeTypeId;
  auto* known = FindBy(EnvelopeResourceService::Instance().Envelopes(), &objectLogic::Envelope::envelopeId, envelopeID);
  return known ? std::max(known->typeId, 0) : 0;
}

// Wanted envelopes begin with those of one star.
int IconsManager::GetEnvelopeIdConversion(int id, bool isWanted) {
  // Wanted type 10 becomes picture 1 and 12 becomes 3; 9 and below fall out of range.
  return isWanted ? id - 9 : id;
}

std::pair<std::vector<SpritePtr>, std::vector<int>> IconsManager::GetEnvelopePackageData(int packageId) const {
  std::vector<SpritePtr> sprites;
  std::vector<int> counts;
  for (auto& package : neighbours::envelopePackages()) {
    if (!package || package->id != packageId) continue;
    for (auto& each : package->envelopeList) {
      // Type 0 makes GetEnvelopeType look the type up by the envelope's id. A sprite and its count
      // are added together, even if the sprite is null, so that equal positions belong together.
      sprites.push_back(GetEnvelopeSprite(each.envelopeId, 0));
      counts.push_back(each.count);
    }
    break;
  }
  // A package that exists but lists no envelopes is reported here as well.
  if (sprites.empty()) Missing("{0}: Couldn't find envelope package ID = {1}!", packageId);
  return {sprites, counts};
}

// ---- Missions

SpritePtr IconsManager::MissionIconSettings::GetSpriteVariation(int variation) const {
  auto* entry = FindBy(sprites, &SpriteVariations::variation, variation);
  return entry ? entry->missionSprite : nullptr;
}

void IconsManager::MissionIconSettings::SetSpriteVariation(int variation, SpritePtr sprite) {
  // An entry with this variation is overwritten, otherwise one is added, so a variation does not
  // occur twice through this method.
  auto* entry = FindBy(sprites, &SpriteVariations::variation, variation);
  (entry ? *entry : sprites.emplace_back()) = {std::move(sprite), variation};
}

SpritePtr IconsManager::GetMissionSpriteByID(int id, int variation) const {
  // A mission that lacks the variation asked for gets the fallback, not another of its variations.
  auto sprite = GetMissionSpriteByIDLocally(id, variation);
  return sprite ? sprite : GetMissionsIconsFallbackSprite(id);
}

SpritePtr IconsManager::GetMissionSpriteByIDLocally(int id, int variation) const {
  auto* settings = FindBy(_missionsIcons, &MissionIconSettings::missionID, id);
  return settings ? settings->GetSpriteVariation(variation) : nullptr;
}

SpritePtr IconsManager::GetMissionIconByName(const std::string& name) const {
  for (auto& sprite : localMissionSprites)
    if (sprite && sprite->name == name) return sprite;
  return nullptr;
}

SpritePtr IconsManager::GetMissionsIconsFallbackSprite(int id) const {
  // No fallback at all is an error; using the one there is only a warning.
  if (!_missionsIconsFallbackSprite) {
    return Missing(
        "{0}: GetMissionSpriteByID() - Sprite For Requested ID = {1} Was Not Found And No Fallback Sprite Configured "
        "In The Inspector",
        id);
  }
  log::Warning("{0}: {1} - Sprite For Requested ID = {2} Was Not Found, Using {3} Fallback", Me, "GetMissionSpriteByID",
               id, _missionsIconsFallbackSprite->name);
  return _missionsIconsFallbackSprite;
}

void IconsManager::OverrideMissionsSprites(const TaskIcons& icons) {
  // The names come first because this step creates the entries. The handler of a download only
  // fills an entry that exists, so a picture that arrived before would be lost.
  InitTaskIconsByName(icons);
  OverrideTaskIconsFromURL(icons);
}

void IconsManager::InitTaskIconsByName(const TaskIcons& icons) {
  for (auto& icon : icons) {
    auto* settings = FindBy(_missionsIcons, &MissionIconSettings::missionID, icon.id);
    // Adding a mission may move the others in memory, which is why the pointer is fetched anew for
    // each icon.
    if (!settings) settings = &_missionsIcons.emplace_back(MissionIconSettings{icon.id});
    // A variation that already has a picture keeps it, so a second arrival of the managers does
    // not put a local picture over a downloaded one.
    if (settings->GetSpriteVariation(icon.iconVar)) continue;
    auto sprite = GetMissionIconByName(icon.icon);
    // The fallback is stored like a real picture. Later lookups find it without a warning, and a
    // later pass does not search by name again.
    settings->SetSpriteVariation(icon.iconVar, sprite ? sprite : GetMissionsIconsFallbackSprite(icon.id));
  }
}

void IconsManager::OverrideTaskIconsFromURL(const TaskIcons& icons) {
  for (auto& icon : icons) {
    if (icon.url.empty()) continue;
    // The icon is copied because the download may end after this loop. The entry is looked up on
    // arrival, as the list may have grown by then, and without a sprite the present picture stays.
    auto replace = [this, icon](const TexturePtr&, const SpritePtr& sprite) {
      auto* settings = FindBy(_missionsIcons, &MissionIconSettings::missionID, icon.id);
      if (sprite && settings) settings->SetSpriteVariation(icon.iconVar, sprite);
    };
    Utils::DownloadImageFromUrl(icon.url, {this, replace});
  }
}

// ---- Teams

SpritePtr IconsManager::GetTeamsSprite(TeamsSpriteTypes type, int id, const std::string& idText) const {
  int written = -1;
  const char* end = idText.data() + idText.size();
  // The text replaces id only if it is a whole number from 0 up: "12" gives 12, while "12a" and
  // "-3" leave id as it is. A number too large for an int leaves written at -1 and is ignored too.
  if (std::from_chars(idText.data(), end, written).ptr == end && written >= 0) id = written;

  if (auto* list = FindBy(_teamsSpritesDataSO, &TeamsSpriteList::TeamsSpriteType, type)) {
    auto* entry = FindBy(list->ListForSpriteType, &TeamsSprite::Id, id);
    // The default is for an unknown id only. An entry that exists with an empty sprite is reported
    // as missing.
    if (auto sprite = entry ? entry->Sprite : list->DefaultSprite) return sprite;
  }
  return Missing("{0}: Couldn't Find Teams Sprite For Type => {1} And ID => {2}", NameOf(type), id);
}

void IconsManager::LoadTeamsDataSO() {
  if (!neighbours::isTeamActive()) return;
  LoadScriptableObjectFromBundle(AssetBundleControllerType::TEAMS, "TeamsSpritesDataSO",
                                 {this, &IconsManager::OnTeamsScriptableObjectLoaded},
                                 {this, &IconsManager::LoadDefaultTeamsBundleSO});
}

void IconsManager::LoadDefaultTeamsBundleSO() {
  // Serves both the start and a failed bundle: a table already held is not replaced by the
  // built-in one.
  if (_teamsSpritesDataSO.empty()) OnTeamsScriptableObjectLoaded(Resources::LoadTemplate(TEAMS_SPRITES_DATA_SO_PATH));
}

void IconsManager::OnTeamsScriptableObjectLoaded(Ref<Object> asset) {
  // An asset of the wrong type leaves the present table in place.
  if (auto table = TableOn<TeamsSpritesDataSO>(asset, "TeamsSpritesDataSO"))
    _teamsSpritesDataSO = table->AllTeamsSprites;
}

// ---- Where the tables come from

void IconsManager::OnStart() {
  GameState::OnReceivedManagers.Add(this, &IconsManager::OnReceivedManagersHandler);
  neighbours::onManagersCameLate.Add(this, &IconsManager::OnReceivedManagersHandler);
  // Either signal may come first. The handler checks the design data itself, so one that comes too
  // early only logs an error.
  GameState::OnManagerDesignUnityReady.AddListener({this, &IconsManager::OnManagerDesignUnityReadyHandler});
  InitScript::OnGameResourceIsReadyToLoad.AddListener({this, &IconsManager::OnManagerDesignUnityReadyHandler});
  // With the built-in tables in place, lookups can be answered before any bundle has arrived, or
  // if none is used.
  LoadDefaultAvailablePrizesBundleSO();
  LoadDefaultDynamicAvailablePrizesBundleSO();
  LoadDefaultTeamsBundleSO();
}

void IconsManager::OnReceivedManagersHandler() {
  // Missing mission icons are logged, but the team and prize tables are requested all the same.
  if (auto& missions = GameState::AppDesign->managerUnityTaskIcons)
    OverrideMissionsSprites(missions->icons);
  else
    log::Error("IconsManager: Error getting managerUnityTaskIcons!");
  LoadTeamsDataSO();
  LoadAvailblePrizesSO();
}

void IconsManager::LoadAvailblePrizesSO() {
  // Without bundles the waiting flag stays false, and the overrides go straight onto the built-in
  // table.
  if (!objectLogic::ManagerSettingsUnity::Current().UseIconsManagerAssetBundle) return;
  // Has to be set before the request. If a failure were reported at once and the flag set
  // afterwards, it would stay true and hold the overrides back.
  _waitingForBundle = true;
  LoadScriptableObjectFromBundle(AssetBundleControllerType::AVAILABLE_PRIZES_BUNDLE, "AvailablePrizeSpritesDataSO",
                                 {this, &IconsManager::OnAvailablePrizeBundleObjectLoaded},
                                 {this, &IconsManager::OnAvailablePrizeBundleFailed});
  LoadScriptableObjectFromBundle(AssetBundleControllerType::DYNAMIC_AVAILABLE_PRIZES_BUNDLE, "DynamicAvailablePrizesSO",
                                 {this, &IconsManager::OnDynamicAvailablePrizeBundleObjectLoaded},
                                 {this, &IconsManager::LoadDefaultDynamicAvailablePrizesBundleSO});
}

void IconsManager::LoadDefaultAvailablePrizesBundleSO() {
  if (!_availablePrizeSpritesDataSo.empty()) return;
  // Overrides write into these entries later, so this table goes through CopyForUse; the dynamic
  // and team tables are taken as they are.
  _availablePrizeSpritesDataSo = BuiltInTable<AvailablePrizeSpritesDataSO>("AvailablePrizeSpritesDataSO")->CopyForUse();
}

void IconsManager::LoadDefaultDynamicAvailablePrizesBundleSO() {
  if (!_dynamicAvailablePrizeSpritesDataSo.empty()) return;
  _dynamicAvailablePrizeSpritesDataSo =
      BuiltInTable<DynamicAvailablePrizesSO>("DynamicAvailablePrizesSO")->dynamicAvailablePrizesSprites;
}

void IconsManager::LoadScriptableObjectFromBundle(AssetBundleControllerType package, const std::string& assetName,
                                                  Action<Ref<Object>> onLoaded, Action<> onFailed) {
  // Everything is captured by value because the answer may come after this method has returned.
  // onFailed covers the package alone; whether the asset in it is of the right kind is for
  // onLoaded to judge, hence the handlers' use of TableOn.
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(
      package, [=](AssetPackagePtr there) { onLoaded(there->LoadAssetFromPackage<Object>(assetName)); }, {}, {}, false,
      [=](const auto&) { onFailed(); });
}

void IconsManager::OnAvailablePrizeBundleObjectLoaded(Ref<Object> asset) {
  auto table = TableOn<AvailablePrizeSpritesDataSO>(asset, "AvailablePrizeSpritesDataSO");
  // A wrong asset counts as a failed load, so that the waiting ends and the overrides are applied
  // to the table held.
  if (!table) return OnAvailablePrizeBundleFailed();
  _waitingForBundle = false;
  _availablePrizeBundleLoaded = true;
  // The new table knows nothing of earlier overrides, so it must be in place before they are
  // applied again.
  _availablePrizeSpritesDataSo = table->CopyForUse();
  ApplyOverridesWhenReady();
}

// The table that is held stays, and gets the overrides that waited for the other.
void IconsManager::OnAvailablePrizeBundleFailed() {
  _waitingForBundle = false;
  ApplyOverridesWhenReady();
}

void IconsManager::OnDynamicAvailablePrizeBundleObjectLoaded(Ref<Object> asset) {
  if (auto table = TableOn<DynamicAvailablePrizesSO>(asset, "DynamicAvailablePrizesSO"))
    _dynamicAvailablePrizeSpritesDataSo = table->dynamicAvailablePrizesSprites;
}

// ---- The server's own pictures

void IconsManager::OnManagerDesignUnityReadyHandler() {
  if (!GameState::AppDesign || !GameState::AppDesign->managerDesignUnity)
    return log::Error("IconsManager: Error getting managerDesignUnity!");
  // Set only once the data is known to be there, because ApplyOverridesWhenReady reads the design
  // without testing it.
  _managerDesignUnityLoaded = true;
  ApplyOverridesWhenReady();
}

void IconsManager::ApplyOverridesWhenReady() {
  // If the design data comes first while the bundle is on its way, nothing happens yet, and the
  // end of the load calls this again. Once a bundle table has been loaded, a later load no longer
  // holds the overrides back; its end applies them anew.
  if (!_managerDesignUnityLoaded || (_waitingForBundle && !_availablePrizeBundleLoaded)) return;
  OverrideAvailablePrizesSprites(ManagerDesignUnity::Current().availablePrizeImagesOverrideDataDesign);
}

void IconsManager::OverrideAvailablePrizesSprites(
    const std::vector<objectLogic::AvailablePrizeImageOverrideData>& overrides) {
  for (auto& each : overrides) {
    // Type and number are copied and the entry is looked up when the image arrives, so it lands in
    // the table held at that moment, even if that was replaced during the download.
    auto replace = [this, each](const TexturePtr&, const SpritePtr& sprite) {
      if (sprite) OverrideAvailablePrizeSprite(sprite, each.prizeType, each.prizeTypeID);
    };
    // An override without an address takes back an earlier one.
    if (each.prizeURL.empty())
      ResetPrizeSpriteBackToDefault(each.prizeType, each.prizeTypeID);
    else
      Utils::DownloadImageFromUrl(each.prizeURL, {this, replace});
  }
}

void IconsManager::OverrideAvailablePrizeSprite(const SpritePtr& sprite, AvailablePrizes type, int id) {
  auto* entries = EntriesOf(_availablePrizeSpritesDataSo, type);
  // A number below 1 means the first picture here, so 0 and 1 both write element 0, and an empty
  // list has nothing to write to.
  if (!entries || (id < 1 && entries->empty())) return;
  if (id > std::ssize(*entries))
    Missing("{0} - An exception was thrown while overriding {1} id {2}\nThere is no such picture", NameOf(type), id);
  else
    (*entries)[std::max(id, 1) - 1].Sprite = sprite;
}

void IconsManager::ResetPrizeSpriteBackToDefault(AvailablePrizes type, int id) {
  auto* entries = EntriesOf(_availablePrizeSpritesDataSo, type);
  for (int i = 0; entries && i < std::ssize(*entries); ++i) {
    auto& entry = (*entries)[i];
    // Here a number below 1 means the whole list, unlike in OverrideAvailablePrizeSprite. An entry
    // without a default keeps its present picture.
    if ((id < 1 || id == i + 1) && entry.DefaultSprite) entry.Sprite = entry.DefaultSprite;
  }
}

void IconsManager::ResetAllPrizesSpriteBackToDefault() {
  // The 0 selects all pictures of each type.
  for (auto& list : _availablePrizeSpritesDataSo) ResetPrizeSpriteBackToDefault(list.PrizeType, 0);
}
