// The pop-ups that begin and end a machine's free spins.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class Slot;
namespace objectLogic {
struct freeSpinsSelectResponse;
}

struct FreeSpinsData {
  int Number = 0;
  std::string Description;
  int Multiplier = 0;  // below 1: none
};

struct FreeSpinsDataImg {
  SpritePtr Icon;  // the symbol that was chosen for them
  int Amount = 0;
};

namespace UIlogic {

// Tells how many were won, and starts them. Takes their number, a FreeSpinsData or a FreeSpinsDataImg.
class FreeSpins : public PopupBase {
 public:
  static inline Event<> OnFreeSpinsPopupDestroyedEvent;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override { OnStartPressed(); }
  void setFreeSpinsNumber(int count);
  void playFreeSpinSound();
  virtual void OnStartPressed();
  void StartFreeSpins();
  void OnRetrigger() { StartFreeSpins(); }

 protected:
  void OnRemoved() override { OnFreeSpinsPopupDestroyedEvent(); }

  Ref<Text> FreeSpinsNumberTMPro, Description;
  Ref<engine::Button> Button;
  Ref<Image> iconOfSymbol;
  Ref<engine::Particles> Particles;
  bool PlayEncourageSound = true, PlayBgFreeSpinsMusic = true;
  int _freeSpinsNumber = 0;
  bool _isStarting = false;

 private:
  void Read(const AnyData& data);

  Job _cheer;
  BOOST_DESCRIBE_CLASS(FreeSpins, (PopupBase), (OnStartPressed, StartFreeSpins, OnRetrigger),
                       (FreeSpinsNumberTMPro, Description, Button, iconOfSymbol, Particles, PlayEncourageSound,
                        PlayBgFreeSpinsMusic),
                       ())
};

// Several offers, of which the player takes one. The server says how many spins that is.
class MultiFreeSpins : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void SelectIndex(int index);
  void closePopup() { DestroyPopup(); }  // NOLINT(bugprone-virtual-near-miss): the queue's own closes no choice

 protected:
  void OnStart() override;
  void SetResult(const std::shared_ptr<objectLogic::freeSpinsSelectResponse>& answer,
                 const std::shared_ptr<objectLogic::HttpAPIError>& error);

  Ref<engine::Particles> Particles;
  bool PlayEncourageSound = true;
  bool _isWaitingForHttpResult = false;
  BOOST_DESCRIBE_CLASS(MultiFreeSpins, (PopupBase), (SelectIndex, closePopup), (Particles, PlayEncourageSound), ())
};

// A machine's own summary. It hands a total above the bet on to the big-win pop-up, and ends the free spins.
class FreeSpinsEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void InitStartingProcess();
  void ClosePopup() override { OnClose(); }
  void OnClose();

 protected:
  Ref<Text> TotalSpinsNumber, TotalWinAmount;
  Ref<engine::Particles> Particles;
  Ref<Button> CloseButton;
  std::string SoundName;  // one more, for the close
  BOOST_DESCRIBE_CLASS(FreeSpinsEndPopup, (PopupBase), (OnClose),
                       (TotalSpinsNumber, TotalWinAmount, Particles, CloseButton, SoundName), ())
};

}  // namespace UIlogic
