/*
 * Plays a bonus battle as a chain of callbacks. The draw's answer names two fighters, two reels
 * spin to them, and a button brings in the board. From then on a picked tile is sent off, and its
 * answer decides whether a life bar drops or a purse flies to the total. The answer marked as
 * completed opens the end panels, whose event starts the free spins and closes the popup. Missing
 * answers close it early.
 */
#include "slots/machines/1124/BonusGame_1124.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(BonusGame_1124);

namespace {

// These values are compared with the type in a pick's answer, so they must keep their numbers: 1,
// 2 and 3.
enum Tile { LeftHits = 1, RightHits, Purse };
// The small sprites hold the three fighters at 0 to 2, and the purse after them.
constexpr int PurseSprite = 3;
constexpr const char* BattleMusic = "battle_bgMusic";

struct Fighter {
  const char *name, *sounds;
};
// The place in this table is the fighter's index throughout, also in the sprite lists and on the
// reels, so the orders must agree.
constexpr Fighter Fighters[] = {{"Giant", "giant_fight_"}, {"Victorios", "victorios_fight_"}, {"Vera", "vera_fight_"}};

bool IsFighter(int index) {
  return index >= 0 && index < std::ssize(Fighters);
}

const char* GetName(int fighter) {
  if (!IsFighter(fighter)) log::Error("Couldn't find name for index = {0}", fighter);
  // An unknown index is logged above and takes the first name, so the table is not read out of its
  // bounds.
  return Fighters[IsFighter(fighter) ? fighter : 0].name;
}

SpritePtr GetSprite(const std::vector<SpritePtr>& sprites, int index) {
  if (index >= 0 && index < std::ssize(sprites)) return sprites[index];
  log::Error("Couldn't find character sprite for index = {0}", index);
  return nullptr;
}

void PlayRandomCharacterSound(int fighter) {
  if (IsFighter(fighter)) SlotSounds::Play(Fighters[fighter].sounds + std::to_string(Random::Int(1, 5)));
}

// lifeLeft is a percentage of the full bar: 35 moves the fill to 0.35.
void Strike(int fighter, const Image& victim, const Ref<Image>& lifeBar, float lifeLeft) {
  Tween::Fill(lifeBar, lifeLeft / 100, 1);
  Tween::ShakePosition(victim.GetObject(), {50, 10}, 1, 20);
  PlayRandomCharacterSound(fighter);
}

std::string FeatureText(const objectLogic::SlotsBonusGameResponse& answer) {
  constexpr const char* Features[] = {" FREE SPINS WITH WILD GLADIATORS FEATURE!",
                                      " FREE SPINS WITH RANDOM WILDS FEATURE!",
                                      " FREE SPINS, ONLY HIGH SYMBOLS PARTICIPATE!"};
  // Types count from 1. Type 2 with 10 spins reads "+10 FREE SPINS WITH RANDOM WILDS FEATURE!",
  // and a type outside 1 to 3 gives an empty text.
  if (answer.freeSpinType < 1 || answer.freeSpinType > std::ssize(Features)) return {};
  return "+" + std::to_string(answer.freeSpinAmount) + Features[answer.freeSpinType - 1];
}

}  // namespace

// ---- The draw of the fighters

void BonusGame_1124::initPopup(const AnyData&) {
  DrawnBonus::LeaveBonusMode();
  StartBattleButton->OnPress.Add(this, &BonusGame_1124::OnStartBattleClick);
  PlayNowButton->OnPress.Add(this, &BonusGame_1124::OnPlayNowClick);
  LeftReel->OnReelStopped.Add(this, &BonusGame_1124::OnLeftReelStopped);
  RightReel->OnReelStopped.Add(this, &BonusGame_1124::OnRightReelStopped);
  BattleEndPopupManager->ReachedEndEvent.Add(this, &BonusGame_1124::OnReachedEndEvent);
  // Has to be filled before ResetAnimation, which hides and disables these tiles. Their order here
  // is what a pick's index refers to.
  battleButtonsList = BattleButtonsContainer->GetAllInChildren<Button>(true);
  ResetAnimation();
  SlotSounds::Play(BattleMusic);
  DrawnBonus::Ask({this, &BonusGame_1124::SetResult});
}

// The exits without an answer call only DestroyPopup and leave the music to this method.
void BonusGame_1124::OnRemoved() {
  SlotSounds::Stop(BattleMusic);
}

