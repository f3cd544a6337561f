// The hub of the map mini-game: keeps the server's last state, sends every request but the shot, owns the side button
// and opens the pop-ups. It holds no rule of the game.
#pragma once

#include "core/OfLogin.h"
#include "features/key_games/KeyEvent.h"
#include "kit/Latest.h"
#include "kit/OpenPopupCommand.h"
#include "network/HttpRequestWrapper.h"

namespace Features::MiniGame {

class MiniGameWidgetsManager;

enum class MgWidgetTypes { NONE = 0, LOBBY, SLOT };

namespace General {

class MiniGameCoreManager : public Component {
 public:
  using Self = Ref<MiniGameCoreManager>;
  using State = Shared<Data::MgStateData>;
  using Answered = Action<bool>;  // after the manager's own handling; false: it has failed

  static constexpr const char* MINI_GAME_COMPLETE_EVENT_POPUP = "MgCompletedEvent_Popup";
  static constexpr const char *MAP_SCREEN = "MG_PROGRESSION_SCREEN", *ENCOUNTER_SCREEN = "MG_ENCOUNTER_SCREEN";
  static constexpr int MAX_STAGE_COUNT = 15;

  static Self Find();
  static Self In(const AnyData& popupData);  // none: the data is something else
  static Shared<Data::MgClientData> ClientData();

  static inline OfLogin<Shared<Data::MiniGameChallenges>> MiniGameChallenges;
  static inline Event<> UpdateChallenges;
  static inline Event<std::shared_ptr<convertableObjects>> UpdateProgressTask;

  OfLogin<State> MiniGameStateData;
  Shared<Data::NotFinishedRoundDataObject> NotFinishedRoundDataObject;
  std::int64_t GrandPrize = 0;
  Data::Prizes GrandAvailablePrizesOnComplete;
  bool AdvancedToNextPage = false;  // a stage was passed, and the map has not shown that yet
  bool ShouldOpenEncounterOnKeyReceived = true;

  Event<> OnMiniGameStateResponseEvent, OnKeysUpdatedEvent, OnMiniGameSpinResponseEvent;
  Event<> OnAnyHttpErrorEvent;  // of a question that the player waits for: every pop-up of the game closes on it

  // ---- What the state says
  Shared<Data::MgUserStageData> UserStage() const;  // none before the first answer
  static bool IsMiniGameAvailable();
  static bool IsChallengesAvailable();
  static Shared<Data::MiniGameTask> CurrentTask();
  static bool IsChallengesOver() { return !CurrentTask(); }
  bool IsUserFinishedMgFeature() const { return IsOfType(UserStage(), "finish"); }
  bool IsFirstTimeStageState() const { return IsBeforeFirstKey(UserStage()); }
  bool ShouldShowMapTutorial() const;
  bool IsInPopupStage() const;
  bool HasKeys() const;
  bool CheckForEndOfStage() const;
  bool IsInLastStage() const;
  bool IsNextRound();  // true once for each new round
  int GetCurrentRound() const;
  std::optional<int> GetEventCounter() const;
  std::string GetCurrentKeysTxt() const;
  std::string GetCurrentPartsTxt() const;

  // ---- Requests
  void SendHttpRequestToGetMiniStateData(Answered callback = {});
  void SendHttpPostMgEnterEncounter(Answered callback, bool preventStateCallback);
  void LookForNews();
  // Credits the win that was shown, with coins that fly from there. Without one it is what the state says.
  void SendHttpAdvanceToNextPage(Answered callback = {}, std::optional<std::int64_t> shownWin = {},
                                 Ref<Object> coinsFrom = {});
  void ChooseCaptain(const std::string& captain, Answered callback = {});
  void UpdateNotFinishedRound(Answered callback);
  void OpenSalePopup();                     // that of keys
  void PassSaleStage(Answered onAdvanced);  // shows its sale, and advances when that has gone

