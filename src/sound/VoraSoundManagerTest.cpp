/*
 * Drives one sound manager through scripted scenes and checks what can be heard. Each test asks
 * for sounds, lets time pass with Run or Frame, then looks at a clip's volume, the number of its
 * sources or the errors logged. A volume of 0 means that the clip plays silently, -1 that it does
 * not sound, even if it has a source. Many waits lie just around the fade of one second, so they
 * depend on FADE.
 */
#include "sound/VoraSoundManager.h"

#include "sound/SoundComponents.h"
#include "sound/SoundRoomTest.h"
#include "sound/SoundsVolumeConfig.h"

namespace {

using VoraSoundManagerTest = SoundRoomTest;

TEST_F(VoraSoundManagerTest, MusicFadesOverAndComesBack) {
  auto lobby = Music("lobby"), machine = Music("machine");
  lobby->volume = 0.5f;
  player->PlayMusicClip(lobby);
  EXPECT_EQ(Heard("lobby"), 0);
  Run(5);
  EXPECT_EQ(Heard("lobby"), 0.5f);

  player->PlayMusicClip(machine);
  Run(0.5);
  EXPECT_GT(Heard("lobby"), 0);
  EXPECT_GT(Heard("machine"), 0);
  Run(0.6);
  EXPECT_EQ(Heard("lobby"), -1);
  EXPECT_EQ(Heard("machine"), 1);

  machine->volume = 0.7f;
  player->PlayMusicClip(machine->audioclip, nullptr, 0.7f);  // the same: nothing is laid on top
  Run(1.1);
  EXPECT_EQ(CountSources("machine"), 1);
  EXPECT_FLOAT_EQ(Heard("machine"), 0.7f);

  player->StopMusicClip(machine);
  Run(0.3);
  EXPECT_LT(Heard("lobby"), 0.02f);  // the next screen may cover it again
  Run(0.2);
  EXPECT_GT(Heard("machine"), 0);
  // The lobby ran 5 seconds alone and 1 second while it faded out, then stood still, and has run
  // for 0.5 since the stop: 6.5. Had it played on under the machine, it would be at 7.7.
  EXPECT_NEAR(World::Find("Music -> lobby")->Get<SoundSource>()->Position(), 6.5, 0.1);  // where it was covered
  Run(0.6);
  EXPECT_EQ(CountSources("machine"), 0);
  EXPECT_EQ(Heard("lobby"), 0.5f);

  // Turned back in the middle of a fade, nothing of the first fade is left.
  player->PlayMusicClip(machine);
  Run(0.5);
  player->StopFades();
  EXPECT_EQ(Heard("lobby"), -1);
  player->StopMusicClip(machine);
  player->PauseClip(lobby);
  player->PlayMusicClip(lobby);
  Run(2);
  EXPECT_EQ(Heard("lobby"), 0.5f);
  // The message reads errors[0] only when the check fails, that is, when there is an entry.
  EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(VoraSoundManagerTest, MusicThatStaysAndMusicThatKeepsSilent) {
  auto quiet = Music("quiet"), firm = Music("firm");
  quiet->NoTopResume = true;
  player->PlayMusicClip(quiet);
  player->PlayMusicClip(firm);
  Run(2);
  // The flag counts when the stop is asked for, not when the music began: set now, it refuses the
  // stop; cleared below, the same call goes through.
  firm->NonRemovable = true;
  player->StopMusicClip(firm);
  Run(2);
  EXPECT_EQ(Heard("firm"), 1);
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0],
            "VoraSoundManager: Trying to remove a non removable Music Clip firm-firm-Music-loop:False, this is an "
            "error");
  firm->NonRemovable = false;
  player->StopMusicClip(firm);
  Run(2);
  EXPECT_EQ(Heard("quiet"), -1);

  player->ResetAppLogic();
  Run(0.1);
  EXPECT_EQ(CountSources("quiet"), 0);
}

