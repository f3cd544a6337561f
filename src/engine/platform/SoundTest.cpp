/*
 * Checks clips and sources without a sound device, on a TestTime that Run moves on. Source makes
 * an object with a generated clip, and Run passes time in a fixed order: clock, sound round,
 * removal of destroyed objects. Other tests load the content's own files, and damage the bytes of
 * one to see it refused.
 */
#include "engine/platform/Sound.h"

#include <gtest/gtest.h>
#include <sndfile.h>

#include <filesystem>

#include "engine/basics/Clock.h"
#include "engine/content/Resources.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    setenv("VORA_SILENT", "1", 1);
    // The member time is declared further down, yet exists already: members are made before the
    // constructor's body runs.
    Clock::Replace(time);
  }
  ~SoundTest() override { World::Clear(); }
  void Run(double seconds) {
    // Ten steps of 0.1 add up to 0.9999999999999999; without the tolerance a Run(1) would take an
    // eleventh.
    for (double done = 0; done < seconds - 1e-9; done += 0.1) {
      time->Pass(0.1);
      Clock::BeginFrame();
      Sound::Step();
      World::RemoveDestroyed();
    }
  }
  Ref<SoundSource> Source(double seconds) {
    auto source = Object::Make("source")->Add<SoundSource>();
    source->clip = SoundClip::FromSamples(std::vector<float>(static_cast<size_t>(seconds * 1000), 0.1f), 1000, "beep");
    return source;
  }
  std::shared_ptr<TestTime> time = std::make_shared<TestTime>();
};

TEST_F(SoundTest, AClipHasItsLengthWithoutADevice) {
  auto source = Source(1);
  int finished = 0;
  source->OnFinished.Add([&] { ++finished; });
  source->Play();
  Run(0.5);
  source->Pause();
  Run(5);
  EXPECT_FALSE(source->IsPlaying());
  source->Play();
  Run(0.4);
  EXPECT_TRUE(source->IsPlaying());
  // 0.5 s before the pause and 0.4 s after it; the 5 s between don't count.
  EXPECT_NEAR(source->Position(), 0.9, 1e-6);
  Run(0.2);
  EXPECT_FALSE(source->IsPlaying());
  EXPECT_EQ(finished, 1);
  source->SetPitch(2);
  source->Play();
  Run(0.6);
  EXPECT_EQ(finished, 2);
}

TEST_F(SoundTest, ManyPlayAtOnceAndEndWithTheirObjects) {
  std::vector<Ref<SoundSource>> sources;
  for (int i = 0; i < 500; ++i) {
    sources.push_back(Source(1));
    sources.back()->loop = true;
    sources.back()->Play();
  }
  Run(3);
  EXPECT_EQ(Sound::CountPlaying(), 500);
  for (auto& source : sources) source->GetObject().Destroy();
  Run(0.1);
  EXPECT_EQ(Sound::CountPlaying(), 0);
}

TEST_F(SoundTest, EachFileCanBePlayedAndTellsItsLengthWithoutBeingUnpacked) {
  int count = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Resources::ContentFolder())) {
    if (entry.path().extension() != ".ogg") continue;
    std::string file = entry.path().string();
    SF_INFO info{};
    SNDFILE* opened = sf_open(file.c_str(), SFM_READ, &info);
    ASSERT_TRUE(opened) << file;
    std::vector<float> samples(1000 * info.channels);
    EXPECT_EQ(sf_readf_float(opened, samples.data(), 1000), 1000) << file;
    sf_close(opened);
    auto clip = SoundClip::FromBytes(Files::Read(file), file);
    ASSERT_TRUE(clip) << file;
    // Without the 1.0 whole numbers would be divided: 22050 frames at 44100 would give 0.
    EXPECT_DOUBLE_EQ(clip->Seconds(), 1.0 * info.frames / info.samplerate) << file;
    ++count;
  }
  EXPECT_GT(count, 300);
}

TEST_F(SoundTest, DamagedBytesMakeNoClip) {
  EXPECT_EQ(SoundClip::FromBytes("no sound at all", "x"), nullptr);
  EXPECT_EQ(SoundClip::FromBytes("", "x"), nullptr);

  std::string bytes = Files::Read(Resources::ContentFolder() + "sounds/press.ogg");
  EXPECT_NE(SoundClip::FromBytes(bytes, "x"), nullptr);
  // An Ogg page keeps its position in samples from 6 bytes after "OggS" on, lowest byte first.
  // Byte 10 is the fifth of it, so a 1 there counts 2^32 samples, about 27 hours at 44100 a
  // second.
  bytes.at(bytes.rfind("OggS") + 10) = 1;  // its last page now tells of a day
  EXPECT_EQ(SoundClip::FromBytes(bytes, "x"), nullptr);
}

}  // namespace
}  // namespace engine
