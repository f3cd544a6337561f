// The album's main screen: its totals, and a row of collections to open. Holds the server's answer for their pages.
#pragma once

#include "core/Names.h"
#include "engine/basics/Guid.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/StampsAlbumController.h"
#include "records/albums/AlbumRecords.h"
#include "ui/PopupBase.h"

class StampsCollectionButton;
class WildGenieButton;
namespace Vora::Albums {
class AlbumRedeemEnterButton;
}
// Still incomplete here: openStampCollection takes it by value, which a declaration allows, but a
// source that defines or calls that method needs the full definition.
struct AlbumControllerData;

// Works on one album answer, data, which starts out null. UpdateAlbumAsCompleted and
// UpdateTotalTicketAmount write straight into it without asking the server, so whoever holds the
// same album sees the change.
class StampAlbumMainScreen : public PopupBase {
 public:
  enum class CollectionType { Regular = 0, Glossy = 1 };
  using Genie = Shared<objectLogic::GenieStampData>;

  // Both are static, so all screens of this class share them and they outlive each one.
  // OnAlbumDataRefreshedEvent is a plain member: a listener needs the screen itself to subscribe,
  // and the event goes when the screen does.
  static inline Event<bool> OnToggleAlbumRankingEvent;
  static inline Event<> OnCloseAlbumEvent;
  Event<> OnAlbumDataRefreshedEvent;

  void initPopup(const AnyData& given) override;
  void onChildPopupEnd() override;
  void CloseAlbum(bool openStore);
  void RefreshData();
  void WishWith(WildGenieType genie);  // opens a page for it, once the server has listed it
  // The default name is a temporary that lives only until the call ends, so an implementation that
  // needs it later, say in a callback, must keep a copy.
  void OpenInformationPopup(Action<> onPopupCloseCallback, const std::string& sortingLayerName = {});

  // Returns a reference to the member, not a copy: it is null before an album is stored and shows
  // a later one once data is reassigned. Copy the pointer to hold on to one answer.
  const AlbumPtr& GetData() const { return data; }
  bool IsAlbumCompleted() const { return data && data->completed; }
  void UpdateCollectionDataAsCompleted(int collectionID, CollectionType type);
  // Precondition: data is set, as it is dereferenced untested. Only the flag changes here; nothing
  // is redrawn.
  void UpdateAlbumAsCompleted() { data->completed = true; }
  void SendGenieAway(const std::string& genieId);  // it has granted its wish
  // Takes the new total, not a difference: with 5 tickets held, passing 3 leaves 3. Data must be
  // set, and the text on screen isn't touched here.
  void UpdateTotalTicketAmount(int ticketAmount) { data->tickets = ticketAmount; }

  std::vector<Genie> GetActiveGenieStampsDataByType(WildGenieType type) const;
  Genie GetMostRecentActiveGenie(WildGenieType type) const;  // the one that ends first

 protected:
  // Centring runs again on each OnFrame, so CenterShortRow has to be cheap and give the same place
  // when nothing has changed.
  void OnFrame() override { CenterShortRow(); }
  void OnRemoved() override;

 private:
  static constexpr const char* _className = "StampAlbumMainScreen";
  static constexpr const char *SELECT_TAB = "Select", *UNSELECT_TAB = "Unselect", *TOP_UI_ALBUM = "Album",
                              *TOP_UI_GLOSSY = "Glossy";

  void BindButtons();
  void CheckForVideo();
  void OnInfoClicked();
  void FireCloseAlbumEvent();
  void CloseAlbumFinal(bool openStore);
  void PlayOutro(bool openStore);
  float IntroSeconds() const;

  void OnAlbumDataResponse(AlbumPtr album);
  void GiveUp();
  void ProcessAlbumResponse(const AlbumPtr& album);
  void InitUI();
  bool LoadGlossyTemplates();
  void SetCollections();
  void CenterShortRow();
  void ShowTotals();
  void SetEndDateText();
  void PlayIntro();
  void CheckForUncollected();
  void ShowGenies();
  void CheckForGenie(const Ref<WildGenieButton>& button, WildGenieType type);
  void ShowClawEntry();

  void OnScrolled();
  void HandlePageChange(CollectionType type, bool moveRow);
  float XPosOf(CollectionType type) const;
  float WidthOf(const Place& card, size_t count) const;  // of so many side by side

  void stampCollectionButtonHandler(const objectLogic::StampsCollectionBase& collection,
                                    objectLogic::StampsCollections unCollectedCollections);
  void openCollectionsWithWildGenie(const Genie& genie);
  void openStampCollection(AlbumControllerData page, bool isSticky);

  Ref<Object> NewAlbum_PREFAB, StampInformationPopup_PREFAB, glossyCollectionTutorialObject;
  Ref<StampsCollectionButton> StampCollectionButton_PREFAB;
  Ref<Object> parentObject, InProgressContainer, CompletedContainer, CollectionsContainer, sideButtonsParent;
  Ref<Text> TotalWinAmountText, TotalStampsProgressionText, EndDateText, TotalTicketsText;
  Ref<Animator> GoldenRoundIndicatorAnimator, _topUiAnimator;
  Ref<Button> CloseButton, InfoButton, StoreEnvelopeButton, _videoButton, glossyCollectionButton, albumCollectionButton;
  Ref<Vora::Albums::AlbumRedeemEnterButton> NewRedeemerMachineButton;
  Ref<WildGenieButton> _regularWildGenieButton, _diamondWildGenieButton;
  Ref<ScrollView> collectionScrollView;
  Ref<Image> BlockerImage;
  SpritePtr CollectionCompletedSprite;
  SoundClipPtr AlbumThemeMusic, AlbumOpenMusic, CollectionButtonClickedSound;

  // Absent from the description below, so nothing that goes by it can fill them; code has to set
  // them.
  Ref<Object> NewGlossyAlbum_PREFAB, StampCollectionGlossyButton_PREFAB;  // of their own package
  AlbumPtr data;
  CollectionType _currentCollection = CollectionType::Regular;
  // None means that no genie is waiting, and a new screen starts that way.
  WildGenieType _wildGenieType = WildGenieType::None;  // that waits for its page
  bool showIntroAnimation = true, _isClosing = false;
  PopupPtr _page;  // of a collection, the last one
  int _lostAnswers = 0;
  bool _hasOpenedUncollected = false;  // once: a score that fails would else open them again and again
  Tween _tabMove;
  Guid _endTimer;
  Job _nextAlbum;
  Ref<Object> informationPopup, _tour;

  // The lists are the bases, then public, protected and private members; just private fields are
  // described. A renamed or removed field has to change here too. Run-time state such as data and
  // _page is left out.
  BOOST_DESCRIBE_CLASS(StampAlbumMainScreen, (PopupBase), (), (),
                       (NewAlbum_PREFAB, StampInformationPopup_PREFAB, glossyCollectionTutorialObject,
                        StampCollectionButton_PREFAB, parentObject, InProgressContainer, CompletedContainer,
                        CollectionsContainer, sideButtonsParent, TotalWinAmountText, TotalStampsProgressionText,
                        EndDateText, TotalTicketsText, GoldenRoundIndicatorAnimator, _topUiAnimator, CloseButton,
                        InfoButton, StoreEnvelopeButton, _videoButton, glossyCollectionButton, albumCollectionButton,
                        NewRedeemerMachineButton, _regularWildGenieButton, _diamondWildGenieButton,
                        collectionScrollView, BlockerImage, CollectionCompletedSprite, AlbumThemeMusic, AlbumOpenMusic,
                        CollectionButtonClickedSound))
};