TEST_F(VoraSoundManagerTest, MusicEndsWithItsObjectAndOnlyItsOwn) {
  auto silence = std::make_shared<SoundControl>();  // a video is heard in place of the music
  silence->name = "video_empty_music";
  silence->AudioType = EAudioType::Music;
  auto song = Music("song");
  player->PlayMusicClip(song);
  player->PlayMusicClip(silence, object);
  Run(2);
  EXPECT_EQ(Heard("song"), -1);
  object->Destroy();
  Run(2);
  EXPECT_EQ(Heard("song"), 1);

  auto popup = Object::Make("popup");
  auto fanfare = Music("fanfare");
  player->PlayMusicClip(fanfare, popup);
  // The stop also ends the tie to the popup. Otherwise the popup's end would take away the second
  // play, which has no object.
  player->StopMusicClip(fanfare);
  player->PlayMusicClip(fanfare);  // another one plays it now
  popup->Destroy();
  Run(2);
  EXPECT_EQ(Heard("fanfare"), 1);
}

TEST_F(VoraSoundManagerTest, ATuneOfTwoScreensIsHeardOnceAndGoesOn) {
  auto first = Object::Make("first"), second = Object::Make("second"), third = Object::Make("third");
  player->PlayMusicClip(Music("lobby"));
  player->PlayMusicClip(Music("theme"), first);
  Run(3);
  // The same tune under another control keeps its source, and its end now hangs on the second
  // object alone.
  player->PlayMusicClip(Music("theme"), second);
  first->Destroy();
  Run(3);
  EXPECT_EQ(Heard("theme"), 1);

  second->Destroy();
  Run(0.5);
  // Half a second into its fade the theme is brought back on the same source. Its position shows
  // it: 3 + 3 + 0.5 + 2 is 8.5 seconds, where a fresh start would be at 2.
  player->PlayMusicClip(Music("theme"), third);
  Run(2);
  EXPECT_EQ(CountSources("theme"), 1);
  EXPECT_EQ(Heard("theme"), 1);
  EXPECT_GT(World::Find("Music -> theme")->Get<SoundSource>()->Position(), 8);
  EXPECT_EQ(Heard("lobby"), -1);

  player->Hush(object);
  Run(2);
  EXPECT_EQ(Heard("theme"), -1);
  object->Destroy();
  third->Destroy();
  Run(2);
  EXPECT_EQ(Heard("theme"), -1);
  EXPECT_EQ(Heard("lobby"), 1);
}

TEST_F(VoraSoundManagerTest, WhatAlwaysStaysComesLateAndLiesBelow) {
  auto lobby = Music("lobby");
  lobby->NonRemovable = true;
  player->PlayMusicClip(Music("theme"), object);
  Run(2);
  // Music that may not be removed goes beneath what plays, though it is asked for later, so it
  // stays silent until the theme ends with its object.
  player->PlayMusicClip(lobby);
  Run(2);
  EXPECT_EQ(Heard("theme"), 1);
  EXPECT_EQ(Heard("lobby"), -1);
  object->Destroy();
  Run(2);
  EXPECT_EQ(Heard("lobby"), 1);
}

TEST_F(VoraSoundManagerTest, AScreenEndsItsOwnTuneAndNotTheSameOneAboveIt) {
  auto below = Object::Make("below"), between = Object::Make("between"), above = Object::Make("above");
  player->PlayMusicClip(Music("lobby"));
  player->PlayMusicClip(Music("theme"), below);
  player->PlayMusicClip(Music("fanfare"), between);
  player->PlayMusicClip(Music("theme"), above);
  // From the bottom the stack holds lobby, theme, fanfare, theme. Only the lower theme may go; if
  // the upper one were taken, the fanfare would be heard.
  below->Destroy();
  Run(2);
  EXPECT_EQ(Heard("theme"), 1);
  between->Destroy();
  above->Destroy();
  Run(2);
  EXPECT_EQ(Heard("lobby"), 1);
}

