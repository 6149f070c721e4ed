#include "engine/rendering/RenderSettings.h"

#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/rendering/Palette.h"
#include "engine/rendering/Theme.h"

DESCRIBE(Theme, Component, theme)
DESCRIBE(LocalTheme, Component, theme)
DESCRIBE(RenderQuality, void, resolution, shadowSize, samples, hasOutlines)
DESCRIBE(ColorEffects, void, adjustments, liftGammaGain, tones, vignette, bloom)
DESCRIBE(ColorEffects::Adjustments, void, isOn, exposure, contrast, saturation, filter)
DESCRIBE(ColorEffects::LiftGammaGain, void, isOn, lift, gamma, gain)
DESCRIBE(ColorEffects::Tones, void, isOn, shadows, midtones, highlights)
DESCRIBE(ColorEffects::Vignette, void, isOn, strength)
DESCRIBE(ColorEffects::Bloom, void, isOn, strength)
STARTS_OVER(RenderSettings, quality, detail)

static std::vector<LocalTheme*> localThemes;

const std::vector<LocalTheme*>& LocalTheme::All() {
    return localThemes;
}
void LocalTheme::OnEnable() {
    localThemes.push_back(this);
}
void LocalTheme::OnDisable() {
    std::erase(localThemes, this);
}

RenderQuality RenderSettings::quality;
Vector2 RenderSettings::detail{1, 1};

void RenderSettings::Reset() {
    RenderSettings& settings = Current();
    settings = {};
    settings.skyColor = settings.ambientColor = PaintColor("SkyLight").Get();
    settings.equatorColor = PaintColor("SideLight").Get();
    settings.groundColor = PaintColor("GroundLight").Get();
}

RenderSettings& RenderSettings::Current() {
    static RenderSettings settings;
    static bool isNew = true;
    if (isNew) {
        isNew = false;
        Reset();
    }
    return settings;
}

// Loading another scene on top of the current one doesn't change the look.
static void ApplyTheme(const std::string&) {
    static Ref<Theme> applied;
    Theme* theme = Scenes::FindFirst<Theme>();
    if (theme && applied == theme) return;
    applied = theme;
    Palette::UseTheme(theme ? theme->theme : "");
    RenderSettings::Reset();
}
static const bool appliesThemeOnLoad = (Scenes::loaded.Add(&ApplyTheme), true);
