// The open book: a page for each collection, of which one is in front. Hosts the genie and the collection's offer.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/screens/ConvertPopups.h"
#include "records/albums/AlbumRecords.h"
#include "ui/Popup.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/SwipeDetector.h"

class AlbumStamp;
class AlbumStampCollection;
class CollectionEnvelopeOffer;
class StampAlbumMainScreen;
class WildGenieController;

struct AlbumControllerData {
  Ref<StampAlbumMainScreen> stampAlbumMainScreen;
  // Starts at 0 and pairs with unCollectedCollections below; a default-built record holds no
  // collections to visit, no genie type and genie mode off.
  int collectionIndex = 0;
  objectLogic::StampsCollections unCollectedCollections;  // visited and scored in this order
  bool isWildGenieMode = false;
  ::WildGenieType WildGenieType = ::WildGenieType::None;
  std::string genieId;
  DateTime genieEnd;
};

class AlbumController : public PopupBase {
 public:
  // Static, so a listener needs no controller at hand, but it also hears from whichever album is
  // open.
  static inline Event<> OnPageMovedEvent, OnAlbumCloseEvent;
  static inline Event<bool> ToggleButtonsInteractionEvent;

  // Static because AlbumStamp::ShowState calls it without reaching for its controller. A missing
  // stamp is marked when this result equals the genie's type, and dimmed when it doesn't.
  static WildGenieType GetGenieTypeForStampType(int stampType);

  void initPopup(const AnyData& data) override;
  // The detector is off while a child pop-up is open, so that a swipe made over the child can't
  // turn the page beneath it.
  void onChildPopupStart() override { swipeDetector->SetEnabled(false); }
  void onChildPopupEnd() override;
  void ClosePopup() override { ClosePopup(false); }
  void ClosePopup(bool openStore);
  // Neither of these two checks the range: on page 0 movePageDown asks MoveTo for -1, so a limit
  // belongs in MoveTo, not in the callers.
  void movePageUp() { MoveTo(currentPageIndex + 1); }
  void movePageDown() { MoveTo(currentPageIndex - 1); }
  void ToggleButtonsInteraction(bool areOn);

  // ---- For its pages ----
  const Ref<StampAlbumMainScreen>& GetMainScreenController() const { return _albumControllerData.stampAlbumMainScreen; }
  // Read by a page's BeginSequence: while it is true, a complete collection that comes to the
  // front is not sent for scoring, and the page simply opens.
  bool IsWildGenieMode() const { return isWildGenieMode; }
  // MakeStamps hands this to each stamp. A stamp calls it while no genie is active; otherwise the
  // press goes to AlbumStamp::OnStampButtonClicked.
  void onStampClickHandler(AlbumStamp& stamp);
  void onConvertAllClickHandler(const Ref<Button>& button, int collectionId);

 protected:
  virtual objectLogic::StampsCollections GetCollections() const;
  virtual void movePage();
  virtual void OnAlbumDataRefreshed();

  Ref<AlbumStampCollection> frontStampCollection;

 private:
  static constexpr float OPEN_PAGE_ANIMATION_DELAY = 0.6f, CLOSE_PAGE_ANIMATION_DELAY = 0.9f;

  void BindButtons();
  void SetCollections();
  Ref<AlbumStampCollection> FindPage(int collectionId) const;
  int FrontCollectionId() const;

  void MoveTo(int index);
  bool TakeNextUncollected();
  void onPageAnimationEnd();
  void OnFinishedPageAnimationSequence();
  void CheckForCompletedAlbum();
  void GetCollectionEnvelopeOfferObject(int collectionId);
  void OpenConversion(const Ref<Button>& button, const PopupPtr& request);

  void LoadAndInitGenieControllerObject();
  void InitGenieController();
  void OnWildGenieEnd(const std::shared_ptr<objectLogic::GenieStampUsedResponse>& wish);
  void ShowGenieState();

  Ref<Object> PagesContainer, stampLayout, ConvertStampPopup, ConvertAllStampsPopup;
  Ref<Animator> popupAnimator;
  Ref<AlbumStampCollection> AlbumStampCollection_PREFAB;
  Ref<Button> CloseButton, ArrowLeftButton, ArrowRightButton, StoreEnvelopeButton;
  SoundClipPtr CollectionCloseSound;
  std::vector<SoundClipPtr> FlippingPageSounds;

  AlbumControllerData _albumControllerData;
  std::vector<Ref<AlbumStampCollection>> albumStampCollectionsList;
  int _albumId = 0, currentPageIndex = 0, previousPageIndex = 0;
  Ref<SwipeDetector> swipeDetector;
  Ref<Button> invokedButton;  // that opened a child pop-up
  // The leading :: is needed, because inside this class the plain name means this member and not
  // the type.
  Ref<::WildGenieController> WildGenieController;
  Ref<CollectionEnvelopeOffer> _collectionEnvelopeOfferPrefab;
  // This isWildGenieMode is separate from the one in _albumControllerData, and it is the one that
  // pages get from IsWildGenieMode().
  bool isWildGenieMode = false, _isWildGenieLoaded = false;
  bool showAlbumCompletedPopup = false, _checksAlbumAfterWish = false;
  bool _areButtonsOn = false, _isClosing = false;
  bool _hasMissedNews = false;  // while new stamps, a reward or a rule were being shown

  // Members are listed here by name, so a rename has to be repeated. Run-time state such as the
  // page list and indices is left out.
  BOOST_DESCRIBE_CLASS(AlbumController, (PopupBase), (), (),
                       (PagesContainer, stampLayout, ConvertStampPopup, ConvertAllStampsPopup, popupAnimator,
                        AlbumStampCollection_PREFAB, CloseButton, ArrowLeftButton, ArrowRightButton,
                        StoreEnvelopeButton, CollectionCloseSound, FlippingPageSounds))
};
