// The base of the developers' pages.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Widgets.h"

class VoraDevPopupBase : public Component {
 public:
  Event<VoraDevPopupBase&> OnObjectEnabled, OnObjectDisabled;
  bool isStatic = false;  // only shown and hidden; the others are made anew each time
  void OnClose() { OnClickedClose(); }

 protected:
  void OnStart() override { RegisterToButtons(); }
  void OnEnabled() override { OnObjectEnabled(*this); }
  void OnDisabled() override { OnObjectDisabled(*this); }
  virtual void RegisterToButtons();
  virtual void OnClickedClose();

  Ref<Button> closeBtn;
  BOOST_DESCRIBE_CLASS(VoraDevPopupBase, (Component), (isStatic), (closeBtn), ())
};
