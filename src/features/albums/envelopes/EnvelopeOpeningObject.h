// An envelope that flies in, tears open and lays its stamps out in rows.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"

class EnvelopeOpeningObject : public Designed {
 public:
  using Views = std::vector<Ref<Object>>;

  void SetEnvelopeObject(const Views& stamps);
  void SetAllStamps(const Views& stamps);
  void SetStarsAmount(int envelopeType);
  void DoOutro() { Get<Animator>()->SetTrigger(END); }
  float GetAnimationLength(std::string clip = {}) const;  // none: of its opening

 protected:
  static constexpr const char *START = "Start", *END = "End";
  void OnEnabled() override { Get<Animator>()->SetTrigger(START); }  // at its start it would have been seen at rest

 private:
  static constexpr size_t MAX_STAMPS_PER_ROW = 5;
  static constexpr int SPARKS_PER_STAR = 14;

  void FillTheRoom(size_t stamps);
  void ThrowSparks() { sparks->Emit(SPARKS_PER_STAR * _stars); }

  Ref<Object> StampContainer1, StampContainer2;
  std::vector<Ref<Object>> StarObjects;  // one for each number of stars
  std::vector<SpritePtr> Flaps;          // likewise; none: it has one of its own
  Ref<Image> flap;
  Ref<Particles> sparks;
  int _stars = 5;

  BOOST_DESCRIBE_CLASS(EnvelopeOpeningObject, (Designed), (), (),
                       (StampContainer1, StampContainer2, StarObjects, Flaps, flap, sparks, ThrowSparks))
};

// Wears the head of the player's pet.
class DragonEnvelopeOpeningObject : public EnvelopeOpeningObject {
 protected:
  void OnStart() override;

 private:
  Ref<Image> _dragonImage;

  BOOST_DESCRIBE_CLASS(DragonEnvelopeOpeningObject, (EnvelopeOpeningObject), (), (), (_dragonImage))
};

// Holds stamps of one collection, whose page is open below it.
class CollectionEnvelopeOpeningObject : public EnvelopeOpeningObject {
 public:
  void SetCollectionLogoSprite(const SpritePtr& logo) { _collectionLogoImage->SetSprite(logo); }

 protected:
  void OnDestroyed() override;

 private:
  Ref<Image> _collectionLogoImage;

  BOOST_DESCRIBE_CLASS(CollectionEnvelopeOpeningObject, (EnvelopeOpeningObject), (), (), (_collectionLogoImage))
};
