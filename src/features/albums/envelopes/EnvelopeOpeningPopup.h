// Opens one envelope and shows its stamps. Leads on to the next one, to all that wait, or to the album.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/albums/AlbumRecords.h"
#include "records/albums/StampsEnvelope.h"
#include "records/convertableObjects.h"
#include "ui/PopupBase.h"

class CollectedStampParent;
class EnvelopeOpeningObject;

class EnvelopeOpeningPopup : public PopupBase {
 public:
  // Registered as a record in the .cpp. The field is described by its name, so renaming it changes
  // the described name too.
  struct DisplayedEnvelopes : convertableObjects {
    std::vector<std::string> uniqIds;
    BOOST_DESCRIBE_CLASS(DisplayedEnvelopes, (convertableObjects), (uniqIds), (), ())
  };

  // The data must hold a StampsEnvelope; without one the popup destroys itself.
  void initPopup(const AnyData& data) override;
  // The public way to close: it requests fresh album data and then calls the private closePopup,
  // which differs only by its first letter.
  void ClosePopup() override;

  static std::string GetEnvelopeSourceText(const std::string& source);

 protected:
  void OnDisabled() override { DialogResponse(true); }
  void OnRemoved() override;

 private:
  using Stamps = std::vector<Shared<objectLogic::Stamp>>;
  // The values index the prefab list, so a new kind needs its prefab at the same position. None is
  // -1 and must never be used as an index.
  enum Kind { None = -1, Star, Diamond, Dragon, Collection, Gold, Glossy };  // as in Envelopes_PREFABS

  static constexpr const char *ENVELOPE_POPUP_NAME = "envelope", *SWITCH = "Switch";
  static constexpr const char* _className = "EnvelopeOpeningPopup";

  static Kind KindOf(int envelopeType);
  void HandlePopupData();
  void ApplyLook(Kind kind);
  int RarityOf(Kind kind, int envelopeType) const;
  void ShowRarity(int stars);
  void MakeEnvelope(Kind kind, int envelopeType);
  std::vector<Ref<Object>> MakeViews(const Stamps& stamps) const;
  void TellShown();
  void StartShow();

  void BindButtons();
  void setMultiEnvelopesButtons();
  void ToggleButtons(bool areOn);
  void OnPressed(const Ref<Button>& button, Action<> deed);
  void onOpenAllClick();
  void ShowAllStamps(const Stamps& stamps);
  void GoOnToNext();
  void GoOnToAlbum();
  // What is passed runs after the outro and before the popup is destroyed. Without it, the
  // excitement sale is checked instead.
  void closePopup(Action<> continuation = {});

  Ref<Object> parentObj, EnvelopeObjectContainer, Burst;
  Ref<Image> Ground;
  std::vector<SpritePtr> Grounds;  // one for each number of stars
  Ref<Particles> Twinkles;
  // Indexed by Kind, so it needs six entries, up to Glossy at 5.
  std::vector<Ref<EnvelopeOpeningObject>> Envelopes_PREFABS;
  // Holds stamps without an envelope around them: for kind None, and after "open all".
  Ref<EnvelopeOpeningObject> AllEnvelopes_PREFAB;
  Ref<Button> OpenAlbumButton, CloseButton, OpenAllButton, NextButton;  // each is shown and hidden with its parent
  Ref<Image> NextButtonEnvelopeImg, SpotImage, SecondarySpotImage;
  // Sticky stamps use the glossy prefab and the rest use the other.
  Ref<CollectedStampParent> _newStampObject, _glossyStampPrefab;
  // The second one takes the gradient, and all get the same words.
  std::vector<Ref<Text>> HeadlineTexts;
  Ref<Text> EnvelopeSourceText, SecondaryHeadlineText;
  Ref<Animator> HeadlineTextsAnimator;
  SoundClipPtr EnvelopeBGSound, EnvelopeTitleInSound, EnvelopeVoiceOverSound, EnvelopeFlyInSound,
      EnvelopeStampsRevleadSound;

  // Set once in initPopup. The later steps read it without a check, as they run only after it was
  // found.
  std::shared_ptr<objectLogic::StampsEnvelope> _envelope;
  // Empty for kind None, so test it before use.
  Ref<EnvelopeOpeningObject> envelopeOpeningObject;
  // openAlbum is settled when the buttons are bound. _isClosing is set by closePopup and not
  // cleared again, so a popup closes once.
  bool openAlbum = false, _isClosing = false;

  BOOST_DESCRIBE_CLASS(EnvelopeOpeningPopup, (PopupBase), (), (),
                       (parentObj, EnvelopeObjectContainer, Burst, Ground, Grounds, Twinkles, Envelopes_PREFABS,
                        AllEnvelopes_PREFAB, OpenAlbumButton, CloseButton, OpenAllButton, NextButton,
                        NextButtonEnvelopeImg, SpotImage, SecondarySpotImage, _newStampObject, _glossyStampPrefab,
                        HeadlineTexts, EnvelopeSourceText, SecondaryHeadlineText, HeadlineTextsAnimator,
                        EnvelopeBGSound, EnvelopeTitleInSound, EnvelopeVoiceOverSound, EnvelopeFlyInSound,
                        EnvelopeStampsRevleadSound))
};
