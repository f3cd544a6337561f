// What the lounge tells its guests: two talks in steps, and notices with one button.
#pragma once

#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"

// Shows one part at a time; each has a button that leads on.
class HighRollersSteps : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { DestroyPopup(); }

 protected:
  virtual void OnEnded() {}  // played to its end, or skipped

 private:
  void ShowStep();
  void Advance();
  void End();

  std::vector<Ref<Object>> tutorialParts;
  Ref<Button> skipTutorialButton;
  size_t tutorialIndex = 0;

  BOOST_DESCRIBE_CLASS(HighRollersSteps, (PopupBase), (), (), (tutorialParts, skipTutorialButton))
};

class HighRollersTutorialController : public HighRollersSteps {
 public:
  static void ResetPrefsAndCache();  // for developers

 private:
  void OnEnded() override;

  BOOST_DESCRIBE_CLASS(HighRollersTutorialController, (HighRollersSteps), (), (), ())
};

// For those who may not stay.
class HighRollersAnnouncementController : public HighRollersSteps {
 public:
  static inline Action<> OnAnnouncementEnd;

 private:
  void OnEnded() override { OnAnnouncementEnd(); }

  BOOST_DESCRIBE_CLASS(HighRollersAnnouncementController, (HighRollersSteps), (), (), ())
};

class HighRollersNotice : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  Ref<Button> CollectButton;

  BOOST_DESCRIBE_CLASS(HighRollersNotice, (PopupBase), (), (), (CollectButton))
};

class HighRollersWelcomePopup : public HighRollersNotice {
  void initPopup(const AnyData& data) override;

  BOOST_DESCRIBE_CLASS(HighRollersWelcomePopup, (HighRollersNotice), (), (), ())
};

class CelebLeagueEndedPopup : public HighRollersNotice {
  BOOST_DESCRIBE_CLASS(CelebLeagueEndedPopup, (HighRollersNotice), (), (), ())
};