// Puts the scene where the entrance begins: faded out, off its place and not clickable. The tweens
// in InitAnimation and OnStartBattleClick start from these values.
void BonusGame_1124::ResetAnimation() {
  for (auto& tile : battleButtonsList) tile->Get<Image>()->SetAlpha(0);
  ToggleBattleButtons(false);
  TotalWinAmount->Set("0");
  BattleEndPopupManager->GetObject().SetActive(false);
  for (auto& part : {IntroTransform, BattleObject, ColosseumBattlePopup, WinAmountObject}) part->SetActive(false);
  for (auto& picture : {BattleBackgroundImage, LeftSideImage, RightSideImage, BattleBoardContainer})
    picture->SetAlpha(0);
  for (auto& group : {StartBattleButton->Get<FadeGroup>(), LeftLifeWrapper, RightLifeWrapper}) group->SetAlpha(0);
  StartBattleButton->SetInteractable(false);
  IntroTransform->place.SetLocalY(startYpos);
  LeftSideImage->GetPlace().SetLocalX(LeftStartPos);
  RightSideImage->GetPlace().SetLocalX(RightStartPos);
  // Ten times its size, so that the board shrinks into place when it is shown.
  BattleBoardContainer->GetPlace().SetLocalScale(10);
}

void BonusGame_1124::SetResult(DrawnBonus::Answer answer) {
  if (!answer) return DestroyPopup();
  try {
    // The answer counts fighters from 1 and the tables from 0, so player 3 becomes index 2. With
    // fewer than two players, at() throws and the popup closes.
    LeftCharacterSelect = answer->players.at(0) - 1;
    RightCharacterSelect = answer->players.at(1) - 1;
    LeftName->Set(GetName(LeftCharacterSelect));
    RightName->Set(GetName(RightCharacterSelect));
    LeftSideImage->SetSprite(GetSprite(CharactersBigSprites, LeftCharacterSelect));
    RightSideImage->SetSprite(GetSprite(CharactersBigSprites, RightCharacterSelect));
    // After the sprites are set, since the native size is that of the current picture.
    for (auto& side : {LeftSideImage, RightSideImage}) side->SetNativeSize();
    for (auto& bar : {LeftLifeBar, RightLifeBar}) bar->SetFill(1);
    After(0.5, this, {this, &BonusGame_1124::InitAnimation});
  } catch (const std::exception& error) {
    log::Error(std::string("Something went wrong on bonus 1124, ex: ") + error.what());
    DestroyPopup();
  }
}

void BonusGame_1124::InitAnimation() {
  IntroTransform->SetActive(true);
  Tween::MoveLocalY(IntroTransform, 0, speed).Ease(Ease::InBack).OnDone([this] {
    // An unknown fighter spins to 0, the same stand-by that GetName takes, so reel and name agree.
    LeftReel->StartSpinning(IsFighter(LeftCharacterSelect) ? LeftCharacterSelect : 0, 0);
    RightReel->StartSpinning(IsFighter(RightCharacterSelect) ? RightCharacterSelect : 0, secondReelStartDelay);
  });
}

// Only a sound: the right reel starts later, and its stop carries the game on.
void BonusGame_1124::OnLeftReelStopped() {
  SlotSounds::Play("win1");
}

void BonusGame_1124::OnRightReelStopped() {
  SlotSounds::Play("win2");
  Tween::Fade(StartBattleButton->Get<FadeGroup>(), 1, 1).OnDone([this] {
    // Enabled only after the fade, so the battle cannot be started from a half-visible button.
    StartBattleButton->SetInteractable(true);
    SlotSounds::Play("horn");
  });
}

// ---- The entrance

void BonusGame_1124::OnStartBattleClick() {
  StartBattleButton->SetInteractable(false);
  BattleObject->SetActive(true);
  SlotSounds::Play("press");
  // The first numbers are seconds from the start of the sequence. With speed at 0.6 the stages run
  // from 1 to 1.6, 2 to 2.6 and 3 to 3.6, so one is over before the next begins. A speed above 1
  // would hide the intro in the middle of its move.
  Sequence(this)
      .Insert(1, Tween::MoveLocal(IntroTransform, {}, speed))
      .Insert(1, Tween::Fade(BattleBackgroundImage, 1, speed))
      .CallAt(2, [this] { IntroTransform->SetActive(false); })
      .Insert(2, Tween::Fade(LeftSideImage, 1, speed))
      .Insert(2, Tween::Fade(RightSideImage, 1, speed))
      .Insert(2, Tween::MoveLocalX(LeftSideImage->GetObject(), LeftEndPos, speed))
      .Insert(2, Tween::MoveLocalX(RightSideImage->GetObject(), RightEndPos, speed))
      .Insert(3, Tween::Scale(BattleBoardContainer->GetObject(), 1, speed))
      .Insert(3, Tween::Fade(BattleBoardContainer, 1, speed))
      .Insert(3, Tween::Fade(LeftLifeWrapper, 1, speed))
      .Insert(3, Tween::Fade(RightLifeWrapper, 1, speed))
      .CallAt(4, [this] { ColosseumBattlePopup->SetActive(true); });
}

