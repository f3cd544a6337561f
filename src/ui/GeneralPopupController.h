// A pop-up that the server lays out: a picture, texts over it, a button that opens a feature, and a close button.
#pragma once

#include <memory>

#include "ui/PopupBase.h"

namespace engine {
class Button;
class Image;
class Text;
struct HttpAnswer;
}  // namespace engine

namespace objectLogic {
struct GeneralPopupObject;
struct GeneralText;
}  // namespace objectLogic

class GeneralPopupController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClick_Close();

 private:
  void AddText(const objectLogic::GeneralText& design);
  void SetButton();
  void SetCloseButton();
  void LoadMainImage();
  void OnMainImage(const HttpAnswer& answer);

  Ref<Button> button_PREFAB;
  Ref<Text> text_PREFAB;
  Ref<Object> parent;  // hidden while the picture is on its way
  Ref<Image> closeBtn, panelImg;
  Ref<Object> loaderObj;
  std::shared_ptr<objectLogic::GeneralPopupObject> data;
  BOOST_DESCRIBE_CLASS(GeneralPopupController, (PopupBase), (OnClick_Close), (),
                       (button_PREFAB, text_PREFAB, parent, closeBtn, panelImg, loaderObj))
};
