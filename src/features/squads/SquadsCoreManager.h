// The hub of the squads event: it finds the event after a login, keeps its state, and opens its screens.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "kit/OpenPopupCommand.h"
#include "records/squads/SquadRecords.h"

// A prize's picture, and below it how many.
class SquadPrize : public Component {
 public:
  void Init(const SpritePtr& sprite, const std::string& prizeText);

 private:
  Ref<Image> PrizeImage;
  Ref<Text> PrizeText;
  BOOST_DESCRIBE_CLASS(SquadPrize, (Component), (), (), (PrizeImage, PrizeText))
};

namespace Features::Squads::General {

using namespace BaseData;

class SquadsCoreManager : public Component {
 public:
  using Challenges = Shared<SquadChallengesData>;
  struct SquadIconData {
    std::string SquadName;
    SpritePtr Sprite;
  };

  static inline Event<const Challenges&> OnSquadsChallengesUpdate, OnUpdateSquadPointsData;
  Event<> OnEndTimeViewRanks;
  Event<const objectLogic::ChallengeData&> OnSquadsTaskProgression;

  static Ref<SquadsCoreManager> Find();
  static bool IsFeatureInStorage();

  // ---- The server
  void CheckForSquadEvent();
  void RequestSquadsChallengesData(Action<const Challenges&> onAnswer = {});
  void SendHttpGetSquadsRewards();  // once the results can be seen
  void SendHttpGetSquadsRanking();  // the answer opens the score page

  // ---- The event
  const Challenges& GetCurrentData() const { return _squadChallengesData; }
  bool IsActive() const;
  std::int64_t TimeToStart() const;  // milliseconds; above 0 until it has begun
  std::int64_t TimeToEnd() const;
  SpritePtr GetSquadSpriteById(int id) const;
  std::string GetSquadNameById(int id) const;  // in capitals
  bool IsSquadIsLocalUserSquad(const SquadsRankingData& squad) const;
  const SquadsRankingData* GetLocalUserSquad(const std::vector<SquadsRankingData>& squads) const;
  const SquadsPlayerRankingData* GetLocalUserData(const SquadsCompleteRankingData& ranking) const;

  // ---- For its screens
  void SetPrizesActiveUiByData(const Prizes& prizes, const Ref<Object>& plus, const Ref<Object>& container) const;
  static void SetThemeSound(Component& screen);

 protected:
  void OnDisabled() override { StopWaitingForPackage(); }

 private:
  using Record = std::shared_ptr<convertableObjects>;

  void ForgetEvent();
  void StopWaitingForPackage();
  void RegisterToSquadsSocket();
  template <class Answer>
  void Ask(const char* endpoint, bool isCollect, Action<std::shared_ptr<Answer>> then = {}, Action<> onFailed = {});
  Routine CollectOnceSeen();
  void OnSquadsGameStateDataResponse(const Record& record);
  void Store(const Challenges& state);
  void GreetOnce(const Challenges& state);
  void OnPoints(const SquadPointsData& points);
  void LoadIcons(const Shared<ClientData>& given);
  void LoadObjFromBundleAndOpenAsPopup(const char* templateName, const char* popupName, const Record& data,
                                       PopupOpener::Wait wait = PopupOpener::Wait::Shown,
                                       const PopupPtr& request = Popup::New());
  void CreateSideButton();
  void RegisterOnceToTickOfEndTimeViewRanks();

  Challenges _squadChallengesData;
  Shared<ClientData> squadClientData;
  std::vector<SquadIconData> _squadIconsData;  // by the squads' ids
  UtcTime _startsAt, _endsAt, _ranksGoAt;
  Job _endTimeViewRanksJob;
  std::set<std::string> _asking;  // endpoints
  Routine _collecting;
  std::pair<int, UtcTime> _greeted;  // the player, and the end of the event
  bool _waitsForPackage = false, _hasCollected = false;
  Ref<SquadPrize> _prizeTemplate;
  BOOST_DESCRIBE_CLASS(SquadsCoreManager, (Component), (), (), (_prizeTemplate))
};

std::string Capitals(std::string text);

}  // namespace Features::Squads::General
