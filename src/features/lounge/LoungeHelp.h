// What the lounge's classes do alike.
#pragma once

#include "core/Names.h"
#include "engine/motion/Job.h"
#include "engine/records/Shared.h"
#include "engine/scene/Object.h"
#include "records/convertableObjects.h"
#include "sound/SoundControl.h"

namespace objectLogic {
struct RoomLoungeData;
}
namespace Vora::Design {
struct LoungeDesign;
}

namespace LoungeHelp {

Shared<objectLogic::RoomLoungeData> Data();  // of the login; may be none
const Vora::Design::LoungeDesign& Design();
bool IsPuzzleMode();
Job OnEventEnd(Component* owner, Action<> work);  // never when it is over already

void ShowAll(const std::vector<Ref<Object>>& objects, bool areShown);
// Of that answer, or of whichever has told them.
void PayCoins(std::int64_t coins, const Ref<Object>& from, const objectLogic::AnswerOrder& answer = {});

// Each of them does nothing without a clip.
void FadeEffect(const SoundClipPtr& clip);
void PlayMusic(const SoundClipPtr& clip, const Ref<Object>& owner, float volume = 1);
void StopMusic(const SoundClipPtr& clip);

}  // namespace LoungeHelp
