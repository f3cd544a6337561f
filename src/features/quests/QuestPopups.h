// The small pop-ups of the quest: what is done, what is over, and what wants a yes.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "features/quests/QuestChallengesService.h"
#include "player/prizes/PrizeCell.h"
#include "ui/PopupBase.h"

namespace Vora::Features::QuestChallenges {

// What they share. A template has those of the parts that it wants.
class QuestPopup : public PopupBase {
 public:
  // Public here, while the subclasses override it privately. Access is checked on the type of the
  // caller's pointer, so a call through QuestPopup or PopupBase still reaches their versions.
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  virtual const char* Outro() const { return "Quest_GenericPopup_Intro"; }
  // An override replaces the destroy instead of adding to it. A subclass that does other work here
  // has to get the pop-up destroyed itself, or call this version.
  virtual void OnClosed() { DestroyPopup(); }
  void Closes(const Ref<Button>& button, Action<> atPress = {});
  void ClosesOn(const DateTime& end);  // of what it asks about
  void SetButtons(bool areInteractable);

  // Protected so that subclasses can drive the same animator, and therefore named in the third
  // list of the description below.
  Ref<Animator> _popupAnimator;

 private:
  void ColorConfetti();

  Ref<Button> _closeButton;
  Ref<Text> _descriptionText;
  Ref<Image> _currencyIcon;
  Ref<Particles> _confettiParticleSystem;
  SoundClipPtr _sound;
  // The lists are, in order, bases, public, protected and private members. A new field that
  // reflection has to see must be added to the list that matches its access.
  BOOST_DESCRIBE_CLASS(QuestPopup, (PopupBase), (), (_popupAnimator),
                       (_closeButton, _descriptionText, _currencyIcon, _confettiParticleSystem, _sound))
};

class QuestChallenges_MilestoneMissionCompletedPopup : public QuestPopup {
  void initPopup(const AnyData& data) override;

  Ref<Text> _headlineText, _winAmountText;
  BOOST_DESCRIBE_CLASS(QuestChallenges_MilestoneMissionCompletedPopup, (QuestPopup), (), (),
                       (_headlineText, _winAmountText))
};

class QuestChallenges_MilestoneAllMissionsCompletedPopup : public QuestPopup {
  void initPopup(const AnyData& data) override;
  void OnClosed() override;

  Ref<Text> _winAmountText;
  Ref<Button> _openMarketButton, _openQuestButton;
  // State of the running pop-up, not a part of the template: it is left out of the description
  // below and starts as false each time.
  bool _leavesMachine = false;
  BOOST_DESCRIBE_CLASS(QuestChallenges_MilestoneAllMissionsCompletedPopup, (QuestPopup), (), (),
                       (_winAmountText, _openMarketButton, _openQuestButton))
};

class QuestChallenges_CompletedRoundPopup : public QuestPopup {
  void initPopup(const AnyData& data) override;
  void OnClosed() override;

  Ref<Button> _advanceRoundButton;
  BOOST_DESCRIBE_CLASS(QuestChallenges_CompletedRoundPopup, (QuestPopup), (), (), (_advanceRoundButton))
};

class QuestChallenges_NextRoundConfirmationPopup : public QuestPopup {
  void initPopup(const AnyData& data) override;

  Ref<Button> _advanceRoundButton;
  BOOST_DESCRIBE_CLASS(QuestChallenges_NextRoundConfirmationPopup, (QuestPopup), (), (), (_advanceRoundButton))
};

class QuestChallenges_EventCompletedPopup : public QuestPopup {
  void initPopup(const AnyData& data) override;

  Ref<Button> _openMarketButton;
  BOOST_DESCRIBE_CLASS(QuestChallenges_EventCompletedPopup, (QuestPopup), (), (), (_openMarketButton))
};

class QuestChallenges_EventEndedPopup : public QuestPopup {
  void initPopup(const AnyData& data) override;
  void OnClosed() override;

  Ref<Button> _openMarketButton;
  // Set by code and not by the template, so it is not described below.
  Action<> OnCloseAction;
  BOOST_DESCRIBE_CLASS(QuestChallenges_EventEndedPopup, (QuestPopup), (), (), (_openMarketButton))
};

class QuestChallenges_ExchangeConfirmationPopup : public QuestPopup {
 public:
  // One action for the whole program, not one for each pop-up. It is there before a pop-up exists
  // and keeps its content after one is destroyed, so whoever sets it must also clear it when its
  // target goes away.
  static inline Action<> OnExchangeEvent;

 private:
  void initPopup(const AnyData& data) override;
  // The name of the clip for leaving, in place of the one that the base class returns.
  const char* Outro() const override { return "EventCompleted_QuestPopup_Outro"; }
  void OnClosed() override;
  void Trade();

  Ref<PrizeRow> _itemContainer;
  Ref<Button> _confirmButton;
  Ref<Text> _currencyAmountText;
  // Kept from opening to confirmation, as the trade needs the offer again after the player has
  // agreed.
  Shared<MarketObject> _marketObject;
  bool _isInDoubt = false;
  BOOST_DESCRIBE_CLASS(QuestChallenges_ExchangeConfirmationPopup, (QuestPopup), (), (),
                       (_itemContainer, _confirmButton, _currencyAmountText))
};

}  // namespace Vora::Features::QuestChallenges
