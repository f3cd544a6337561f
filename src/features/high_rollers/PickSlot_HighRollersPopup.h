// On the way into a machine, a rich player is asked: the regular way, or as a high roller?
#pragma once

#include "core/BasicCommand.h"
#include "engine/drawing/Graphic.h"
#include "records/ShownScene.h"
#include "records/clubs/Club.h"
#include "selling/sales/SaleService.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"

struct HighRollersLoungePopupData {
  std::string unlockPopupId;  // the key of the sale that those see who may not yet
  SpritePtr slotSprite;
  Action<> regularCallback, highRollerCallback;
  Visit visit;  // that has led to the question
};

class OpenHighRollersPopupCommand : public BasicCommand<> {
 public:
  // The callback is told whether the player goes on as a high roller; it is not called when they turn back.
  OpenHighRollersPopupCommand(SpritePtr slotSprite, Action<bool> callback)
      : _slotSprite(std::move(slotSprite)), _callback(std::move(callback)) {}

 private:
  void InternalExecute() override;

  SpritePtr _slotSprite;
  Action<bool> _callback;
};

namespace Features::HighRollersLoungePopup::Scripts {

class PickSlot_HighRollersPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { DestroyAfterOutro(Get<Animator>(), "Popup_ScaleUpWithRotation_Outro"); }

 protected:
  void OnFrame() override;

 private:
  void InitializePopup(const HighRollersLoungePopupData& data);
  void SetSlotImage(const SpritePtr& slotSprite);
  void SetupButtons(const HighRollersLoungePopupData& data);
  void ToggleButtonsInteractible(bool state);
  void ToggleLockMode();
  void OpenSalePopup(const std::string& popupId);
  void ShowSale(const SalePtr& sale);

  Visit _visit;
  Ref<Object> _unlockedUI, _lockedUI;
  Ref<Button> _playRegularContainerButton, _playHighRollerContainerButton, _unlockContainerButton, _closeButton;
  Ref<Image> _regularButtonGlass, _highRollerButtonGlass;

  BOOST_DESCRIBE_CLASS(PickSlot_HighRollersPopup, (PopupBase), (), (),
                       (_unlockedUI, _lockedUI, _playRegularContainerButton, _playHighRollerContainerButton,
                        _unlockContainerButton, _closeButton, _regularButtonGlass, _highRollerButtonGlass))
};

}  // namespace Features::HighRollersLoungePopup::Scripts

Vora::Clubs::ClubType PlayersClub();