TEST_F(VoraSoundManagerTest, TheStackTakesTheTopmostThatMayGo) {
  Vora::Audio::MusicStack stack;
  EXPECT_EQ(stack.Top(), nullptr);
  auto push = [&](const SoundControlPtr& control) {
    stack.AddAudio(std::make_shared<Vora::Audio::MusicStackAudio>(
        Vora::Audio::MusicStackAudio{Object::Make("source")->Add<SoundSource>(), control}));
    return stack.Top();
  };
  auto a = push(Music("a")), b = push(Music("b")), firm = push(Music("a"));
  firm->Control->NonRemovable = true;
  // The firm entry on top is passed over with an error, and the removable one of the same name is
  // taken from the bottom, although b lies between.
  EXPECT_EQ(stack.RemoveAudio(Music("a")), a);
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(stack.RemoveAudio(Music("a")), nullptr);
  EXPECT_EQ(stack.RemoveAudio(Music("b")), b);
  stack.ResetAppLogic();
  EXPECT_EQ(stack.Top(), nullptr);
  EXPECT_FALSE(firm->Source);
}

TEST_F(VoraSoundManagerTest, EffectsPlayOnceOrUntilTheyAreStopped) {
  auto coin = Clip("coin");
  player->PlayEffect(coin);
  Frame();
  player->PlayEffect(coin);  // at the same moment: once is enough
  EXPECT_EQ(CountSources("coin"), 1);
  Run(0.5);
  player->PlayEffect(coin);
  Run(0.6);
  EXPECT_EQ(CountSources("coin"), 1);
  Run(0.5);
  EXPECT_EQ(CountSources("coin"), 0);
  Clock::SetScale(3);
  // A clip of one second at pitch 0.5 lasts 1 / 0.5 = 2 seconds: heard at 1.9, gone at 2.1. The
  // threefold game clock must not shorten that.
  player->PlayEffect(coin, 1, false, 0.5f);  // a deep one is longer
  Run(1.9);
  EXPECT_NE(Heard("coin"), -1);
  Run(0.2);
  EXPECT_EQ(CountSources("coin"), 0);
  Clock::SetScale(1);

  auto wheel = std::make_shared<SoundControl>();
  wheel->name = "spinning wheel";
  wheel->audioclip = Clip("wheel");
  wheel->loop = true;
  wheel->soundEffectDelay = 0.5f;
  player->PlayClip(wheel);
  Run(0.4);
  // The name asked for is that of the clip, not of the control. At 0.4 seconds the delay of 0.5
  // still holds it back.
  EXPECT_FALSE(player->IsPlayingSound("wheel"));
  Run(3);
  EXPECT_TRUE(player->IsPlayingSound("wheel"));
  player->PauseClip(wheel);
  Run(0.6);
  // A second pause must not set the sound going again. The resume then takes up the source that is
  // there, hence the count of 1.
  player->PauseClip(wheel);
  Run(0.5);
  EXPECT_FALSE(player->IsPlayingSound("wheel"));
  player->ResumeEffect(wheel);
  Run(1.1);
  EXPECT_EQ(Heard("wheel"), 1);
  EXPECT_EQ(CountSources("wheel"), 1);
  player->StopClip(wheel);
  Run(0.1);
  EXPECT_EQ(CountSources("wheel"), 0);
  EXPECT_TRUE(errors.empty());
}

TEST_F(VoraSoundManagerTest, AFanfareFadesWithItsPopupAndNotWithTheOneBefore) {
  auto show = [clip = Clip("fanfare", 9)] {
    // Inactive at first, so that the clip is set before the component starts.
    auto popup = Object::Make("popup", {}, false);
    popup->Add<Fanfare>()->clip = clip;
    popup->SetActive(true);
    return popup;
  };
  // Sorted by size, so that no check depends on the order of the sources. A faded one counts as 0
  // until its clip has run out.
  auto volumes = [] {
    std::multiset<float> all;
    for (auto& source : World::FindAll<SoundSource>())
      if (source->clip && source->clip->name == "fanfare") all.insert(source->Volume());
    return all;
  };
  auto first = show();
  Run(2);
  auto second = show();
  first->Destroy();
  Run(1.1);
  EXPECT_EQ(volumes(), (std::multiset<float>{0, 1}));
  second->Destroy();
  Run(1.1);
  EXPECT_EQ(volumes(), (std::multiset<float>{0, 0}));

  Run(9);
  first = show();
  Run(5);
  second = show();
  Run(1.1);
  EXPECT_EQ(volumes(), (std::multiset<float>{0, 1})) << "one is heard at a time";
  Run(3.9);  // the first has played to its end
  second->Destroy();
  Run(1.1);
  EXPECT_EQ(volumes(), std::multiset<float>{0});

  Run(9);
  auto screen = Object::Make("screen");
  Fanfare::Play(Clip("fanfare", 9), screen);
  Run(2);
  EXPECT_EQ(volumes(), std::multiset<float>{1});
  screen->Destroy();
  Run(1.1);
  EXPECT_EQ(volumes(), std::multiset<float>{0});
}

