// The small pop-ups of the map mini-game. Their data is the manager, and they close when a request of it fails.
#pragma once

#include "features/key_games/mini_game/general/MiniGameCoreManager.h"
#include "features/key_games/mini_game/popups/RoundsPopup.h"
#include "ui/widgets/CurrentRoundToggle.h"
#include "ui/widgets/pages/PageSwiperBase.h"

namespace Features::MiniGame::Popups {

// A text with the round in it, and a button that closes.
class MiniGameBasicPopup : public PopupBase {
 public:
  Event<> OnClickedBtn;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override { ClosePopupWithAnimation(); }
  virtual void ClosePopupWithAnimation();

 protected:
  static constexpr double OutroSeconds = 0.5;

  void HideAfter(double seconds, Action<> then = {});  // for those that live inside another screen

  Ref<Animator> animator;
  Ref<VoraButton> closeBtn;
  Ref<Text> _popupText;
  Ref<CurrentRoundToggle> _mgCurrentRoundToggle;
  Ref<MiniGameCoreManager> _miniGameCoreManager;
  BOOST_DESCRIBE_CLASS(MiniGameBasicPopup, (PopupBase), (), (animator, closeBtn, _popupText, _mgCurrentRoundToggle), ())
};

class MiniGameCompletedRoundPopup : public MiniGameBasicPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  Ref<RoundCell> _roundCell;
  BOOST_DESCRIBE_CLASS(MiniGameCompletedRoundPopup, (MiniGameBasicPopup), (), (), (_roundCell))
};

class MiniGameCompletedEventPopup : public MiniGameBasicPopup {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopupWithAnimation() override;

 private:
  Ref<Text> _prizeText;
  Ref<Object> _prizes, _prizeItem;
  BOOST_DESCRIBE_CLASS(MiniGameCompletedEventPopup, (MiniGameBasicPopup), (), (), (_prizeText, _prizes, _prizeItem))
};

class MiniGameEncounterFirstTimePopup : public MiniGameBasicPopup {
  BOOST_DESCRIBE_CLASS(MiniGameEncounterFirstTimePopup, (MiniGameBasicPopup), (), (), ())
};

// Part of the map; it is shown and hidden.
class MiniGameNextEncounterPopup : public MiniGameBasicPopup {
 public:
  void ClosePopupWithAnimation() override;

 protected:
  void OnEnabled() override;
  void OnStart() override;
  BOOST_DESCRIBE_CLASS(MiniGameNextEncounterPopup, (MiniGameBasicPopup), (), (), ())
};

// Part of the encounter: stay, or leave it.
class MiniGameAreYouSurePopup : public MiniGameBasicPopup {
 protected:
  void OnEnabled() override;
  void OnStart() override;

 private:
  Ref<PopupBase> miniGameEncounterPopup;
  Ref<VoraButton> letsPlayBtn;
  BOOST_DESCRIBE_CLASS(MiniGameAreYouSurePopup, (MiniGameBasicPopup), (), (), (miniGameEncounterPopup, letsPlayBtn))
};

// A stage is won: the first tap opens the loot, the second collects it. It answers whether that has happened.
class MiniGameCompletedPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;  // it pays

 protected:
  void OnRemoved() override { DialogResponse(_collectPrize); }

 private:
  static constexpr const char *COLLECT = "Collect", *OPEN_LOOT = "OpenLoot";

  void OpenLoot();
  void OnClickedGreenBtn();
  void TrySendHttpAdvanceNextPage();
  void OnAdvanceToNextPageResponse(bool isCollected);
  void ClosePopupWithAnimation();

  Ref<Object> miniGamePrizeItemPrefab, trToSpawnPrizesAt;
  Ref<Animator> popupAnimator, lootAnimator;
  Ref<VoraButton> _claimButton;
  Ref<Text> coinsPrizeText;
  SoundControlPtr _wonSound, _reavelSound, _collectSound;

  Ref<MiniGameCoreManager> _miniGameInitialListener;
  std::int64_t _totalWinAmount = 0;
  bool _clickedOpenOnce = false, _collectPrize = false;
  BOOST_DESCRIBE_CLASS(MiniGameCompletedPopup, (PopupBase), (), (),
                       (miniGamePrizeItemPrefab, trToSpawnPrizesAt, popupAnimator, lootAnimator, _claimButton,
                        coinsPrizeText, _wonSound, _reavelSound, _collectSound))
};

// Anna or Marco. The manager takes Marco without asking.
class MiniGameSelectionPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  static constexpr const char *FIRST_CHAR_TRIGGER = "SelectFirstChar", *SECOND_CHAR_TRIGGER = "SelectSecondChar";
  static constexpr const char *CAPTAIN_MARCO = "marco", *CAPTAIN_ANNA = "anna";

  void Select(const char* captain, const char* trigger);
  void ClosePopup() override;

  Ref<Animator> mainPopupAnimator, selectionAnimator;
  Ref<FadeGroup> popupCanvasGroup;
  Ref<VoraButton> firstCharBtn, secondCharBtn;
  Ref<MiniGameCoreManager> _miniGameInitialListener;
  BOOST_DESCRIBE_CLASS(MiniGameSelectionPopup, (PopupBase), (), (),
                       (mainPopupAnimator, selectionAnimator, popupCanvasGroup, firstCharBtn, secondCharBtn))
};

class MiniGameOutOfCoinsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  void OnRemoved() override { DialogResponse(true); }

 private:
  Ref<Animator> popupAnimator;
  Ref<VoraButton> acceptBtn;
  SoundControlPtr _introSound;
  BOOST_DESCRIBE_CLASS(MiniGameOutOfCoinsPopup, (PopupBase), (), (), (popupAnimator, acceptBtn, _introSound))
};

// How it is played, in pages over the map or the encounter.
class MiniGameInfoPopup : public PageSwiperBase {
 public:
  static void Open(const Ref<Object>& prefab, const Ref<Object>& over);

  void OnClickNextScreen() override;
  void OnClickPrevScreen() override;
  void OnClickedClose() override;

 protected:
  void OnStart() override;

 private:
  static constexpr const char *START_TRIGGER = "Start", *END_TRIGGER = "End";
  static constexpr const char* INFO_OUTRO_ANIMATION_NAME = "Popup_Info_Outro";

  Ref<Animator> infoAnimator;
  BOOST_DESCRIBE_CLASS(MiniGameInfoPopup, (PageSwiperBase), (), (), (infoAnimator))
};

}  // namespace Features::MiniGame::Popups
