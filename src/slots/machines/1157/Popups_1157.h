// The lab's own pop-ups. Both answer when they go, however that happens.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "slots/engine/popups/FreeSpinsPopups.h"

// Shows its text for a moment.
class AnnouncementPopup_1157 : public PopupBase {
  void initPopup(const AnyData& data) override;
  void OnRemoved() override { DialogResponse(true); }

  Ref<Text> AnnouncementText;

  BOOST_DESCRIBE_CLASS(AnnouncementPopup_1157, (PopupBase), (), (), (AnnouncementText))
};

// Counts what the jackpot symbols have won, and adds it to the balance.
class BonusGameSummaryPopup_1157 : public PopupBase {
 public:
  struct Data {
    int jackpotsCount = 0;
    std::int64_t totalWin = 0;
  };

 private:
  void initPopup(const AnyData& data) override;
  void OnRemoved() override;
  void ClosePopup() override;
  void Collect();

  Ref<Text> JackpotsAmountText, CoinsAmountText;
  Ref<Button> CollectButton;
  SoundClipPtr JackpotPopupSound, JackpotCountSound;
  std::int64_t _totalWin = 0;
  Tween _count;

  BOOST_DESCRIBE_CLASS(BonusGameSummaryPopup_1157, (PopupBase), (), (),
                       (JackpotsAmountText, CoinsAmountText, CollectButton, JackpotPopupSound, JackpotCountSound))
};

namespace UIlogic {

// Its spins begin once the machine has dived.
class FreeSpins_1157 : public FreeSpins {
 public:
  static inline Event<Action<>> OnDiveWanted;  // the machine dives, then calls what it is given

  void initPopup(const AnyData& data) override;
  void OnStartPressed() override;

 private:
  void Dive();
  Ref<Image> BackgroundImage;
  BOOST_DESCRIBE_CLASS(FreeSpins_1157, (FreeSpins), (), (), (BackgroundImage))
};

}  // namespace UIlogic
