// Shows a prize that the server has decided, in a layout that the server has designed, and collects it. The kind of
// prize follows from the record that the pop-up is opened with.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/Widgets.h"
#include "records/sales/PrizePopups.h"
#include "ui/PopupBase.h"

class CollectCoinsController : public PopupBase {
 public:
  using UniqueIdData = objectLogic::UniqueIdData;

  void initPopup(const AnyData& data) override;
  void CollectPrize();
  void OnCloseClicked();
  void ClosePopup() override;

 private:
  using Kind = objectLogic::COLLECT_COINS_POPUP_TYPE;

  // What the pop-up needs to know of a prize, whichever record brought it.
  struct Prize {
    Kind kind = Kind::NOT_SET;
    std::int64_t totalWin = 0;
    std::string endpoint;
    std::shared_ptr<convertableObjects> body;
    std::map<std::string, std::string> words;  // for the places in the texts
  };

  static std::optional<Prize> Classify(const AnyData& data);
  Shared<objectLogic::CollectCoinsPopup> cPopupObject() const;
  void setPopup();
  void FetchBackground();
  void OnBackground(const SpritePtr& picture);
  void setTexts();
  void SetButtons();
  std::string replaceTextWithParams(std::string text) const;
  void PlayParticles();
  void RunAction();

  Ref<engine::Particles> Particles;
  Ref<Image> BgImage, Loader;
  Ref<Button> GetButton, CloseBtn;
  Prize _prize;
  Shared<objectLogic::CollectCoinsPopup> _cPopupObject;
  Job _fetching, _giveUp;

  BOOST_DESCRIBE_CLASS(CollectCoinsController, (PopupBase), (CollectPrize, OnCloseClicked), (),
                       (Particles, BgImage, Loader, GetButton, CloseBtn))
};
