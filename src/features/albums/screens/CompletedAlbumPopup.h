// The whole album is complete: has it scored and celebrates. After the first time the golden round is announced.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/player/BalanceRecords.h"
#include "ui/PopupBase.h"

class CompletedAlbumPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 protected:
  void OnRemoved() override;

 private:
  using Win = std::shared_ptr<objectLogic::VoraCoinsWin>;

  void Score(Action<> onFailed);
  void UseGoldenRibbons();
  void onScoreAlbum(Win win);

  Ref<Object> parentObj;  // hidden until the server has paid
  Ref<Button> CloseButton;
  Ref<Text> WinAmountText;
  SoundClipPtr AlbumCompletedMusic, AlbumCompletedStampSound, AlbumCompletedFireworksSound, AlbumCompletedCoinsFlySound;
  std::vector<Ref<Image>> _backRibbonImages, _frontalRibbonImages;
  SpritePtr _backRibbonSprite, _leftFrontalRibbonSprite, _rightFrontalRibbonSprite;

  bool _isGolden = false;  // the round that ends; the album may know of the next one before its own answer comes
  std::int64_t _totalWin = 0;
  Win _coinsWin;

  BOOST_DESCRIBE_CLASS(CompletedAlbumPopup, (PopupBase), (), (),
                       (parentObj, CloseButton, WinAmountText, AlbumCompletedMusic, AlbumCompletedStampSound,
                        AlbumCompletedFireworksSound, AlbumCompletedCoinsFlySound, _backRibbonImages,
                        _frontalRibbonImages, _backRibbonSprite, _leftFrontalRibbonSprite, _rightFrontalRibbonSprite))
};

class GoldenRoundPopup : public PopupBase {
 public:
  static constexpr const char* NAME = "STAMP_ALBUM_GOLDEN_ROUND_POPUP";

  void initPopup(const AnyData& data) override;

 private:
  Ref<Animator> _popupAnimator;
  Ref<Button> _button;

  BOOST_DESCRIBE_CLASS(GoldenRoundPopup, (PopupBase), (), (), (_popupAnimator, _button))
};
