// Here all components are known, so that every template and scene can be read.
#include <filesystem>

#include "desk/game/slots/Machine.h"
#include "engine/basics/Console.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/Game.h"
#include "sound/GameSounds.h"
#include "ui/PopupBase.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

void AddPackages(const std::string& folder) {
  for (const auto& package : std::filesystem::directory_iterator(Resources::ContentFolder() + folder))
    if (package.is_directory() && package.path().filename() != "machines") Resources::AddFolder(package.path());
}

// Sounds that the fields of the object's components hold.
std::vector<SoundControlPtr> SoundsOf(const Object& object) {
  std::vector<SoundControlPtr> sounds;
  for (const auto& component : object.GetAllInChildren<Component>(true)) {
    Component& each = *component;
    for (const Field* field : ComponentType::Find(typeid(each))->AllFields()) {
      if (field->type == &FieldTypeOf<SoundControlPtr>)
        sounds.push_back(*static_cast<SoundControlPtr*>(field->slot(each)));
      if (field->type == &FieldTypeOf<std::vector<SoundControlPtr>>)
        std::ranges::copy(*static_cast<std::vector<SoundControlPtr>*>(field->slot(each)), std::back_inserter(sounds));
    }
  }
  std::erase(sounds, nullptr);
  return sounds;
}

bool IsMusic(const SoundControl& sound) {
  return sound.isMusic || sound.AudioType == EAudioType::Music;
}

// Stopping one of them would end the other. Two names for one piece of music have one kind.
bool AreMistaken(const SoundControl& one, const SoundControl& other) {
  bool goesOn = one.loop || IsMusic(one) || one.name == "reel_ant";  // which a reel plays in a circle
  bool isSameMusic = IsMusic(one) && IsMusic(other) && one.type == other.type && one.type != SOUNDS_NAMES::other;
  return goesOn && one.audioclip && other.audioclip && one.name != other.name && !isSameMusic &&
         one.audioclip->name == other.audioclip->name;
}

}  // namespace

TEST(ContentTest, EveryTemplateAndSceneIsSound) {
  TestGame game;
  EXPECT_THAT(Template::CheckAll(), testing::IsEmpty());
}

// Also those that no journey passes.
TEST(ContentTest, NoPopupOfAFeatureIsOnTheDefaultLayout) {
  TestGame game;
  Console::SetPrinting(false);  // what is only there to be extended may be incomplete
  AddPackages("packages");

  int popups = 0;
  for (const std::string& name : Template::Names()) {
    auto root = Template::Find(name);
    if (!root || !root->Get<PopupBase>()) continue;
    ++popups;
    EXPECT_FALSE(root->FindDeep("default panel") || root->FindDeep("default group")) << name;
  }
  EXPECT_GT(popups, 100);
}

// Sounds are told apart by name and clip. Only music may have no clip: it is silence.
TEST(ContentTest, EveryTuneAndLoopOfAMachineIsAClipOfItsOwn) {
  TestGame game;
  Console::SetPrinting(false);
  AddPackages("packages");
  AddPackages("packages/machines");
  auto general = Object::Make("sounds")->Add<GameSounds>()->soundsList;
  int machines = 0;
  for (const std::string& name : Template::Names()) {
    auto root = Template::Find(name);
    if (!root) continue;
    auto sounds = SoundsOf(*root);
    for (const auto& sound : sounds)
      EXPECT_TRUE(sound->audioclip || IsMusic(*sound)) << name << ": " << sound->name << " has no clip";
    if (!name.starts_with("scenes/slotGame_")) continue;
    ++machines;
    std::ranges::copy(general, std::back_inserter(sounds));
    for (const auto& one : sounds) {
      if (IsMusic(*one)) EXPECT_EQ(one->pitch, 1) << name << ": " << one->name << " is not heard at its pitch";
      for (const auto& other : sounds)
        EXPECT_FALSE(AreMistaken(*one, *other)) << name << ": " << one->name << " and " << other->name;
    }
  }
  EXPECT_EQ(machines, std::ssize(desk::slots::Machine::All()));
}
