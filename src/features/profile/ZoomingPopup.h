// A screen that waits for the server behind a loader, then grows out of the middle, and shrinks away at its end.
#pragma once

#include "engine/drawing/Graphic.h"
#include "ui/PopupBase.h"

class ZoomingPopup : public PopupBase {
 public:
  void ClosePopup() override { Close(); }

 protected:
  void ShowLoader();
  bool IsLoading() const { return loader->IsActive() && !_isClosing; }
  void ShowContent();
  void Close(Action<> afterwards = {});

 private:
  Ref<Image> blackRect;
  Ref<Object> loader, parent;
  bool _isClosing = false;
  BOOST_DESCRIBE_CLASS(ZoomingPopup, (PopupBase), (), (), (blackRect, loader, parent))
};
