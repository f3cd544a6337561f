// Keeps the pictures of prizes, missions, teams and VIP ranks: those built in, those of packages, and what the server
// puts in their place. For the picture of a prize, ask AvailablePrizesUtils.
#pragma once

#include "core/VoraMonoton.h"
#include "player/prizes/PictureTables.h"

// Naming the underlying type lets the loader below take this enum by value without its full
// definition. The int has to stay the same as in that definition.
enum class AssetBundleControllerType : int;
namespace objectLogic {
struct AvailablePrizeImageOverrideData;
struct AvailablePrizesData;
}  // namespace objectLogic
namespace objectLogic::TaskIconsDynamicDataObjects {
// Incomplete here, which is enough for passing TaskIcons by reference. Code that builds or walks
// such a list needs the full record.
struct DynamicTaskIcon;
}

class IconsManager : public VoraMonoton<IconsManager> {
 public:
  // The numbers matter, since the envelope helpers below deal in plain ints. REGULAR is 1 and
  // COLLECTION 8; the plain stars run from 10 to 14, the diamond ones from 15 to 19 and the glossy
  // ones from 20 to 24. A star kind is thus its plain one plus 5 or plus 10: TWO_STAR is 11,
  // TWO_STAR_DIAMOND 16 and TWO_STAR_GLOSSY 21. A name put in between would shift those after it.
  enum class EnvelopeType {
    NONE = 0,
    REGULAR,
    BRONZE,
    SILVER,
    GOLD,
    BLACK,
    PINK,
    DRAGON,
    COLLECTION,
    // Set by hand, which leaves 9 without a name. Counting on from COLLECTION would move the star
    // kinds down by one.
    ONE_STAR = 10,
    TWO_STAR,
    THREE_STAR,
    FOUR_STAR,
    FIVE_STAR,
    ONE_STAR_DIAMOND,
    TWO_STAR_DIAMOND,
    THREE_STAR_DIAMOND,
    FOUR_STAR_DIAMOND,
    FIVE_STAR_DIAMOND,
    ONE_STAR_GLOSSY,
    TWO_STAR_GLOSSY,
    THREE_STAR_GLOSSY,
    FOUR_STAR_GLOSSY,
    FIVE_STAR_GLOSSY
  };
  // Reflection sees just the names repeated here. One that is added to the enum alone still
  // compiles but stays unknown to lookups by name.
  BOOST_DESCRIBE_NESTED_ENUM(EnvelopeType, NONE, REGULAR, BRONZE, SILVER, GOLD, BLACK, PINK, DRAGON, COLLECTION,
                             ONE_STAR, TWO_STAR, THREE_STAR, FOUR_STAR, FIVE_STAR, ONE_STAR_DIAMOND, TWO_STAR_DIAMOND,
                             THREE_STAR_DIAMOND, FOUR_STAR_DIAMOND, FIVE_STAR_DIAMOND, ONE_STAR_GLOSSY, TWO_STAR_GLOSSY,
                             THREE_STAR_GLOSSY, FOUR_STAR_GLOSSY, FIVE_STAR_GLOSSY)

  struct SpriteVariations {
    SpritePtr missionSprite;
    int variation = 0;
  };
  // One mission with its pictures, each kept under a variation number of its own rather than by
  // its place in the list.
  struct MissionIconSettings {
    int missionID = 0;
    std::vector<SpriteVariations> sprites;
    SpritePtr GetSpriteVariation(int variation) const;
    void SetSpriteVariation(int variation, SpritePtr sprite);
  };
  using TaskIcons = std::vector<objectLogic::TaskIconsDynamicDataObjects::DynamicTaskIcon>;

  // Ends in a slash: a folder, to which the name of an asset has to be joined. The path for teams
  // below is complete as it is.
  static constexpr const char* AVAILABLE_PRIZES_SPRITES_DATA_SO_PATH = "ScriptableObjects/";
  static constexpr const char* TEAMS_SPRITES_DATA_SO_PATH = "ScriptableObjects/TeamsSpritesDataSO";

  // ---- Prizes. What is not found is none, and logged. ----
  SpritePtr GetAvailablePrizeSprite(AvailablePrizes type, int id) const;  // ids count from 1
  SpritePtr GetDynamicPrizeSprite(int index) const;
  SpritePtr GetScratchCardSprite(AvailablePrizes scratchCardType, int id) const;  // throws for other gift types
  SpritePtr GetCoinsSprite(int index) const;
  SpritePtr GetLuckyClawSprite(int clawType) const;
  SpritePtr GetLuckyClawSprite(const objectLogic::AvailablePrizesData& prize) const;
  SpritePtr GetWildGenieSprite(WildGenieType genie) const;

  SpritePtr GetCoinsBagSprite() const;
  SpritePtr GetXPSprite() const;
  SpritePtr GetVoucherSprite() const;
  SpritePtr GetCannonBallsSprite() const;
  SpritePtr GetPiggySprite() const;
  SpritePtr GetCollectableSprite() const;
  SpritePtr GetMgKeySprite() const;
  SpritePtr GetSwapTokenSprite() const;
  SpritePtr GetMainBarSprite() const;
  SpritePtr GetSecondaryBarSprite() const;
  SpritePtr GetQuestPointsSprite() const;

