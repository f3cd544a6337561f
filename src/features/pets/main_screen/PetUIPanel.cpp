/*
 * Fills the panel with the selected pet's name, energy, countdown and the worth of its trick and
 * perk. Data and energy events, and the end of the countdown, lead to OnDataUpdated, which redraws
 * all but the trick and perk texts. Those are written at the start, and later when the text
 * animator raises its update events, so the numbers change at the moment the animation sets. The
 * panel itself keeps just its timer and whether the perk widget is open.
 */
#include "features/pets/main_screen/PetUIPanel.h"

#include "core/Replaced.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsService.h"
#include "ui/widgets/effects/AnimationEventCapture.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetUIPanel);

namespace {

using enum PetEnergyState;

const objectLogic::PetAttributesTexts* AttributesTexts() {
  auto* texts = Service().GetPetAttributesTexts();
  if (!texts) log::Error("PetUIPanel: Couldn't get pet's attributes texts!");
  return texts;
}

// Without data the label is hidden, not left with an old value. The member pointer picks trick or
// perk, so one function serves both.
void ShowValue(const Ref<Text>& label, const std::string& text, const Shared<TrickAndPerkData>& data,
               float TrickAndPerkData::*value) {
  label->GetObject().SetActive(bool(data));
  if (data) label->Set(Replaced(text, PetsFeatureDesign::DYNAMIC_VALUE, ToText((*data).*value, "0.##")));
}

std::string Headline(PetEnergyState state) {
  constexpr const char* Ends = "Your <color={0}>{1}</color> will end in";
  if (state == Energized) return Format(Ends, PetsFeatureDesign::YELLOW_COLOR_HEX, "TRICK");
  return state == Playful ? Format(Ends, PetsFeatureDesign::BLUE_COLOR_HEX, "PERK") : "Your pet is sleepy...";
}

}  // namespace

void PetUIPanel::OnStart() {
  Events().PetsDataUpdatedEvent.AddListener({this, &PetUIPanel::OnDataUpdated});
  Events().PetsEnergyStateUpdatedEvent.AddListener({this, &PetUIPanel::OnDataUpdated});
  Events().PetLevelUpEvent.AddListener({this, [this] { _petTextAnimator->SetTrigger(LevelUpTrigger); }});
  auto capture = _petTextAnimator->Get<AnimationEventCapture>();
  capture->SetEventCallback("update_trick", {this, &PetUIPanel::SetTrickTexts});
  capture->SetEventCallback("update_perk", {this, &PetUIPanel::OnPerkUpdated});
  EmptyEnergyBar(_petEnergyBarImage);
  if (!Service().SelectedPet) return;
  OnDataUpdated();
  // Written by hand this once, since no animation event has asked for them yet.
  SetTrickTexts();
  SetPerkTexts();
}

void PetUIPanel::OnDataUpdated() {
  if (!Service().SelectedPet) return;
  _petNameText->Set(Service().SelectedPet->petName);
  ShowEnergy();
  ShowCountdown();
  Highlight();
}

void PetUIPanel::ShowEnergy() {
  auto& pet = Service().SelectedPet;
  if (!pet) return;
  MoveEnergyBar(_petEnergyBarImage);
  _petEnergyBarBoltsEffect->SetActive(Service().SelectedPetState() != Sleepy);
  // With 90 minutes left of 120 the label reads 75%. The cast drops the fraction, so 99.9 reads as
  // 99%, and a maximum of zero gives 0%.
  float share = pet->maxMinutes > 0 ? ToMinutes(Service().SelectedPetEnergyDuration()) / pet->maxMinutes : 0;
  _petEnergyText->Set(Format("{0}%\n<size=80%>Energy", static_cast<int>(share * 100)));
}

void PetUIPanel::PointAtEnergy() {
  Tween::PunchScale(_petEnergyText->GetObject(), {0.3f, 0.3f}, 0.5);
}

