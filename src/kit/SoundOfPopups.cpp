#include "kit/SoundOfPopups.h"

#include "engine/content/Resources.h"
#include "engine/motion/Job.h"
#include "engine/platform/Sound.h"
#include "sound/VoraSoundManager.h"

namespace {

constexpr double Moment = 0.25;  // seconds before and after, in which its own sound begins
constexpr double Click = 0.55;   // a press, a coin or a reel is shorter, and greets no pop-up
constexpr float Quietly = 0.35f;

bool HasSomethingBegun() {
  return std::ranges::any_of(World::FindAll<SoundSource>(), [](auto& source) {
    return source->group == "Effects" && source->IsPlaying() && source->Position() < 2 * Moment &&
           source->clip->Seconds() > Click;
  });
}

}  // namespace

void ListenToPopup() {
  After(Moment, VoraSoundManager::Instance, [] {
    if (!HasSomethingBegun())
      VoraSoundManager::Instance->PlayEffect(Resources::Load<SoundClip>("Sounds/popup_open"), Quietly);
  });
}
