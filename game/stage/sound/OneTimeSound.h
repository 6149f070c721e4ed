// Stage sounds that must not pile up, and the silence while the stage is paused.
#pragma once

#include <map>
#include <string>

#include "game/services/MonoAwakeSingleton.h"
#include "game/stage/sound/SoundLoop.h"

class OneTimeSound : public MonoAwakeSingleton<OneTimeSound> {
public:
    // The first holder starts the sound; the last one to let go ends it. Silent outside a stage.
    [[nodiscard]] static SoundLoop PlaySingleSound_Looped(const std::string& audioName);
    void StopAllSingleSound_Looped();

    void PlayCoinSound();  // at most once a level, however many coins there are
    void DisappearanceOfTornadoes();

    void AudioControllerVolumeOff();  // quiet music, no sounds of the fight
    void AudioControllerVolumeOn();
    void CacheCurrentVolume();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    friend class SoundLoop;
    void Release(const SoundLoop& loop);
    void LevelLoaded(const std::string& scene);

    std::map<std::string, int> singleSoundDictionary;  // number of holders of each sound
    bool _playCoinSound = false;                       // has been played in this level
    bool _isBeingPaused = false;
    float _currentMusicVolume = 1, _currentEffectVolume = 1;
};
