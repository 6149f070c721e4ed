// Chooses the music: the menu's, the tutorial's, or that of the chapter and what happens in it.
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

    // Whether music is heard. A theme may be asked for while it is not.
    void Enable();
    void Disable();
    void PlayTheme(const std::string& themeName, int level);
    void Play();                   // the theme that fits the level as it is now
    void SetIntensity(int level);  // how much of the theme is heard, 1 to 3

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    const std::string& ThemeOfLevel() const;

    MusicRequest SetLevel;  // carries how themes change into each other
    Ref<MusicPlayer> _eliasPlayer;
    EliasSettings _eliasSettings;
    std::vector<EliasSettings> AudioDatas;
};

// Stands in a scene that has music of its own.
class EliasSpecialThemePlay : public Component {
    void OnFirstFrame() override;

public:
    std::string _eliasTheme;
};
