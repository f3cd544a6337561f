/*
 * Lays out the stamps of an opened envelope, sets its star look and tells callers how long its
 * clips run. A popup sets the stars and hands over the stamp views, then uses the clip length to
 * time its buttons. The star count is kept here because the sparks thrown later are multiplied by
 * it. One subclass adds a pet's head once it has loaded, and another refreshes the album when it
 * is destroyed.
 */
#include "features/albums/envelopes/EnvelopeOpeningObject.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/albums/AlbumHelp.h"
#include "features/pets/PetAssets.h"
#include "features/pets/PetsUtils.h"
#include "player/prizes/StampRules.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(EnvelopeOpeningObject);
REGISTER_COMPONENT(DragonEnvelopeOpeningObject);
REGISTER_COMPONENT(CollectionEnvelopeOpeningObject);

void EnvelopeOpeningObject::SetEnvelopeObject(const Views& stamps) {
  StampContainer2->Parent()->SetActive(stamps.size() > MAX_STAMPS_PER_ROW);
  for (size_t i = 0; i < stamps.size(); ++i) {
    stamps[i]->SetParent(i < MAX_STAMPS_PER_ROW ? StampContainer1 : StampContainer2, Keep::LocalPlace);
    if (auto group = stamps[i]->Get<FadeGroup>()) Tween::Fade(group, 1, 1);
  }
  FillTheRoom(stamps.size());
}

// A single row has room for larger stamps, the fewer the larger.
void EnvelopeOpeningObject::FillTheRoom(size_t stamps) {
  // Five stamps give 1440 / (246 * 5) = 1.17 and four give 1.46. Three would give 1.95, so from
  // there down the cap of 1.6 holds. With two rows the scale is left alone.
  constexpr float Room = 1440, Stamp = 246, Largest = 1.6F;
  if (stamps > 0 && stamps <= MAX_STAMPS_PER_ROW)
    StampContainer1->place.SetLocalScale(std::min(Largest, Room / (Stamp * static_cast<float>(stamps))));
}

void EnvelopeOpeningObject::SetAllStamps(const Views& stamps) {
  for (auto& stamp : stamps) stamp->SetParent(StampContainer1, Keep::LocalPlace);
}

void EnvelopeOpeningObject::SetStarsAmount(int envelopeType) {
  // Counts start at 1 and the lists at 0, so three stars use entry 2.
  _stars = StampRules::GetStarsCount(envelopeType);
  AlbumHelp::ShowOnly(StarObjects, _stars - 1);
  if (!Flaps.empty()) flap->SetSprite(Flaps.at(static_cast<size_t>(_stars) - 1));
}

float EnvelopeOpeningObject::GetAnimationLength(std::string clip) const {
  bool hasDiamonds = log::Contains(Name(), "black") || log::Contains(Name(), "pink");
  if (clip.empty()) clip = hasDiamonds ? "DiamondsEnvelope_Openning" : "Envelope_Openning";
  return Utils::GetAnimationDuration(Get<Animator>(), clip);
}

// The envelope opens whether or not the pet's head comes: the stamps must not wait for a picture.
void DragonEnvelopeOpeningObject::OnStart() {
  _dragonImage->GetObject().SetActive(false);
  if (Vora::Pets::SelectedPetName().empty()) return;
  Vora::Pets::LoadSelectedPetHead(Action<SpritePtr>(this, [this](SpritePtr head) {
    _dragonImage->SetSprite(head);
    _dragonImage->GetObject().SetActive(head != nullptr);
  }));
}

void CollectionEnvelopeOpeningObject::OnDestroyed() {
  // While the world is shutting down there is no album left to refresh.
  if (World::IsRunning()) AlbumHelp::Refresh();
}
