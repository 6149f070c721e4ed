#include "engine/rendering/Shading.h"

#include "engine/Text.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Ground.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/RenderSettings.h"

// Without a graphics card, a fragment shader spends more time on reading a uniform than on several
// multiplications. So the vertex shader computes what it can, and effects that change nothing are
// left out.
static const char* const ValuesCode = R"(
struct Shading {
    vec3 fog, gain, gamma, lift, shadowTone, middleTone, lightTone;
    vec2 clear, fogReach, pixels;
    float vignette, contrast, saturation, shadowTexel, shadowStrength;
};
)";

static const char* const PlaceCode = R"(
uniform Shading shading;
uniform mat4 sunView;
uniform vec2 clearMiddle;
out vec3 seenBySun;
out vec2 fromClear;

void PassPlace(vec3 place, vec3 normal) {
    seenBySun = (sunView * vec4(place + normal * 0.03, 1.0)).xyz * 0.5 + 0.5;
    fromClear = place.xz - clearMiddle;
}
)";

static const char* const ShadingCode = R"(
uniform sampler2DShadow shadows;
in vec3 seenBySun;
in vec2 fromClear;

float Sunlight() {
#ifdef HAS_SHADOWS
    vec3 seen = seenBySun;
    if (any(lessThan(seen, vec3(0.0))) || any(greaterThan(seen, vec3(1.0)))) return 1.0;
    float t = shading.shadowTexel;
    float lit = texture(shadows, seen + vec3(-t, -0.4 * t, 0.0)) +
                texture(shadows, seen + vec3(t, 0.4 * t, 0.0));
    return mix(1.0, lit * 0.5, shading.shadowStrength);
#else
    return 1.0;
#endif
}

vec3 Grade(vec3 color) {
#ifdef HAS_TONES
    color = max(color * shading.gain + shading.lift * (1.0 - color), 0.0);
#endif
#ifdef HAS_GAMMA
    color = pow(color, 1.0 / shading.gamma);
#endif
#ifdef IS_GRADED
    color = mix(vec3(0.5), color, shading.contrast);
    float light = dot(color, vec3(0.2126, 0.7152, 0.0722));
    color = mix(vec3(light), color, shading.saturation);
#endif
#ifdef HAS_TONES
    color *= light < 0.5 ? mix(shading.shadowTone, shading.middleTone, light * 2.0)
                         : mix(shading.middleTone, shading.lightTone, light * 2.0 - 1.0);
#endif
    return color;
}

vec3 Finish(vec3 color) {
    if (shading.fogReach.y > 0.0) {
        float away = length(max(abs(fromClear) - shading.clear, 0.0)) - shading.fogReach.x;
        color = mix(color, shading.fog, smoothstep(0.0, 1.0, away / shading.fogReach.y));
    }
    vec2 fromMiddle = gl_FragCoord.xy / shading.pixels - 0.5;
    color *= 1.0 - shading.vignette * dot(fromMiddle, fromMiddle);
    return Grade(sqrt(max(color, 0.0)));  // see ToLinear
}
)";

static Vector3 FindFog(Shading& shading) {
    for (const Drawable* drawn : Drawable::All()) {
        auto* fog = dynamic_cast<const Fog*>(drawn);
        if (!fog || !fog->IsAlive()) continue;
        Vector3 middle = fog->object->Position();
        shading.clearMiddle = {middle.x, middle.z};
        shading.clear = fog->clear * 0.5f;
        shading.fogReach = {fog->start, std::max(fog->length, 0.01f)};
        bool isPlain = fog->material.color == Color();
        return ToLinear(isPlain ? PaintColor("Fog").Get() : fog->material.color);
    }
    return {};
}

static Grading GradingBy(const ColorEffects& effects) {
    const auto& [adjust, trio, tones, vignette, bloom] = effects;
    auto rgb = [](Color color) { return Vector3{color.r, color.g, color.b}; };
    Grading grading;
    if (adjust.isOn) {
        grading.gain = rgb(adjust.filter) * std::exp2(adjust.exposure);
        grading.contrast = 1 + adjust.contrast;
        grading.saturation = 1 + adjust.saturation;
    }
    if (trio.isOn) {
        grading.gain = grading.gain * rgb(trio.gain);
        grading.gamma = rgb(trio.gamma);
        grading.lift = rgb(trio.lift);
    }
    if (tones.isOn) {
        grading.shadowTone = rgb(tones.shadows);
        grading.middleTone = rgb(tones.midtones);
        grading.lightTone = rgb(tones.highlights);
    }
    return grading;
}