// The trick ends with the energized state, the perk with the energy.
void PetUIPanel::ShowCountdown() {
  auto state = Service().SelectedPetState();
  _petStateTimerHeadline->Set(Headline(state));
  auto left = Service().SelectedPetEnergyDuration();
  // The last maxMinutesTrick minutes of energy do not count for the trick: with 100 minutes left
  // and 60 there, it ends in 40.
  if (state == Energized) left -= FromMinutes(Service().SelectedPet->maxMinutesTrick);

  // The old timer goes before the text is emptied, or it could write there again.
  TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  _petEnergyTimerText->Set("");
  // With nothing left to count, a timer that ended at once could call OnDataUpdated, and so this
  // method, over and over.
  if (ToMilliseconds(left) < 1) return;
  // Its end brings OnDataUpdated, which moves on to the next state's headline and countdown; a
  // tick redraws the energy alone.
  _timerGuid = TimerUtils::SetTimer({.timerName = "Pet's Energy Timer",
                                     .timerType = TimerUtils::SHORT,
                                     .timeLeftInterval = ToMilliseconds(left),
                                     .text = _petEnergyTimerText,
                                     .onTimerEnded = {this, &PetUIPanel::OnDataUpdated},
                                     .onTimerTick = {this, [this](TimeSpan) { ShowEnergy(); }},
                                     .pauseOnDisable = true});
}

void PetUIPanel::Highlight() {
  _juiceHeadText->GetObject().SetActive(Service().SelectedPet->isMaxLevel);
  _juiceHeadText->Set(FeatureDesign().MaxLevelText);
  auto state = Service().SelectedPetState();
  // An energized pet has both; any other state but Sleepy has the perk alone.
  bool hasTrick = state == Energized, hasPerk = state != Sleepy;
  _petTrickActiveParticles->SetActive(hasTrick);
  _petPerkActiveParticles->SetActive(hasPerk);
  _petTrickInfoCanvasGroup->SetAlpha(hasTrick ? 1 : 0.5f);
  _petPerkInfoCanvasGroup->SetAlpha(hasPerk ? 1 : 0.5f);
}

void PetUIPanel::SetTrickTexts() {
  auto* texts = AttributesTexts();
  if (!texts) return;
  _petTrickHeadlineText->Set(texts->TrickHeadlineText);
  ShowValue(_petTrickDescriptionText, texts->TrickDescriptionText, Service().ClientData, &TrickAndPerkData::trick);
  ShowValue(_petTrickNextLevelText, texts->TrickNextLevelText, Service().ClientDataNextLevel, &TrickAndPerkData::trick);
}

void PetUIPanel::SetPerkTexts() {
  auto* texts = AttributesTexts();
  if (!texts) return;
  auto& now = Service().ClientData;
  _petPerkHeadlineText->Set(texts->PerkHeadlineText);
  for (auto& label : {_petPerkDescriptionText, _moreInfoPetPerkDescriptionText})
    ShowValue(label, texts->PerkDescriptionText, now, &TrickAndPerkData::perk);
  for (auto& label : {_petPerkNextLevelText, _moreInfoPetPerkNextLevelText})
    ShowValue(label, texts->PerkNextLevelText, Service().ClientDataNextLevel, &TrickAndPerkData::perk);
  // Unlike the labels above, these stay visible and go blank without data.
  _moreInfoBestStampText->Set(now ? now->bestStamp : "");
  _moreInfoNextBestStampText->Set(now ? now->nextStamp : "");
}

void PetUIPanel::OnPerkUpdated() {
  SetPerkTexts();
  // An open widget already shows the new texts, and a toggle would close it.
  if (_isPerkMoreInfoWidgetOpen) return;
  TogglePerkMoreInfoWidget();
  After(7, this, [this] {
    // Asks again, as the widget may have been closed meanwhile and a toggle would open it.
    if (_isPerkMoreInfoWidgetOpen) TogglePerkMoreInfoWidget();
  });
}

void PetUIPanel::TogglePerkMoreInfoWidget() {
  _moreInfoPerkWidgetAnimator->SetTrigger(_isPerkMoreInfoWidgetOpen ? MoreInfoPerkWidgetEndTrigger
                                                                    : MoreInfoPerkWidgetStartTrigger);
  _isPerkMoreInfoWidgetOpen = !_isPerkMoreInfoWidgetOpen;
}

}  // namespace Vora::Pets
