/*
 * Shows a crystal ball that flickers through symbols while the server draws the one to feature.
 * initPopup asks by one of two routes, and both end in SetResult, which fills res or closes the
 * pop-up. StartAnimation runs ChangeSprite, which waits for res, lets Settle show and save the
 * symbol, and finally calls ShowFreeSpins to queue the next pop-up.
 */
#include "slots/machines/1148/SlotGame_1148CrystalBehav.h"

#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/PlayerSwitches.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/popups/FeatureStep.h"
#include "slots/engine/popups/FreeSpinsPopups.h"
#include "slots/machines/1148/SlotGame_1148.h"

REGISTER_COMPONENT(SlotGame_1148CrystalBehav);

namespace {

constexpr const char *selectedSymbolSound = "selectedSymbolCrystal", *crystalBallAppearSound = "crystalBallAppear";
constexpr float FullSize = 1.23669f;

}  // namespace

void SlotGame_1148CrystalBehav::initPopup(const AnyData&) {
  selectedPrice->GetPlace().SetLocalScale(0);
  // Tweens drive the picture while it flickers; the animator takes its turn in Settle.
  selectedPriceAnim->SetEnabled(false);
  SlotSounds::PlayOn(GetObject(), SOUNDS_NAMES::bonusGameIntro);
  SlotSounds::Play(crystalBallAppearSound);
  if (auto& switches = GameState::user->enableBySwitch; switches && switches->cache)
    DrawnBonus::Ask({this, &SlotGame_1148CrystalBehav::SetResult});
  else
    AskBySocket();
}

void SlotGame_1148CrystalBehav::AskBySocket() {
  constexpr auto Kind = socketDelegateEnum::SPIN_BONUS_SELECTOR_REEL;
  // The listener is added before the request goes out, so even a quick answer finds it.
  socketProvidor::socketDelegate(Kind).Add(
      this, [this](std::shared_ptr<convertableObjects> record, std::shared_ptr<objectLogic::SocketAPIerror> error) {
        if (error) return DrawnBonus::Ask({this, &SlotGame_1148CrystalBehav::SetResult});  // lost with the connection
        auto answer = std::dynamic_pointer_cast<objectLogic::SlotsBonusGameSelectionResponse>(record);
        // A record of another type makes the cast null and is reported as WrongType. Any complaint
        // turns into a null result below, which closes the pop-up.
        std::string complaint = answer ? answer->error.value_or("") : DrawnBonus::WrongType;
        if (!complaint.empty()) log::Error(complaint);
        SetResult(complaint.empty() ? answer : nullptr);
        // Comes after SetResult, so that IsAlive already tells whether the answer has closed the
        // pop-up.
        NoteStep(!complaint.empty(), !IsAlive());
      });
  socketProvidor::emitSocket(socketAPIcommand::SPIN_BONUS_SELECTOR_REEL,
                             std::make_shared<objectLogic::SlotsBonusGameRequest>(Slot::instance->gameId), Kind);
}

void SlotGame_1148CrystalBehav::SetResult(DrawnBonus::Answer answer) {
  // The first usable answer stands; a later one is ignored, even an empty one that would otherwise
  // close the pop-up.
  if (res) return;
  if (answer && !answer->symbolItem) log::Error("SlotGame_1148CrystalBehav error no symbol was drawn");
  if (!answer || !answer->symbolItem) return DestroyPopup();
  res = answer;
  wonSymbol = answer->symbolItem->Symbol;
}

void SlotGame_1148CrystalBehav::StartAnimation() {
  // ChangeSprite raises the index with its first test, so a repeated call finds it above 0 and
  // starts no second routine.
  if (showingIndex == 0) Start(this, ChangeSprite());
}

// The crystal flickers for as long as the server thinks.
Routine SlotGame_1148CrystalBehav::ChangeSprite() {
  // With an early answer the loop runs 16 times, for index 0 to 15, and at 0.4 s a flicker that
  // takes about 6.4 s. A late answer only adds flickers, and the one in progress plays to its end.
  while (showingIndex++ < stopShowingAfter || !res) {
    selectedPrice->SetSprite(crystalSpritesData.at(Random::Int(0, std::ssize(crystalSpritesData) - 1)).SymbolSprite);
    SlotSounds::Play("crystalFlicker");
    co_await DoSelectedPriceAnimation();
  }
  Settle();
  co_await Seconds(2.5);
  ShowFreeSpins();
}

// Each Join runs alongside the Append before it: 0.2 s to grow and appear, then 0.2 s to shrink
// and fade.
Tween SlotGame_1148CrystalBehav::DoSelectedPriceAnimation() {
  Ref<Object> picture = selectedPrice->GetObject();
  return Sequence(this)
      .Append(Tween::Scale(picture, FullSize, 0.2))
      .Join(Tween::Fade(selectedPrice, 1, 0.2))
      .Append(Tween::Scale(picture, 0, 0.2))
      .Join(Tween::Fade(selectedPrice, 0, 0.2));
}

void SlotGame_1148CrystalBehav::Settle() {
  SlotSounds::Play(selectedSymbolSound);
  Tween::Fade(selectedPrice, 1, 0.4);
  Tween::Scale(selectedPrice->GetObject(), FullSize, 0.2);
  selectedPriceAnim->SetEnabled(true);
  auto won =
      std::ranges::find(crystalSpritesData, static_cast<SymbolCrystalTypes>(wonSymbol), &CrystalSprite::SymbolType);
  if (won == crystalSpritesData.end()) return;
  // Saved for SlotGame_1148::RecallFeaturedSymbol, which falls back on it when the player comes
  // back during the free spins.
  Preferences::SetInt(SlotGame_1148::prefsCrystalSpriteNum, wonSymbol);
  selectedData = *won;
  selectedPrice->SetSprite(won->SymbolSprite);
}

// The ball fades away behind that pop-up, which leaves the machine in sight when it closes. It gives up its turn only
// once the other waits, so that no spin slips in between.
void SlotGame_1148CrystalBehav::ShowFreeSpins() {
  // Runs on the other pop-up's response, so the music and the frames wait until the player has
  // answered it.
  auto begin = [](bool) {
    SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
    SlotGame_1148::markSelectedSymbol(true, true);
  };
  FreeSpinsDataImg won{selectedData.SymbolSprite, res->symbolItem->Amount};
  SlotPendingPopups::Instance().AddAndShowPopup(
      SlotPendingPopups::MakePopup("FREE_SPINS", freeSpinsTemplate, SlotsPopupPriority::FreeSpins, won)
          ->WithDialogResponse({this, begin})
          ->WithPopupDestroyed({this, &PopupBase::DestroyPopup}));
  Tween::Fade(GetObject().GetOrAdd<FadeGroup>(), 0, 0.5);
  // Ends this pop-up's turn but not the object, which stays on, faded out, until the other pop-up
  // is destroyed and calls DestroyPopup.
  MarkAsDestroyed();
}
