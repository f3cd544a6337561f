// The elements of a generated pop-up. Each takes on the look of one record of the server's design.
#pragma once

#include "engine/content/Designed.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "selling/sales/SaleNames.h"

struct DownloadedResponseDataObject {
  DynamicPopups::ImageData imageData;
  bool isDownloaded = false;
};

namespace DynamicPopups::StructurePopup::General {

class DynamicPopupUI : public Designed {
 public:
  static constexpr const char* SPRITES_PATH = "General/";

  void BindData(const GameObjectBasicData& placement);
  virtual void InjectController(Component& controller) {}
  BOOST_DESCRIBE_CLASS(DynamicPopupUI, (Designed), (), (), ())
};

class DynamicTextUI : public DynamicPopupUI {
 public:
  static constexpr const char *LEFT_ALLIGN = "LEFT", *RIGHT_ALLIGN = "RIGHT", *FONT_PATH = "Fonts/",
                              *GRADIENT_STYLES_PATH = "TextGradientsStyles/";

  void BindData(const PopupText& design);
  Ref<Text> Label() const { return _label ? _label : Get<Text>(); }
  static Align TextGetAnchor(const std::string& align);

 protected:
  bool _keepsLook = false;  // that of its template: it takes only the words and the gradient

 private:
  void SetLook(Text& label, const PopupText& design);

  Ref<Text> _label;  // none: the one on its own object
  BOOST_DESCRIBE_CLASS(DynamicTextUI, (DynamicPopupUI), (), (_keepsLook), (_label))
};

class DynamicBtnUI : public DynamicPopupUI {
 public:
  Event<> OnButtonClick;

  virtual void BindData(const ButtonActionStructure& design);
  void SetInteractable(bool isInteractable) { Get<Button>()->SetInteractable(isInteractable); }

 protected:
  void OnStart() override;
  virtual void OnButtonClicked() { OnButtonClick(); }

  Ref<DynamicTextUI> childText;
  BOOST_DESCRIBE_CLASS(DynamicBtnUI, (DynamicPopupUI), (), (childText), ())
};

class DynamicImageUI : public DynamicPopupUI {
 public:
  Event<bool> OnFinishedSettingImage;  // whether it has its picture

  void BindData(const ImageData& design);
  // One that only an address can fill; without its picture the whole object stays hidden.
  void BindData(const ImageData& design, Action<const DownloadedResponseDataObject&> onHandled);
  void SetSprite(const SpritePtr& sprite, bool setNativeSize);
  BOOST_DESCRIBE_CLASS(DynamicImageUI, (DynamicPopupUI), (), (), ())
};

}  // namespace DynamicPopups::StructurePopup::General
