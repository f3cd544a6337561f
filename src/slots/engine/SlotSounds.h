// The sounds of the open machine, by their kind or their name. One that nobody has brought is not heard.
#pragma once

#include "sound/SoundControl.h"

namespace SlotSounds {

void Play(SOUNDS_NAMES kind);
void Play(const std::string& name);
void Stop(SOUNDS_NAMES kind);
void Stop(const std::string& name);

// The music that a machine may bring as "bg_music". The general one of that name is the lobby's, and is left alone.
void PlayOwnMusic();
void StopOwnMusic();

// Music that is played like this ends with the object.
void PlayOn(const Ref<Object>& object, SOUNDS_NAMES kind, const std::string& name = {});

}  // namespace SlotSounds
