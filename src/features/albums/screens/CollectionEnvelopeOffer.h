// Sells an envelope with stamps of the collection in front, and has it opened as soon as it comes.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/balance/PrizeMessageService.h"
#include "records/store/FeatureStore.h"

// Declares a panel that holds one store object and the album screen behind it, and that also
// subscribes to prize messages, which it accepts through CanHandle and then takes in Handle.
class StampAlbumMainScreen;

class CollectionEnvelopeOffer : public Designed, public IPrizeMessageSubscriber {
 public:
  Action<> OnCloseCollectionEnvelopeOfferEvent;  // by the player

  void InitOffer(const Ref<StampAlbumMainScreen>& controller);
  void UpdateOfferData();
  void ToggleOffer(bool isShown);

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  // The placeholders form a range: 3 and 5 would read as 3-5 Stamps. White is set again by a
  // second color tag instead of closing the first.
  static constexpr const char* DESCRIPTION_TEXT =
      "with <color=#FFEA00>{0}-{1}<color=#fff> Stamps\n<color=#FFEA00>from this Collection Only<color=#fff>!";
  static constexpr const char *START = "Start", *END = "End";

  void UpdateUI(const Vora::FeatureStore::StoreObject& item);
  void PurchaseStoreItem();
  void ToggleButtons(bool areOn);

  Ref<Button> _closeButton, _purchaseButton;
  Ref<Text> _descriptionText, _purchaseButtonText;

  Ref<StampAlbumMainScreen> _controller;
  Shared<Vora::FeatureStore::StoreObject> _storeObject;
  bool _isOpened = false;

  // Only the designed buttons and texts are described here; the controller, the store object and
  // the flag are left out.
  BOOST_DESCRIBE_CLASS(CollectionEnvelopeOffer, (Designed), (), (),
                       (_closeButton, _purchaseButton, _descriptionText, _purchaseButtonText))
};
