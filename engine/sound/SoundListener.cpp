#include "engine/sound/SoundListener.h"

#include "engine/sound/Sound.h"

DESCRIBE(SoundListener, Component)

void SoundListener::OnEnable() {
    Sound::SetListener(object);
}
