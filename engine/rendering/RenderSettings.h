// How the whole scene looks: ambient light, colours, quality. A scene starts with the theme's
// values, and code may change them at any time.
#pragma once

#include "engine/Math.h"

enum class AmbientMode { Color = 0, Gradient = 1 };

// What a weaker machine can do without.
struct RenderQuality {
    float resolution = 1;   // of the world, relative to the window; the interface stays sharp
    int shadowSize = 1024;  // 0: only the soft shadows at the feet
    int samples = 0;        // per pixel, for smoother edges; 0: as many as suit the machine
    bool hasOutlines = true;
};

// The five colour effects. Those that are off cost nothing.
struct ColorEffects {
    struct Adjustments {
        bool isOn = true;
        float exposure = 0, contrast = 0, saturation = 0;  // -1 to 1; 0 changes nothing
        Color filter;
    } adjustments;
    struct LiftGammaGain {
        bool isOn = true;
        Color lift{0, 0, 0, 0}, gamma, gain;
    } liftGammaGain;
    struct Tones {
        bool isOn = true;
        Color shadows, midtones, highlights;
    } tones;
    struct Vignette {
        bool isOn = true;
        float strength = 0.55f;
    } vignette;
    struct Bloom {
        bool isOn = false;
        float strength = 0.5f;
    } bloom;
};

struct RenderSettings {
    AmbientMode ambientMode = AmbientMode::Gradient;
    Color ambientColor, skyColor, equatorColor, groundColor;
    float figureLight = 0;  // 1: figures are lit as by day, so that they stand out in dark scenes
    ColorEffects effects;

    static RenderSettings& Current();
    static RenderQuality quality;  // kept across scenes
    static Vector2 detail;         // scales the resolution at which the world is painted
    static void Reset();           // restores the theme's values
};