  SpritePtr GetVoraCoinsSprite() const { return VoraCoinsSprite; }
  SpritePtr GetChestSprite() const { return ChestSprite; }
  SpritePtr GetCrownSprite() const { return CrownSprite; }
  SpritePtr GetCookieSprite() const { return CookieSprite; }
  SpritePtr GetJuiceSprite() const { return JuiceSprite; }
  SpritePtr GetVipIcon() const { return _vipIcon; }
  SpritePtr GetVipBadgeIconByIndex(int rank) const;

  // ---- Envelopes ----
  SpritePtr GetEnvelopeSprite(int envelopeID, int envelopeTypeId, bool isWanted = false) const;  // else a regular one
  // EnvelopeType is scoped and does not turn into an int or back by itself, so the kind must be
  // passed as the enum to get here. A plain number with a flag picks the overload above, where the
  // flag would count as the type id: (5, true) means type id 1 and not wanted.
  SpritePtr GetEnvelopeSprite(EnvelopeType type, bool isWanted = false) const;
  // Gives an int in which 0 equals NONE, so a result must be cast before it can go to the overload
  // that takes an EnvelopeType.
  static int GetEnvelopeType(int envelopeID, int envelopeTypeId = 0);  // 0: unknown
  static int GetEnvelopeIdConversion(int id, bool isWanted);
  std::pair<std::vector<SpritePtr>, std::vector<int>> GetEnvelopePackageData(int packageId) const;  // and their counts

  // ---- Missions ----
  SpritePtr GetMissionSpriteByID(int id, int variation) const;  // else the fallback
  SpritePtr GetMissionSpriteByIDLocally(int id, int variation) const;
  SpritePtr GetMissionIconByName(const std::string& name) const;
  SpritePtr GetMissionsIconsFallbackSprite(int id) const;
  void OverrideMissionsSprites(const TaskIcons& icons);

  // ---- Teams ----
  SpritePtr GetTeamsSprite(TeamsSpriteTypes type, int id, const std::string& idText = {}) const;  // a text goes first
  SpritePtr GetTeamsPointsSprite() const { return GetTeamsSprite(TeamsSpriteTypes::TEAM_POINTS_ICON, 0); }
  void LoadTeamsDataSO();

  // ---- The server's own pictures ----
  void OverrideAvailablePrizesSprites(const std::vector<objectLogic::AvailablePrizeImageOverrideData>& overrides);
  void OverrideAvailablePrizeSprite(const SpritePtr& sprite, AvailablePrizes type, int id);  // below 1: the first
  void ResetPrizeSpriteBackToDefault(AvailablePrizes type, int id);                          // below 1: all
  void ResetAllPrizesSpriteBackToDefault();

 protected:
  void OnStart() override;

 private:
  // Ids count from 1, so this is the first entry in the list of that gift type.
  SpritePtr First(AvailablePrizes type) const { return GetAvailablePrizeSprite(type, 1); }

  void OnReceivedManagersHandler();
  void OnManagerDesignUnityReadyHandler();
  void ApplyOverridesWhenReady();

  void LoadAvailblePrizesSO();
  void LoadDefaultAvailablePrizesBundleSO();
  void LoadDefaultDynamicAvailablePrizesBundleSO();
  void LoadDefaultTeamsBundleSO();
  // Static, so it has no manager at hand: whoever calls it must bind the manager into the two
  // callbacks. The handlers below have the signatures that these callbacks need.
  static void LoadScriptableObjectFromBundle(AssetBundleControllerType package, const std::string& assetName,
                                             Action<Ref<Object>> onLoaded, Action<> onFailed);
  void OnAvailablePrizeBundleObjectLoaded(Ref<Object> asset);
  void OnAvailablePrizeBundleFailed();
  void OnDynamicAvailablePrizeBundleObjectLoaded(Ref<Object> asset);
  void OnTeamsScriptableObjectLoaded(Ref<Object> asset);

  void InitTaskIconsByName(const TaskIcons& icons);
  void OverrideTaskIconsFromURL(const TaskIcons& icons);

  SpritePtr VoraCoinsSprite, CrownSprite, ChestSprite, CookieSprite, JuiceSprite, _vipIcon;
  std::vector<SpritePtr> _vipBadges, localMissionSprites;
  SpritePtr _missionsIconsFallbackSprite;

  // Held by value, as plain lists and not as the components that they come from. Replacing a
  // picture here thus leaves the loaded template as it was, and a reset can draw on the
  // DefaultSprite that a prize entry carries beside its Sprite.
  AvailablePrizeSpritesDataSO::Table _availablePrizeSpritesDataSo;
  DynamicAvailablePrizesSO::Table _dynamicAvailablePrizeSpritesDataSo;
  TeamsSpritesDataSO::Table _teamsSpritesDataSO;
  std::vector<MissionIconSettings> _missionsIcons;
  bool _availablePrizeBundleLoaded = false, _managerDesignUnityLoaded = false, _waitingForBundle = false;

  // The last list names private fields, and only built-in pictures stand in it. The tables, the
  // mission settings and the flags are left out, so reflection does not see them. A new picture
  // field has to be added here as well as above.
  BOOST_DESCRIBE_CLASS(IconsManager, (Component), (), (),
                       (VoraCoinsSprite, CrownSprite, ChestSprite, CookieSprite, JuiceSprite, _vipIcon, _vipBadges,
                        localMissionSprites, _missionsIconsFallbackSprite))
};
