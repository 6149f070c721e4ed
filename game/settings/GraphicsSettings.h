// The graphics quality: one of the presets, or the player's own combination. The choice is stored,
// and applied at each start.
#pragma once

#include "engine/Component.h"
#include "engine/rendering/RenderSettings.h"
#include "game/Enumerations.h"

struct QualityPresetData {
    ::GraphicsQuality GraphicsQuality{};
    RenderQuality RenderAsset;
    float ResolutionFactor = 1;  // of the window's pixels
    float FpsTreshold = 0;       // frames per second that a device needs to use this preset
    float FpsDropTolerance = 0;  // how far below that a device may still be
    bool FxEnabled = true;       // colour effects, until the player decides otherwise
};

class GraphicsSettings : public Component {
public:
    static const std::vector<QualityPresetData>& Presets();  // the lowest quality first
    static void SetQuality(int level);                       // not stored as the player's choice

    // The menu lists the highest preset first, and the custom setting after the lowest.
    static int ReverseIndex(int index);  // converts a level to its position in the menu, and back
    static int Quality();
    static bool IsCustom() { return Quality() == int(Presets().size()); }
    static void Choose(int quality);
    static void Apply();  // applies the stored settings, if any

    // A low result may only mean that the device was busy, so it is measured once more at the next
    // start, unless the player has chosen a quality by then.
    static constexpr const char* QualityInDoubt = "QualityInDoubt";

    // The custom setting takes these from separate presets, by their positions in the menu.
    static int Resolution();
    static int Shadows();
    static void ChooseResolution(int quality);
    static void ChooseShadows(int quality);
    static void ChooseFps(int fps);

    static bool HasEffects();  // colour effects in stages
    static void ChooseEffects(bool areOn);

private:
    void CheckContent(ContentReport& report) const override;

    std::vector<QualityPresetData> qualityPresets;
};