TEST_F(VoraSoundManagerTest, WhatIsMissingIsLoggedAndNoMore) {
  // The empty pointers need their types: a bare nullptr would fit both the control and the clip
  // overloads and not compile.
  const SoundControlPtr noControl, noClip = std::make_shared<SoundControl>();
  const SoundClipPtr none;
  player->PlayMusicClip(noControl);
  player->PlayMusicClip(none);
  player->StopMusicClip(noControl);
  player->StopMusicClip(Music("never played"));
  player->PlayClip(noControl);
  player->PlayEffect(none);
  player->StopEffect(none);
  player->StopEffect(noClip);
  player->ResumeEffect(noClip);
  player->PauseEffect(noClip);
  player->PauseClip(noControl);
  EXPECT_EQ(errors.size(), 11u);
  player->StopClip(noControl);
  player->PauseClip(Music("never played"));
  EXPECT_EQ(errors.size(), 11u);
  EXPECT_EQ(Sound::CountPlaying(), 0);
}

TEST_F(VoraSoundManagerTest, VolumesInDecibels) {
  // Decibels are 20 * log10(volume), so 0.5 gives -6.02. Zero has no logarithm and gets the floor
  // of -80, which 0.0001 reaches exactly; anything above 1 is held at 0 decibels.
  for (auto [volume, decibels] : {std::pair{0.0f, -80.0f}, {0.0001f, -80.0f}, {0.5f, -6.0206f}, {1.5f, 0.0f}}) {
    player->SetMusicVolume(volume);
    EXPECT_NEAR(SoundGroup::Volume("Music"), decibels, 0.001);
    EXPECT_NEAR(SoundGroup::Volume("Background"), decibels, 0.001);
  }
  player->SetMasterVolume(false);
  EXPECT_NEAR(SoundGroup::Volume("Master"), -80, 0.001);
  player->SetMasterVolume(true);
  EXPECT_EQ(SoundGroup::Volume("Master"), 0);
}

TEST_F(VoraSoundManagerTest, OverriddenVolumesAndTheFilter) {
  SoundsVolumeConfig::AddConfig("coin", 0);
  SoundsVolumeConfig::AddConfig("song", 0.25f);
  // The first entry for a name stands: the 0.1 is refused with the one error. A -1 overrides
  // nothing, so the wheel is heard at 1.
  SoundsVolumeConfig::AddConfig("wheel", -1);
  SoundsVolumeConfig::AddConfig("wheel", 0.1f);
  EXPECT_EQ(errors.size(), 1u);
  player->PlayEffect(Clip("coin"));
  player->PlayEffect(Clip("wheel"));
  player->PlayMusicClip(Music("song"));
  Run(0.9);
  EXPECT_EQ(Heard("coin"), 0);
  EXPECT_EQ(Heard("wheel"), 1);
  Run(0.2);
  EXPECT_EQ(Heard("song"), 0.25f);
  SoundsVolumeConfig::ClearDictionary();
  EXPECT_EQ(SoundsVolumeConfig::CheckSoundVolumeConfig("song"), -1);

  // The old manager goes at once, before another becomes the single instance. The new one stays
  // inactive until its filter and flag are set.
  player->GetObject().DestroyNow();
  auto filtered = Object::Make("sounds", {}, false);
  filtered->Add<VoraSoundDebugger>()->debugSoundsArray = {"coin"};
  player = filtered->Add<VoraSoundManager>();
  player->debugSounds = true;
  filtered->SetActive(true);
  Frame();
  player->PlayEffect(Clip("coin"));
  player->PlayEffect(Clip("wheel"));
  EXPECT_EQ(Heard("coin"), 1);
  EXPECT_EQ(Heard("wheel"), -1);
  EXPECT_EQ(CountSources("wheel"), 1);
}

}  // namespace
