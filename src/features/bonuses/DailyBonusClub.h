// The daily bonus of the clubs. The server grants it as the pop-up opens.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/clubs/Club.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct VoraCoinsWin;
}

// What the pop-ups with and without adverts share.
class ClubBonusPopup : public PopupBase {
 public:
  struct ClubPicture {
    Vora::Clubs::ClubType club = Vora::Clubs::ClubType::NONE;
    SpritePtr sprite;
    BOOST_DESCRIBE_CLASS(ClubPicture, (), (club, sprite), (), ())
  };

 protected:
  virtual void OnGranted() = 0;
  virtual bool IsUntouched() const = 0;  // then it comes again after a long break
  void OnRemoved() override { Pay({}); }

  void AskForBonus();
  void Pay(const Ref<Object>& from);  // once

  Ref<Object> parentObj;
  Ref<Text> coinsText, dayText;
  Ref<Image> clubImage;
  Ref<Animator> popupAnimator;
  std::vector<ClubPicture> ClubUiData;

 private:
  void ActivatePopup(std::shared_ptr<objectLogic::VoraCoinsWin> win);
  SpritePtr PictureOfClub() const;

  std::shared_ptr<objectLogic::VoraCoinsWin> _voraCoinsWin;  // until it is paid
  BOOST_DESCRIBE_CLASS(ClubBonusPopup, (PopupBase), (),
                       (parentObj, coinsText, dayText, clubImage, popupAnimator, ClubUiData), ())
};

class DailyBonusClub : public ClubBonusPopup {
 public:
  void initPopup(const AnyData& data) override;
  void OnClickCollect();

 private:
  void OnGranted() override;
  bool IsUntouched() const override { return !_clickedCollect; }

  Ref<Object> loaderParent;
  Ref<FadeGroup> cnvs;
  Ref<Button> collectBtn;
  bool _clickedCollect = false;
  BOOST_DESCRIBE_CLASS(DailyBonusClub, (ClubBonusPopup), (), (), (loaderParent, cnvs, collectBtn))
};
