// Chooses the music: the menu's, the tutorial's, or a chapter's theme that fits the level.
#pragma once

#include "engine/sound/MusicPlayer.h"
#include "game/services/MonoAwakeSingleton.h"

struct EliasSettings {
    std::string PoolTag;  // the chapter's world, as GameSettings::ActivePoolTag names it
    std::string ReguralTheme;
    std::string WaveTheme;
    std::string BossTheme;
};

class EliasController : public Component {
public:
    static inline Ref<EliasController> Instance;

    // Turn the music on and off. Themes can be requested while it is off.
    void Enable();
    void Disable();
    void PlayTheme(const std::string& themeName, int level);
    void Play();                   // the theme that fits the current state of the level
    void SetIntensity(int level);  // how much of the theme plays, 1 to 3

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    const std::string& ThemeOfLevel() const;

    MusicRequest SetLevel;  // also defines the transition between themes
    Ref<MusicPlayer> _eliasPlayer;
    EliasSettings _eliasSettings;
    std::vector<EliasSettings> AudioDatas;
};

// For scenes with music of their own.
class EliasSpecialThemePlay : public Component {
    void OnFirstFrame() override;

public:
    std::string _eliasTheme;
};
