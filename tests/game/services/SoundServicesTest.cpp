#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundLog.h"
#include "game/services/OneTimeSound.h"

TEST_CASE("A shared noise plays once, until its last holder lets go") {
    StartOver();
    Scenes::NewObject("Sounds")->Add<OneTimeSound>();
    SoundLoop first = OneTimeSound::PlaySingleSound_Looped("Veze_Move");
    SoundLoop second = OneTimeSound::PlaySingleSound_Looped("Veze_Move");
    CHECK(SoundLog::Count("Veze_Move") == 1);

    Scenes::NewObject("Another one")->Add<OneTimeSound>();  // is one too many, and goes
    AdvanceFrames(2);
    first = std::move(second);
    second.Release();
    CHECK(Sound::IsPlaying("Veze_Move"));

    OneTimeSound::Instance->StopAllSingleSound_Looped();
    CHECK_FALSE(Sound::IsPlaying("Veze_Move"));
    second = OneTimeSound::PlaySingleSound_Looped("Veze_Move");
    first.Release();  // was stopped before: the new noise is not its own
    CHECK(Sound::IsPlaying("Veze_Move"));
    second = {};
    CHECK_FALSE(Sound::IsPlaying("Veze_Move"));
}
