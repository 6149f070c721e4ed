#include "engine/rendering/Shading.h"

#include "engine/rendering/Camera.h"
#include "engine/rendering/Ground.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/RenderSettings.h"

static const char* const NoGradingCode = "vec3 Grade(vec3 color) { return color; }";

static const char* const NoGammaCode = "vec3 Bend(vec3 color) { return color; }";

static const char* const GammaCode = R"(
uniform vec3 gamma;
vec3 Bend(vec3 color) { return pow(color, 1.0 / gamma); }
)";

static const char* const GradingCode = R"(
uniform vec3 gain, lift, shadowTone, middleTone, lightTone;
uniform float contrast, saturation;

vec3 Grade(vec3 color) {
    color = Bend(max(color * gain + lift * (1.0 - color), 0.0));
    color = mix(vec3(0.5), color, contrast);
    float light = dot(color, vec3(0.2126, 0.7152, 0.0722));
    vec3 tone = light < 0.5 ? mix(shadowTone, middleTone, light * 2.0)
                            : mix(middleTone, lightTone, light * 2.0 - 1.0);
    return mix(vec3(light), color, saturation) * tone;
}
)";

static const char* const NoShadowCode = "float Sunlight(vec3 place) { return 1.0; }";

static const char* const ShadowCode = R"(
uniform mat4 sunView;
uniform sampler2DShadow shadows;
uniform float shadowTexel, shadowStrength;

float Sunlight(vec3 place) {
    vec3 seen = (sunView * vec4(place, 1.0)).xyz * 0.5 + 0.5;
    if (any(lessThan(seen, vec3(0.0))) || any(greaterThan(seen, vec3(1.0)))) return 1.0;
    float t = shadowTexel;
    float lit = texture(shadows, seen + vec3(-t, -0.4 * t, 0.0)) +
                texture(shadows, seen + vec3(t, 0.4 * t, 0.0));
    return mix(1.0, lit * 0.5, shadowStrength);
}
)";

static const char* const ShadingCode = R"(
uniform vec3 eye, toSun, sun, ambientUp, ambientSide, ambientDown, fog;
uniform vec4 clear;
uniform vec2 fogReach, pixels;
uniform float vignette;

vec3 Ambient(vec3 normal) {
    return normal.y > 0.0 ? mix(ambientSide, ambientUp, normal.y)
                          : mix(ambientSide, ambientDown, -normal.y);
}

vec3 Finish(vec3 color, vec3 place) {
    if (fogReach.y > 0.0) {
        float away = length(max(abs(place.xz - clear.xy) - clear.zw, 0.0));
        color = mix(color, fog, smoothstep(0.0, 1.0, (away - fogReach.x) / fogReach.y));
    }
    vec2 fromMiddle = gl_FragCoord.xy / pixels - 0.5;
    color *= 1.0 - vignette * dot(fromMiddle, fromMiddle);
    return Grade(sqrt(max(color, 0.0)));  // see ToLinear
}
)";

static Vector3 FindFog(Shading& shading) {
    for (const Drawable* drawn : Drawable::All()) {
        auto* fog = dynamic_cast<const Fog*>(drawn);
        if (!fog || !fog->IsAlive()) continue;
        Vector3 middle = fog->object->Position();
        shading.clear = {middle.x, middle.z, fog->clear.x / 2, fog->clear.y / 2};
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

ShadedProgram::ShadedProgram(const char* name, std::string vertexCode, std::string fragmentCode)
    : name(name), vertexCode(std::move(vertexCode)), fragmentCode(std::move(fragmentCode)) {}

const Program& ShadedProgram::Use(const Shading& shading) {
    const Grading& grading = shading.grading;
    bool isGraded = grading != Grading(), hasGamma = grading.gamma != Vector3::One();
    bool hasShadows = shading.shadowTexel > 0;
    std::unique_ptr<Program>& made = programs[hasShadows][isGraded + hasGamma];
    if (!made) {
        std::string parts = hasShadows ? ShadowCode : NoShadowCode;
        if (isGraded) parts += hasGamma ? GammaCode : NoGammaCode;
        parts += isGraded ? GradingCode : NoGradingCode;
        made = std::make_unique<Program>(name, vertexCode, parts + ShadingCode + fragmentCode);
    }
    const Program& program = *made;
    program.Use();
    program.Set("eye", shading.eye);
    program.Set("toSun", shading.toSun);
    program.Set("sun", shading.sun);
    program.Set("ambientUp", shading.ambientUp);
    program.Set("ambientSide", shading.ambientSide);
    program.Set("ambientDown", shading.ambientDown);
    program.Set("fog", shading.fog);
    program.Set("clear", shading.clear);
    program.Set("fogReach", shading.fogReach);
    program.Set("pixels", shading.pixels);
    program.Set("sunView", shading.sunView);
    program.Set("shadows", 0);
    program.Set("shadowTexel", shading.shadowTexel);
    program.Set("shadowStrength", shading.shadowStrength);
    program.Set("vignette", shading.vignette);
    if (!isGraded) return program;
    program.Set("gain", grading.gain);
    program.Set("gamma", grading.gamma);
    program.Set("lift", grading.lift);
    program.Set("shadowTone", grading.shadowTone);
    program.Set("middleTone", grading.middleTone);
    program.Set("lightTone", grading.lightTone);
    program.Set("contrast", grading.contrast);
    program.Set("saturation", grading.saturation);
    return program;
}
