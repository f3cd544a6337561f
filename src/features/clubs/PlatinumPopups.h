// The seven screens of the platinum club.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/clubs/ClubState.h"
#include "records/analytics/GameEvent.h"
#include "ui/PopupBase.h"

class PrizeCell;

namespace Vora::Clubs {

// Defined in PlatinumPopups.cpp. The impressions are sent at the end of a screen's Fill, the click
// before the claim goes out.
struct PlatinumClubAnalyticEvents {
  static const GameEvent JoinClubImpression, AboutToDropImpression, DropClubImpression, DailyGiftImpression,
      DailyGiftClick;
};

// What they share. Each fills the parts that its template shows.
class PlatinumPopup : public PopupBase {
 public:
  // Final, so that no screen can skip the check of the state. A screen adds its own part in Fill,
  // which runs last and may rely on _state.
  void initPopup(const AnyData& data) final;
  void CloseClubPopup();
  void ClosePopup() override { CloseClubPopup(); }

 protected:
  virtual void Fill(const PlatinumClubDesigner& texts) {}
  // Reached only on screens that have called ShowMembership, since that adds the listener. _state
  // is then the new state.
  virtual void ShowChange(const PlatinumClubData& before) {}  // of the membership, once the screen is filled
  virtual void OnAccept() { CloseClubPopup(); }

  static PlatinumClubDesigner Texts();
  // Needs _state, as the number of days comes from there.
  std::string Filled(const std::string& text, const std::string& points) const;
  std::string Filled(const std::string& text, std::int64_t points) const;
  void ShowProgress(PlatinumClubData::Progress progress);
  void ShowMembership();  // the time left, and the way to more
  void ShowInvitationToExtend(const PlatinumClubDesigner& texts);
  void ShowExtension();  // the invitation, or its success

  PlatinumState _state;
  // Goes from false to true in CloseClubPopup and is not reset.
  bool _isClosing = false;
  // The class description below lists these by name, so a renamed field has to be renamed there
  // too. A template needs those that its screen's Fill touches; only _perkWithoutAdverts is tested
  // before use.
  Ref<Text> _headText, _extendText, _extendedText, _timerText, _barText;
  Ref<Image> _fillImage;
  Ref<Object> _checkmark, _perkWithoutAdverts;

 private:
  void TimerCountRoutine();
  void ShowTimeAndProgress();
  void TakeNewState();
  // At most one countdown for each screen: ShowTimeAndProgress kills the old job before it starts
  // the next.
  Job _timer;
  BOOST_DESCRIBE_CLASS(PlatinumPopup, (PopupBase), (CloseClubPopup),
                       (OnAccept, _headText, _extendText, _extendedText, _timerText, _barText, _fillImage, _checkmark,
                        _perkWithoutAdverts),
                       ())
};

class PlatinumClubMainPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  // The offer is drawn from the service's current answers, so the earlier state isn't needed.
  void ShowChange(const PlatinumClubData&) override { ShowOffer(); }
  void ShowOffer();
  void OnAccept() override;
  void CheckDailyGift();
  void OpenDailyGift();

  Ref<Text> _buttonText;
  Ref<Object> _dailyNotification;
  BOOST_DESCRIBE_CLASS(PlatinumClubMainPopup, (PlatinumPopup), (), (), (OpenDailyGift, _buttonText, _dailyNotification))
};

class PlatinumClubBenefitsPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  BOOST_DESCRIBE_CLASS(PlatinumClubBenefitsPopup, (PlatinumPopup), (), (), ())
};

// Sets the heading alone: no countdown, no progress and no listener.
class PlatinumClubExtendedPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  BOOST_DESCRIBE_CLASS(PlatinumClubExtendedPopup, (PlatinumPopup), (), (), ())
};

class PlatinumClubTimeupPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  BOOST_DESCRIBE_CLASS(PlatinumClubTimeupPopup, (PlatinumPopup), (), (), ())
};

class WelcomePlatinumClubPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  BOOST_DESCRIBE_CLASS(WelcomePlatinumClubPopup, (PlatinumPopup), (), (), ())
};

class PlatinumClubAboutToDropPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  void ShowChange(const PlatinumClubData& before) override;
  BOOST_DESCRIBE_CLASS(PlatinumClubAboutToDropPopup, (PlatinumPopup), (), (), ())
};

// One of the seven gifts.
class DailyGiftUI : public Component {
 public:
  // May be called again on the same cell, when its gift is unlocked or a new week begins. The
  // caller must clear the click mark with UndoClicked once the claim is answered.
  void Initialize(const PlatinumClubDailyBonus& gift, Action<> onClicked);
  void ActivateCollected();
  void UndoClicked() { _isClicked = false; }
  // Reads the icon and not a field, so before the first Initialize the template's own setting
  // decides the answer.
  bool IsLocked() const { return _lockedIcon->IsActive(); }

 private:
  Ref<PrizeCell> _prize;
  Ref<Button> _collectButton;
  Ref<Object> _lockedIcon, _tick;
  bool _isClicked = false;
  BOOST_DESCRIBE_CLASS(DailyGiftUI, (Component), (), (), (_prize, _collectButton, _lockedIcon, _tick))
};

class PlatinumClubDailyGiftPopup : public PlatinumPopup {
  void Fill(const PlatinumClubDesigner& texts) override;
  void ShowChange(const PlatinumClubData& before) override;
  // With isNewWeek every cell that has a gift is set up again, otherwise only those that still
  // show a lock.
  void InitDailyGifts(bool isNewWeek = false);
  void OnDailyGiftClicked(size_t day);

  // The position is the day: cell 0 shows dailyBonus[0], so the order in the template matters.
  std::vector<Ref<DailyGiftUI>> _dailyGifts;
  BOOST_DESCRIBE_CLASS(PlatinumClubDailyGiftPopup, (PlatinumPopup), (), (), (_dailyGifts))
};

}  // namespace Vora::Clubs
