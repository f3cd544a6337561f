// A chest that the server fills. One that is ready opens by itself; another is bought first, or is on the house.
#pragma once

#include "features/offers/mystery_box/MystBoxEndPopup.h"
#include "records/store/Products.h"

enum class AssetBundleControllerType : int;

// The pop-up in the queue: it fetches the box's design, and holds the box.
class MystBoxParent : public PopupBase {
 public:
  static void checkForMystBox();  // opens the one that came with the login
  static void Open(const Shared<objectLogic::MystBoxItem>& box);

  void initPopup(const AnyData& data) override;

 private:
  void OnRemoved() override;

  AssetBundleControllerType boxType{};
  BOOST_DESCRIBE_CLASS(MystBoxParent, (PopupBase), (), (), ())
};

namespace UIlogic {

class MystBox : public PopupBase {
 public:
  void Setup(const Shared<objectLogic::MystBoxItem>& item, const Ref<MystBoxParent>& container);
  void OpenBox();
  void OnClick_Close();

 private:
  using Answer = std::shared_ptr<objectLogic::MystBoxResponse>;

  void ShowPrice();
  void setBox();
  void ShowPossiblePrize(MYSTBOX_PRIZES prize, Object& line) const;
  void OpenBought(const Shared<objectLogic::MystBoxItem>& box);
  void AskForPrize();
  void showPrize(Answer answer);
  void GivePrize(const objectLogic::MystBoxResponse& answer);
  void ComeAfterLogin();
  void UnloadAndDestroy();
  SpritePtr PictureOf(int prize) const { return prize >= 0 && prize < std::ssize(Prizes) ? Prizes[prize] : nullptr; }

  Ref<engine::Button> Button, exitBtn;
  Ref<Image> PrizeSprite;
  Ref<Text> priceText;
  std::vector<SpritePtr> Prizes;  // by MYSTBOX_PRIZES
  Ref<Object> AvailablePrizes;    // each child has a "picture", a "text" and a "multiplier"
  Ref<Object> OnTheHouseText, openParticles;
  Ref<Animator> chestAnim;

  Ref<MystBoxParent> parent;
  Shared<objectLogic::MystBoxItem> mystBoxItem;
  std::shared_ptr<objectLogic::OpenMysteriousBoxData> _question;
  Answer _answer;
  BOOST_DESCRIBE_CLASS(MystBox, (PopupBase), (OpenBox, OnClick_Close), (),
                       (Button, exitBtn, PrizeSprite, priceText, Prizes, AvailablePrizes, OnTheHouseText, openParticles,
                        chestAnim))
};

}  // namespace UIlogic