void BonusGame_1124::OnPlayNowClick() {
  PlayNowButton->SetInteractable(false);
  ColosseumBattlePopup->SetActive(false);
  ToggleBattleButtons(true);
  SlotSounds::Play("press");
}

// ---- The battle

void BonusGame_1124::ToggleBattleButtons(bool isOn) {
  for (int index = 0; auto& tile : battleButtonsList)
    tile->SetInteractable(std::ranges::count(selectedIndexes, index++) == 0 && isOn);
}

void BonusGame_1124::OnBattleButtonSelect(int index) {
  // The whole board waits for the answer, so only one pick is under way at a time.
  ToggleBattleButtons(false);
  Picks::Send(index, {this, &BonusGame_1124::selectedResult});
}

void BonusGame_1124::selectedResult(Picks::Answer answer) {
  if (!answer) return DestroyPopup();
  // Stored before the toggle below, or the tile just opened would become clickable again.
  selectedIndexes.push_back(answer->index);
  ToggleBattleButtons(!answer->completed);
  if (answer->completed)
    After(2, this, [this, answer] {
      SlotSounds::Stop(BattleMusic);  // the machine's tune lies below it
      BattleEndPopupManager->SetPopups(*answer, FeatureText(*answer));
    });
  // Comes after the end has been scheduled, so a bad index loses only the tile's picture and the
  // battle can still finish.
  if (answer->index < 0 || answer->index >= std::ssize(battleButtonsList))
    return log::Error("Couldn't find button of index {0}", answer->index);
  ShowTile(*battleButtonsList[answer->index]->Get<Image>(), *answer);
}

// The tile shows the fighter who strikes, while the other side's picture shakes and its bar falls
// to the value in the answer. A type outside the enum changes no sprite, and the tile just fades
// in.
void BonusGame_1124::ShowTile(Image& tile, const objectLogic::SlotsBonusGameResponse& answer) {
  if (answer.type == LeftHits) {
    tile.SetSprite(GetSprite(CharactersSmallSprites, LeftCharacterSelect));
    Strike(LeftCharacterSelect, *RightSideImage, RightLifeBar, answer.right);
  } else if (answer.type == RightHits) {
    tile.SetSprite(GetSprite(CharactersSmallSprites, RightCharacterSelect));
    Strike(RightCharacterSelect, *LeftSideImage, LeftLifeBar, answer.left);
  } else if (answer.type == Purse) {
    tile.SetSprite(GetSprite(CharactersSmallSprites, PurseSprite));
    ShowPurse(tile.GetObject(), answer);
  }
  Tween::Fade(Ref<Graphic>(&tile), 1, 0.5);
}

void BonusGame_1124::ShowPurse(const Object& tile, const objectLogic::SlotsBonusGameResponse& answer) {
  // The original stays hidden as a template; the copy starts on the tile and is destroyed when it
  // reaches the total.
  auto label = Object::CopyAt(WinAmountObject, tile.place.WorldPosition(), WinAmountObject->Parent());
  label->Get<Text>()->Set("+" + ToText(answer.amount, "N0"));
  label->SetActive(true);
  SlotSounds::Play("coins");
  Tween::Fade(Ref<Graphic>(label->Get<Text>()), 0, 0.25).Delay(0.5);  // or it would cover the total
  Tween::MoveWorld(label, TotalWinAmount->GetPlace().WorldPosition(), 1)
      .Ease(Ease::InCubic)
      .OnDone([this, label, amount = answer.amount, told = answer.totalAmountStr] {
        label->Destroy();
        // Two purses may land close together, and an older count still running would overwrite the
        // newer total.
        Tweens::KillOf(TotalWinAmount);
        // With 500 in the total and a purse of 200, before is 500 and _total 700, and the text
        // counts from one to the other. _total is kept up even when the answer brings its own
        // text, so a later count starts from the right sum.
        std::int64_t before = std::exchange(_total, _total + amount);
        if (told.empty())
          Utils::TweenTextEffect(TotalWinAmount, _total, 1, before);
        else
          TotalWinAmount->Set(told);
      });
}

void BonusGame_1124::OnReachedEndEvent(int freeSpins) {
  SlotSounds::Stop(BattleMusic);
  if (freeSpins > 0) SlotSounds::Play("free_spins_bg");
  // One second is what the end panel needs to fade out. With no free spins the popup simply
  // closes.
  After(1, this, [this, freeSpins] {
    if (freeSpins > 0) Slot::instance->StartFreeSpins(freeSpins, false);
    DestroyPopup();
  });
}