  // ---- Pop-ups
  void GetMiniGameStateAndOpenProgressScreen(SHOW_POPUP_STATE state);
  void OpenProgressScreen(SHOW_POPUP_STATE state, PopupOpener::Wait wait = PopupOpener::Wait::Unseen);
  void OpenEncounterPopup(SHOW_POPUP_STATE state, PopupOpener::Wait wait);
  // The request's data is this manager, unless it has its own.
  void LoadObjFromBundleAndOpenAsPopup(const std::string& templateName, PopupPtr request, SHOW_POPUP_STATE state,
                                       Action<> onFailed = {}, PopupOpener::Wait wait = PopupOpener::Wait::Unseen);
  void OpenRoundPopupAsChild(const std::string& templateName);
  static void LoadObjectOutOfBundle(const std::string& templateName, Action<Ref<Object>> onLoaded,
                                    Action<> onFailed = {});

  bool StoreState(const State& answer);  // false: what is known is newer
  void AddMiniGameKeys(const Data::MgNewKeyData& keys);
  static void SetCurrentTask(const Shared<Data::MiniGameTask>& task);
  void RemoveWidgetButton() { RemoveMiniGameSideButton(); }
  static void PlayMiniGameSound(const SoundControlPtr& sound, const Ref<Object>& endsWith = {}) {
    PlayKeyGameSound(sound, endsWith);
  }
  static void StopSoundViaSoundControl(const SoundControlPtr& sound) { StopKeyGameSound(sound); }

 protected:
  void OnStart() override;

 private:
  using Push = std::shared_ptr<convertableObjects>;
  using PushError = std::shared_ptr<objectLogic::SocketAPIerror>;
  using Failure = std::shared_ptr<objectLogic::HttpAPIError>;
  using Question = std::shared_ptr<http::HttpRequestWrapper<Data::MgStateData>>;
  static constexpr int MostAutomaticStarts = 3;

  void Initialize();
  void CreateSideButton();
  void RemoveMiniGameSideButton();
  void RegisterFurtherListenersOnReceivedManagers();
  void RegisterToMgSpinSocket();
  void RegisterToChallengesSocket();
  void OnMovedScene(const std::string& sceneName);
  void ShowWidgetOfScene();
  void SetWidgetActiveStateInLobby();
  void SetWidgetActiveStateInSlot();

  void OpenScreen(const char* templateName, const char* popupName, SHOW_POPUP_STATE state, PopupOpener::Wait wait);

  Question AskForState(Answered callback);  // still to be sent
  void Advance(std::shared_ptr<convertableObjects> body, Action<State> onAnswer, bool isSecondTry = false);
  bool OnMiniGameStateDataResponse(const State& answer, const Failure& error);
  bool HandleStateResponse(const State& answer, const Failure& error, bool preventStateCallback);
  static bool IsUserInStartStage(const State& state) { return IsOfType(state->usersStageData, "start"); }
  void SendHttpShowPopupRequestByCurrentData(const std::string& salePopupID, Action<> saleEndedCallback);
  void GetChallengesData();
  static void OnMiniGameChallengesDataResponse(std::shared_ptr<Data::MiniGameChallenges> answer, Failure error);
  void OnMiniGameSpinResponse(Push push, PushError error);
  void OnMiniGameUpdateChallengeData(Push push, PushError error);
  void OnUpdateProgressTask(Push push, PushError error) { UpdateProgressTask(push); }

  Ref<MiniGameWidgetsManager> _miniGameWidgetsManager;
  Latest _latestState;
  int _previousRoundIndex = 0;                    // the last one that was announced
  std::pair<int, std::optional<int>> _lastEvent;  // of this player
  int _automaticStarts = 0;                       // in a row
  bool _finishedEventWasOpen = false, _isAdvancing = false;

  BOOST_DESCRIBE_CLASS(MiniGameCoreManager, (Component), (), (), ())
};

}  // namespace General

using General::MiniGameCoreManager;

}  // namespace Features::MiniGame
