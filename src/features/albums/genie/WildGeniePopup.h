// Announces a genie that was won. Its data is the prize message.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "kit/OpenPopupCommand.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/Popup.h"
#include "ui/PopupBase.h"

// Both kinds of popup share this code, so a change here reaches the diamond one too.
class WildGeniePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 protected:
  // Used when the album is opened. The command picks the template from the message instead, so
  // each template must carry the class of the same kind.
  virtual WildGenieType GenieType() const { return WildGenieType::RegularWildGenie; }
  void OnDisabled() override;

 private:
  void ToggleButtons(bool areOn);
  void Leave(float delay);
  void End();

  Ref<Animator> PopupAnimator, GenieAnimator;
  Ref<Button> OpenAlbumButton, CloseButton;
  Ref<Text> HeadlineText, TimerText;
  // Without a theme, initPopup leaves the music alone.
  SoundClipPtr _genieTheme, _genieAppearSound;
  // Stays false until the open button is pressed, so End closes without the album by default.
  bool openAlbumWithGenie = false;

  BOOST_DESCRIBE_CLASS(WildGeniePopup, (PopupBase), (), (),
                       (PopupAnimator, GenieAnimator, OpenAlbumButton, CloseButton, HeadlineText, TimerText,
                        _genieTheme, _genieAppearSound))
};

class DiamondGeniePopup : public WildGeniePopup {
  WildGenieType GenieType() const override { return WildGenieType::DiamondWildGenie; }
  BOOST_DESCRIBE_CLASS(DiamondGeniePopup, (WildGeniePopup), (), (), ())
};

// WithData must be called before the command runs, or it logs an error and opens nothing. The With
// methods return the command, so the calls can be chained.
class OpenWildGeniePopupCommand : public OpenPopupCommand<OpenWildGeniePopupCommand> {
 public:
  // Opening at once is only the default; WithPopupState replaces it.
  OpenWildGeniePopupCommand() { _showPopupState = SHOW_POPUP_STATE::OPEN_IMMEDIATELY; }
  OpenWildGeniePopupCommand& WithData(PrizeMessage message) { return Set(_messageData, std::move(message)); }
  OpenWildGeniePopupCommand& WithPopupState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  OpenWildGeniePopupCommand& WithErrorHandler(Action<> onError) { return WithOnError(std::move(onError)); }

 private:
  void InternalExecute() override;

  PrizeMessage _messageData;
};
