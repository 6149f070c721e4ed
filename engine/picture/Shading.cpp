#include "engine/picture/Shading.h"

#include "engine/picture/Camera.h"
#include "engine/picture/Ground.h"
#include "engine/picture/Light.h"
#include "engine/picture/RenderSettings.h"

const char* const Shading::Code = R"(
uniform vec3 eye, toSun, sun, ambientUp, ambientSide, ambientDown, fog;
uniform vec4 clear;
uniform vec2 fogReach, pixels;
uniform mat4 sunView;
uniform sampler2DShadow shadows;
uniform float shadowTexel, shadowStrength, vignette;
uniform bool hasGrading;
uniform vec3 gain, gamma, lift, shadowTone, middleTone, lightTone;
uniform float contrast, saturation;

float Sunlight(vec3 place) {
    if (shadowTexel == 0.0) return 1.0;
    vec3 seen = (sunView * vec4(place, 1.0)).xyz * 0.5 + 0.5;
    if (any(lessThan(seen, vec3(0.0))) || any(greaterThan(seen, vec3(1.0)))) return 1.0;
    float t = shadowTexel;
    float lit = texture(shadows, seen + vec3(-t, -0.4 * t, 0.0)) +
                texture(shadows, seen + vec3(t, 0.4 * t, 0.0));
    return mix(1.0, lit * 0.5, shadowStrength);
}

vec3 Ambient(vec3 normal) {
    return normal.y > 0.0 ? mix(ambientSide, ambientUp, normal.y)
                          : mix(ambientSide, ambientDown, -normal.y);
}

vec3 Grade(vec3 color) {
    color = pow(max(color * gain + lift * (1.0 - color), 0.0), 1.0 / gamma);
    color = mix(vec3(0.5), color, contrast);
    float light = dot(color, vec3(0.2126, 0.7152, 0.0722));
    vec3 tone = light < 0.5 ? mix(shadowTone, middleTone, light * 2.0)
                            : mix(middleTone, lightTone, light * 2.0 - 1.0);
    return mix(vec3(light), color, saturation) * tone;
}

vec3 Finish(vec3 color, vec3 place) {
    if (fogReach.y > 0.0) {
        float away = length(max(abs(place.xz - clear.xy) - clear.zw, 0.0));
        color = mix(color, fog, smoothstep(0.0, 1.0, (away - fogReach.x) / fogReach.y));
    }
    vec2 fromMiddle = gl_FragCoord.xy / pixels - 0.5;
    color *= 1.0 - vignette * dot(fromMiddle, fromMiddle);
    color = sqrt(max(color, 0.0));  // see ToLinear
    return hasGrading ? Grade(color) : color;
}
)";

static Vector3 SeenFog(Shading& shading) {
    for (const Drawn* drawn : Drawn::All()) {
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

Shading Shading::For(const Camera& camera, Vector2 pixels) {
    const RenderSettings& settings = RenderSettings::Current();
    Shading shading;
    shading.eye = camera.object->Position();
    shading.pixels = pixels;
    shading.hasEffects = camera.hasEffects;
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
    shading.fog = SeenFog(shading);
    return shading;
}

Shading Shading::OfFigures() const {
    Shading lit = *this;
    float part = RenderSettings::Current().figureLight;
    if (part <= 0) return lit;
    const Light day;
    auto add = [part](Vector3& light, Vector3 byDay) { light = Lerp(light, byDay, part); };
    add(lit.sun, ToLinear(day.color) * day.intensity);
    add(lit.ambientUp, ToLinear(PaintColor("SkyLight").Get()));
    add(lit.ambientSide, ToLinear(PaintColor("SideLight").Get()));
    add(lit.ambientDown, ToLinear(PaintColor("GroundLight").Get()));
    return lit;
}

// Three effects work on the same numbers; one formula does for all of them.
static void ApplyEffects(const Program& program, const ColorEffects& effects) {
    const auto& [adjust, trio, tones, vignette, bloom] = effects;
    auto of = [](Color color) { return Vector3{color.r, color.g, color.b}; };
    Vector3 one = Vector3::One();
    float exposure = adjust.isOn ? std::exp2(adjust.exposure) : 1;
    Vector3 filter = adjust.isOn ? of(adjust.filter) : one;
    Vector3 gain = filter * exposure * (trio.isOn ? of(trio.gain) : one);
    Vector3 gamma = trio.isOn ? of(trio.gamma) : one;
    Vector3 lift = trio.isOn ? of(trio.lift) : Vector3{};
    Vector3 shadows = tones.isOn ? of(tones.shadows) : one;
    Vector3 middles = tones.isOn ? of(tones.midtones) : one;
    Vector3 lights = tones.isOn ? of(tones.highlights) : one;
    float contrast = adjust.isOn ? 1 + adjust.contrast : 1;
    float saturation = adjust.isOn ? 1 + adjust.saturation : 1;
    bool isPlain = gain == one && gamma == one && lift == Vector3{} && shadows == one &&
                   middles == one && lights == one && contrast == 1 && saturation == 1;
    program.Set("hasGrading", int(!isPlain));
    program.Set("vignette", vignette.isOn ? vignette.strength : 0);
    if (isPlain) return;
    program.Set("gain", gain);
    program.Set("gamma", gamma);
    program.Set("lift", lift);
    program.Set("shadowTone", shadows);
    program.Set("middleTone", middles);
    program.Set("lightTone", lights);
    program.Set("contrast", contrast);
    program.Set("saturation", saturation);
}

void Shading::Apply(const Program& program) const {
    program.Use();
    program.Set("eye", eye);
    program.Set("toSun", toSun);
    program.Set("sun", sun);
    program.Set("ambientUp", ambientUp);
    program.Set("ambientSide", ambientSide);
    program.Set("ambientDown", ambientDown);
    program.Set("fog", fog);
    program.Set("clear", clear);
    program.Set("fogReach", fogReach);
    program.Set("pixels", pixels);
    program.Set("sunView", sunView);
    program.Set("shadows", 0);
    program.Set("shadowTexel", shadowTexel);
    program.Set("shadowStrength", shadowStrength);
    if (hasEffects) return ApplyEffects(program, RenderSettings::Current().effects);
    program.Set("hasGrading", 0);
    program.Set("vignette", 0.0f);
}
