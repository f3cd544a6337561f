// The developers' panel: a main page whose buttons open all others. A circle drawn on the screen opens and closes it.
#pragma once

#include <vector>

#include "core/VoraMonoton.h"
#include "engine/text/Text.h"
#include "shell/devtools/VoraDevPopupBase.h"
#include "shell/devtools/VoraDevToolsCircleDetector.h"

BOOST_DEFINE_ENUM_CLASS(VORA_DEV_CANVASES, NONE, VORA_MAIN_DEV_PANEL, GRAPHY, DEBUGER, EMAIL_SENDER, CLOSE_POPUPS,
                        NOTIFICATION, STATUS_CODE_OPTIONS, OPTIONS, ENV_CHANGER, MILE_STONE_OPTIONS,
                        PLAYER_PREFS_OPTIONS, ASSET_VIEWER)

class VoraDevToolsManager : public VoraMonoton<VoraDevToolsManager> {
 public:
  struct VoraDevCanvas {
    VORA_DEV_CANVASES CanvasType = VORA_DEV_CANVASES::NONE;
    Ref<VoraDevPopupBase> Popup;  // the page, or its template
    Ref<Button> ActionButton;
    bool IsStatic = false;  // the page is part of the panel
    BOOST_DESCRIBE_CLASS(VoraDevCanvas, (), (CanvasType, Popup, ActionButton, IsStatic), (), ())
  };

  void ToggleDevTools();
  void EnableCanvasGuiByType(VORA_DEV_CANVASES type);
  void Open(const Ref<::VoraDevPopupBase>& page);  // a copy of this template
  void CloseMainPage();

 protected:
  void OnStart() override;

 private:
  void OnClickedActionBtn(const VoraDevCanvas& canvas) { EnableCanvasGuiByType(canvas.CanvasType); }
  void OnClickedClosePopups();
  void SetEnvironmentText();
  std::vector<VoraDevCanvas> GetCombinedCanvases() const;

  Ref<VoraDevToolsCircleDetector> circleDetector;
  Ref<::VoraDevPopupBase> VoraDevPopupBase;  // the main page
  std::vector<VoraDevCanvas> voraDevStaticCanvases, voraDevCanvases;
  Ref<Text> EnvironmentAndVersionText;
  Ref<Button> ForceCloseLoaderButton, ResetPlayerPrefsButton, ClosePopup;
  BOOST_DESCRIBE_CLASS(VoraDevToolsManager, (Component), (), (),
                       (circleDetector, VoraDevPopupBase, voraDevStaticCanvases, voraDevCanvases,
                        EnvironmentAndVersionText, ForceCloseLoaderButton, ResetPlayerPrefsButton, ClosePopup))
};
