/*
 * Checks the list of named sounds together with a real VoraSoundManager: what is asked of the list
 * is judged by the sources that the manager then has in the world. Each test gets a fresh general
 * list from the fixture, and Frame and Run move the clock so that fades and one-shot clips come to
 * their end.
 */
#include "sound/GameSounds.h"

#include "engine/content/Template.h"
#include "sound/SoundRoomTest.h"

namespace {

constexpr auto other = SOUNDS_NAMES::other;

class GameSoundsTest : public SoundRoomTest {
 protected:
  Ref<GameSounds> sounds = Object::Make("general")->Add<GameSounds>();
};

TEST_F(GameSoundsTest, EveryDefaultSoundIsThere) {
  EXPECT_EQ(sounds->soundsList.size(), 35u);
  for (auto& sound : sounds->soundsList) EXPECT_TRUE(sound->audioclip) << sound->name;
  EXPECT_EQ(GameSounds::instance, sounds);
}

TEST_F(GameSoundsTest, PlaysAndStopsByNameOrKind) {
  // The test clips last one second, so the Run(2) calls further down outlast them and their
  // sources are gone by then.
  sounds->AddSound(other, "reelStop", Clip("stop"));
  sounds->GetControl(other, "reelStop")->pitch = 1.5f;
  sounds->PlaySound(SOUNDS_NAMES::reelStop, "press");
  EXPECT_EQ(Heard("stop"), 1);
  EXPECT_EQ(World::Find("Effect -> stop")->Get<SoundSource>()->Pitch(), 1.5f);
  EXPECT_EQ(Heard("press"), -1);

  // Reels that are stopped at once sound as one, though no stop is quite like the one before.
  std::set<float> pitches;
  auto stop = sounds->GetControl(other, "reelStop");
  stop->pitch = 1;
  stop->type = SOUNDS_NAMES::reelStop;
  // The five calls of one spin fall into one moment, and the manager drops those whose pitch is
  // within its tolerance of the first. Four spins must still give four different pitches.
  for (int spin = 0; spin < 4; ++spin) {
    Run(2);
    for (int reel = 0; reel < 5; ++reel) sounds->PlaySound(SOUNDS_NAMES::reelStop);
    EXPECT_EQ(CountSources("stop"), 1);
    pitches.insert(World::Find("Effect -> stop")->Get<SoundSource>()->Pitch());
  }
  EXPECT_EQ(pitches.size(), 4u);

  sounds->PlaySound(other, "bg_music");
  Run(2);
  EXPECT_EQ(Heard("bg_music"), 1);
  sounds->Stop(other, std::vector<std::string>{"bg_music", "never heard of"});
  Run(2);
  EXPECT_EQ(Heard("bg_music"), -1);
  sounds->PlaySound(other, "never heard of");
  EXPECT_TRUE(errors.empty());

  // A clip that is missing is reported by name, while a name that is missing, as above, is passed
  // over in silence.
  sounds->AddSound(other, "hollow", SoundClipPtr());
  sounds->PlaySound(other, "hollow");
  EXPECT_EQ(errors, std::vector<std::string>{"GameSounds: Missing AudioClip for hollow!"});
}

TEST_F(GameSoundsTest, ANameKeepsItsFirstSound) {
  auto first = Clip("first");
  // The typed empty pointer picks the overload that takes a clip; a bare nullptr would fit the
  // path as well.
  auto control = sounds->AddSound(other, "tune", SoundClipPtr());
  // A known name without a clip takes the new clip but none of the other arguments, so isMusic
  // stays false.
  EXPECT_EQ(sounds->AddSound(other, "tune", first, true), control);
  EXPECT_EQ(control->audioclip, first);
  EXPECT_FALSE(control->isMusic);
  sounds->AddSound(other, "tune", Clip("second"));
  sounds->AddSound(other, "tune", "Sounds/press");
  EXPECT_EQ(control->audioclip, first);
  sounds->RemoveSoundByName("tune");
  EXPECT_FALSE(sounds->HasSound("tune"));
  sounds->AddSound(other, "tune", "Sounds/press", true, 0.5f);
  control = sounds->GetControl(other, "tune");
  EXPECT_TRUE(control->loop);
  EXPECT_EQ(control->AudioType, EAudioType::Music);
}

TEST_F(GameSoundsTest, AMachineBringsItsSoundsAndTakesOnlyThoseAway) {
  auto scene = Object::Copy(Template::FromText(R"(
    <object name="machine" component="GameSounds">
      <soundsList><sound name="big_win" audioclip="Sounds/reel_spin" volume="0.5" loop="true"/></soundsList>
    </object>)",
                                               "test.xml"));
  // The machine's list joins the general one and does not take its place: 35 sounds and one more
  // make 36.
  EXPECT_EQ(GameSounds::instance, sounds);
  EXPECT_EQ(sounds->soundsList.size(), 36u);
  sounds->PlaySound(other, "big_win");
  EXPECT_EQ(Heard("reel_spin"), 0.5f);
  sounds->PlaySound(other, "LargeCrowd");

  scene->Destroy();
  Frame();
  // The machine's loop is gone after one frame. LargeCrowd only fades: it ends at volume 0 with
  // its source still playing, hence 0 and not -1.
  EXPECT_EQ(Heard("reel_spin"), -1);
  Run(1.1);
  EXPECT_EQ(Heard("LargeCrowd"), 0);
  EXPECT_EQ(sounds->soundsList.size(), 35u);
  sounds->PlaySound(other, "big_win");
  EXPECT_EQ(Heard("big_win_1"), 1);

  sounds->GetObject().DestroyNow();
  EXPECT_FALSE(GameSounds::GeneralSoundsInstance);
}

}  // namespace
