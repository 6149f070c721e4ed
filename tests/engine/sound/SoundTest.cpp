#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundLog.h"

TEST_CASE("A sound ends after its length, also without a device") {
    StartOver();
    SoundHandle hit = Sound::Play("Enemies_recieveDamage", 0.5f, 0.1f);
    CHECK(SoundLog::Count("Enemies_recieveDamage") == 1);
    AdvanceFrames(15);  // 0.1 s of delay and 0.16 s of sound are nearly 16 frames
    CHECK(hit);
    AdvanceFrames(2);
    CHECK_FALSE(hit);
    CHECK_FALSE(Sound::IsPlaying("Enemies_recieveDamage"));
}
