// Opens beside the lounge's side button when the bet changes, and shows how much it weighs for the rooms' items.
#pragma once

#include "engine/widgets/Widgets.h"
#include "features/lounge/LoungeListener.h"
#include "player/buttons/BaseWidget.h"

class LoungeWidget : public BaseWidget {
 public:
  void UpdateWidgetProgressBar();
  void CloseWidget() { closeWidget(); }
  void LoungeListenerOnModelCollections(const LoungeListener::Models& data);

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  Ref<Image> ProgressBarImage;
  bool _enableLoungeWidget = false, _featureIsDone = false;
  BOOST_DESCRIBE_CLASS(LoungeWidget, (BaseWidget), (), (), (ProgressBarImage))
};
