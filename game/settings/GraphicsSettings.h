// How finely the picture is drawn: by one of the presets, or as the player has put it together.
// What he has chosen is stored, and holds again from the next start on.
#pragma once

#include "engine/Component.h"
#include "engine/picture/RenderSettings.h"
#include "game/Enumerations.h"

struct QualityPresetData {
    ::GraphicsQuality GraphicsQuality{};
    PictureQuality RenderAsset;
    float ResolutionFactor = 1;  // of the window's pixels
    float FpsTreshold = 0;       // pictures a second that a machine must manage for it ...
    float FpsDropTolerance = 0;  // ... or hardly less
    bool FxEnabled = true;       // colour effects, until the player decides otherwise
};

class GraphicsSettings : public Component {
public:
    static const std::vector<QualityPresetData>& Presets();  // the weakest first
    static void SetQuality(int level);                       // a preset, for now

    // The menu lists the finest preset first, and after the weakest one the player's own choice.
    static int Opposite(int place);  // from a level to the place in the menu, and back
    static int Quality();
    static bool IsCustom() { return Quality() == int(Presets().size()); }
    static void Choose(int quality);
    static void Apply();  // what is stored, if anything is

    // A weak machine may only have been busy: it is measured once more at the next start, unless
    // the player has chosen meanwhile.
    static constexpr const char* QualityInDoubt = "QualityInDoubt";

    // The player's own choice takes these from different presets, by their places in the menu.
    static int Resolution();
    static int Shadows();
    static void ChooseResolution(int quality);
    static void ChooseShadows(int quality);
    static void ChooseFps(int pictures);

    static bool HasEffects();  // colour effects, in the stages
    static void ChooseEffects(bool areOn);

private:
    void CheckContent(ContentReport& report) const override;

    std::vector<QualityPresetData> qualityPresets;
};