Shading Shading::For(const Camera& camera, Vector2 pixels) {
    const RenderSettings& settings = RenderSettings::Current();
    Shading shading;
    shading.eye = camera.object->Position();
    shading.pixels = pixels;
    if (camera.hasEffects) {
        shading.grading = GradingBy(settings.effects);
        const auto& vignette = settings.effects.vignette;
        shading.vignette = vignette.isOn ? vignette.strength : 0;
    }
    shading.toSun = Vector3{-0.55f, 1, 0.12f}.Normalized();
    if (const Light* light = Light::Main()) {
        shading.toSun = -light->object->Forward();
        shading.sun = ToLinear(light->color) * light->intensity;
        shading.shadowStrength = Clamp01(light->shadowStrength);
    }
    bool isFlat = settings.ambientMode == AmbientMode::Color;
    shading.ambientUp = ToLinear(isFlat ? settings.ambientColor : settings.skyColor);
    shading.ambientSide = ToLinear(isFlat ? settings.ambientColor : settings.equatorColor);
    shading.ambientDown = ToLinear(isFlat ? settings.ambientColor : settings.groundColor);
    shading.fog = FindFog(shading);
    return shading;
}

Shading Shading::OfFigures() const {
    Shading lit = *this;
    float amount = RenderSettings::Current().figureLight;
    if (amount <= 0) return lit;
    const Light day;
    auto add = [amount](Vector3& light, Vector3 byDay) { light = Lerp(light, byDay, amount); };
    add(lit.sun, ToLinear(day.color) * day.intensity);
    add(lit.ambientUp, ToLinear(PaintColor("SkyLight").Get()));
    add(lit.ambientSide, ToLinear(PaintColor("SideLight").Get()));
    add(lit.ambientDown, ToLinear(PaintColor("GroundLight").Get()));
    return lit;
}

ShadedProgram::ShadedProgram(const char* name, const std::string& vertexCode,
                             const std::string& fragmentCode, const std::string& values)
    : name(name),
      vertexCode(Text(ValuesCode, PlaceCode, vertexCode)),
      fragmentCode(Text(ValuesCode, values, ShadingCode, fragmentCode)) {}

const Program& ShadedProgram::Use(const Shading& shading) {
    const Grading& grading = shading.grading;
    Grading withoutTones;
    withoutTones.contrast = grading.contrast;
    withoutTones.saturation = grading.saturation;
    std::string needed;
    if (shading.shadowTexel > 0) needed += "#define HAS_SHADOWS\n";
    if (grading != Grading()) needed += "#define IS_GRADED\n";
    if (grading != withoutTones) needed += "#define HAS_TONES\n";
    if (grading.gamma != Vector3::One()) needed += "#define HAS_GAMMA\n";
    std::unique_ptr<Program>& made = programs[needed];
    if (!made) made = std::make_unique<Program>(name, vertexCode, needed + fragmentCode);
    const Program& program = *made;
    program.Use();
    program.Set("eye", shading.eye);
    program.Set("toSun", shading.toSun);
    program.Set("sun", shading.sun);
    program.Set("ambientUp", shading.ambientUp);
    program.Set("ambientSide", shading.ambientSide);
    program.Set("ambientDown", shading.ambientDown);
    program.Set("sunView", shading.sunView);
    program.Set("clearMiddle", shading.clearMiddle);
    program.Set("shadows", 0);
    program.Set("shading.fog", shading.fog);
    program.Set("shading.clear", shading.clear);
    program.Set("shading.fogReach", shading.fogReach);
    program.Set("shading.pixels", shading.pixels);
    program.Set("shading.vignette", shading.vignette);
    program.Set("shading.shadowTexel", shading.shadowTexel);
    program.Set("shading.shadowStrength", shading.shadowStrength);
    program.Set("shading.gain", grading.gain);
    program.Set("shading.gamma", grading.gamma);
    program.Set("shading.lift", grading.lift);
    program.Set("shading.shadowTone", grading.shadowTone);
    program.Set("shading.middleTone", grading.middleTone);
    program.Set("shading.lightTone", grading.lightTone);
    program.Set("shading.contrast", grading.contrast);
    program.Set("shading.saturation", grading.saturation);
    return program;
}
