#include "engine/rendering/Particles.h"

#include "engine/Scenes.h"
#include "engine/rendering/Effects.h"
#include "engine/rendering/FlatPainter.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/rendering/ShapePainter.h"

// Returns a pseudo-random number from 0 to 1. Each particle has its own seed, and each of its
// random properties its own index, so that they stay the same in every frame.
static float RandomValue(uint32_t seed, uint32_t index) {
    uint32_t mix = (seed + index * 0x9E3779B9u) * 0x85EBCA6Bu;
    mix = (mix ^ mix >> 15) * 0xC2B2AE35u;
    return float((mix ^ mix >> 16) >> 8) / 16777216.0f;
}
static float RandomValue(uint32_t seed, uint32_t index, Vector2 range) {
    return range.x + (range.y - range.x) * RandomValue(seed, index);
}

void Particles::EmitParticles(Cloud& cloud, const Effect& effect, float from, float until) {
    const ParticleEffect& source = *cloud.source;
    Vector3 before = cloud.position, now = source.object->Position();
    float end = source.EmittingUntil(), length = until - from;
    size_t number = 0;
    for (const auto& [name, emitter] : effect.emitters) {
        auto& births = cloud.births[number++];
        auto add = [&](float time) {
            float progress = length > 0 ? (time - from) / length : 1;
            births.push_back({time, cloud.seed++ * 7919u, Lerp(before, now, progress),
                              source.object->Rotation()});
        };
        float first = std::max(from, until - emitter.life.y);
        float loopDuration = source.IsLooping() ? std::max(source.Duration(), 0.05f) : INFINITY;
        float turn = source.IsLooping() ? std::ceil((first - emitter.delay) / loopDuration) : 0;
        for (float at = emitter.delay + (turn > 0 ? turn * loopDuration : 0);
             at < std::min(until, end); at += loopDuration)
            for (int i = 0; at >= first && i < emitter.burst; ++i) add(at);
        if (emitter.rate <= 0) continue;
        float step = 1 / emitter.rate;
        float next =
            emitter.delay + std::ceil(std::max(first - emitter.delay, 0.0f) / step - 1e-4f) * step;
        for (; next < std::min(until, end); next += step) add(next);
    }
}

void Particles::UpdateCloud(Cloud& cloud, const ParticleEffect& source) {
    const Effect* effect = Effect::Find(source.effect.name);
    if (!effect) return;
    bool isNew = cloud.run != source.Run() || cloud.effect != source.effect.name;
    if (isNew) {
        cloud = {};
        cloud.seed = nextSeed += 1000;
        cloud.source = const_cast<ParticleEffect*>(&source);
        cloud.effect = source.effect.name;
        cloud.run = source.Run();
        cloud.position = source.object->Position();
    }
    cloud.births.resize(effect->emitters.size());  // reloaded content may have changed their number
    float until = source.Time() + (source.Time() == 0 ? 0.001f : 0);
    if (until > cloud.time) EmitParticles(cloud, *effect, cloud.time, until);
    cloud.time = until;
    if (source.speed > 0) cloud.speed = source.speed;  // 0 would keep orphaned particles forever
    cloud.size = source.size * effect->size * source.object->Scale().y;
    cloud.position = source.object->Position();
    cloud.area = source.area;
    cloud.rotation = source.object->Rotation();
    cloud.color = source.color;
    cloud.color = {cloud.color.r * source.material.color.r, cloud.color.g * source.material.color.g,
                   cloud.color.b * source.material.color.b,
                   cloud.color.a * source.material.color.a};
    cloud.layer = source.object->layer;
    cloud.sortingOrder = source.sortingOrder;
    cloud.seenAt = GameTime();
}

void Particles::Advance() {
    if (scene != Scenes::ActiveName()) clouds.clear();
    scene = Scenes::ActiveName();
    for (const Drawable* drawn : Drawable::All()) {
        auto* source = dynamic_cast<const ParticleEffect*>(drawn);
        if (!source || !source->IsAlive()) continue;
        const ObjectID& life = source->GetID();
        UpdateCloud(clouds[uint64_t(life.place) << 32 | life.number], *source);
    }
    for (auto at = clouds.begin(); at != clouds.end();) {
        Cloud& cloud = at->second;
        const Effect* effect = Effect::Find(cloud.effect);
        bool isHidden = cloud.source && !cloud.source->IsActiveAndEnabled();
        bool isEmpty = true;
        if (effect && !cloud.source) {  // the object is gone; its particles live out their time
            cloud.time += float(GameTime() - cloud.seenAt) * cloud.speed;
            cloud.seenAt = GameTime();
        }
        size_t number = 0;
        if (effect && cloud.births.size() == effect->emitters.size())
            for (const auto& [name, emitter] : effect->emitters) {
                auto& births = cloud.births[number++];
                std::erase_if(births, [&](const Birth& birth) {
                    return cloud.time - birth.time >= emitter.life.y ||
                           (emitter.isAttached && !cloud.source);
                });
                isEmpty = isEmpty && births.empty();
            }
        if (isHidden || !effect || (isEmpty && !cloud.source))
            at = clouds.erase(at);
        else
            ++at;
    }
}

// Picks a direction within `spread` degrees of the emitter's, evenly distributed over that cap.
static Vector3 Aim(const Emitter& emitter, uint32_t seed) {
    float lowest = std::cos(std::min(emitter.spread, 180.0f) * DegreesToRadians);
    float height = RandomValue(seed, 1, {lowest, 1}), angle = RandomValue(seed, 2, {0, 2 * Pi});
    float aside = std::sqrt(std::max(1 - height * height, 0.0f));
    Vector3 forward = emitter.direction.Normalized();
    Vector3 right =
        Cross(std::abs(forward.y) < 0.9f ? Vector3::Up() : Vector3::Right(), forward).Normalized();
    return forward * height + right * (aside * std::cos(angle)) +
           Cross(forward, right) * (aside * std::sin(angle));
}

void Particles::Paint(const Cloud& cloud, const Emitter& emitter, const Birth& birth,
                      const Effect& effect, ShapePainter& shapes, FlatPainter& drawing) const {
    uint32_t seed = birth.seed;
    float age = cloud.time - birth.time, life = RandomValue(seed, 3, emitter.life),
          progress = age / life;
    if (progress >= 1 || age < 0) return;
    Vector3 origin = emitter.isAttached ? cloud.position : birth.position;
    Quaternion rotation = emitter.isAttached ? cloud.rotation : birth.rotation;

    Vector3 aim = Aim(emitter, seed);
    Vector3 from = emitter.at + aim * (emitter.radius * std::sqrt(RandomValue(seed, 4))) +
                   emitter.box * cloud.area *
                       Vector3{RandomValue(seed, 5) - 0.5f, RandomValue(seed, 6) - 0.5f,
                               RandomValue(seed, 7) - 0.5f};
    float speed = RandomValue(seed, 8, emitter.speed);
    float slowed = emitter.drag > 0 ? std::exp(-emitter.drag * age) : 1;
    float effectiveAge = emitter.drag > 0 ? (1 - slowed) / emitter.drag : age;
    Vector3 place = origin + rotation * ((from + aim * (speed * effectiveAge)) * cloud.size);
    place.y -= 0.5f * emitter.gravity * age * age;
    Vector3 flight = rotation * (aim * (speed * slowed)) - Vector3::Up() * (emitter.gravity * age);

    float size = RandomValue(seed, 9, emitter.size) *
                 (1 + emitter.growth * (1 - (1 - progress) * (1 - progress))) * cloud.size;
    float alpha = emitter.opacity * cloud.color.a;
    if (emitter.fadeIn > 0) alpha *= Clamp01(progress / emitter.fadeIn);
    if (emitter.fadeOut > 0) alpha *= Clamp01((1 - progress) / emitter.fadeOut);
    if (size <= 0 || alpha <= 0.004f) return;

    auto tinted = [&](Color color) {
        return Color{color.r * cloud.color.r, color.g * cloud.color.g, color.b * cloud.color.b,
                     color.a * alpha};
    };
    Color halo = emitter.color.value_or(effect.color).Get();
    if (emitter.endColor) halo = Lerp(halo, emitter.endColor->Get(), progress);
    Color core = emitter.core.value_or(effect.core).Get();
    float angle = emitter.spin * (RandomValue(seed, 10) < 0.5f ? -1.0f : 1.0f) * age;

    if (emitter.form >= ParticleForm::Ball) {
        ShapeInstance instance;
        float radius = size * (emitter.fadeOut > 0 ? Clamp01((1 - progress) / emitter.fadeOut) : 1);
        place.y = std::max(place.y, radius * 0.5f);  // solid pieces don't sink into the ground
        Quaternion turn = Quaternion::Euler(RandomValue(seed, 11, {0, 360}) + angle * 2,
                                            RandomValue(seed, 12, {0, 360}) + angle, 0);
        Vector3 x = turn * Vector3::Right(), y = turn * Vector3::Up(),
                z = turn * Vector3::Forward();
        instance.pose = {x.x, y.x, z.x, place.x, x.y, y.y, z.y, place.y, x.z, y.z, z.z, place.z};
        bool isBall = emitter.form == ParticleForm::Ball;
        instance.half = isBall ? Vector3{} : Vector3::One() * (radius * 0.75f);
        instance.bevel = isBall ? radius : radius * 0.25f;
        instance.color = ToLinear(tinted(halo));
        instance.glow = emitter.addsLight;
        instance.opacity = emitter.opacity * cloud.color.a;
        instance.feet = -1;
        instance.outline = 0;
        Primitive primitive = isBall                              ? Primitive::Ball
                              : emitter.form == ParticleForm::Box ? Primitive::Box
                                                                  : Primitive::Cone;
        return shapes.Add(primitive, instance, true);
    }

    Vector3 right = drawing.Right(), up = drawing.Up();
    if (emitter.isFlat) {
        right = Vector3::Right();
        up = Vector3::Forward();
    } else {  // moved towards the eye, at the same apparent size, or the ground would cut it off
        Vector3 toEye = drawing.Eye() - place;
        float nearer = std::min(size / std::max(toEye.Length(), 0.01f), 0.5f);
        place += toEye * nearer;
        size *= 1 - nearer;
    }
    if (emitter.followsFlight) {
        Vector3 toEye = (drawing.Eye() - place).Normalized();
        Vector3 along = ProjectOnPlane(flight, toEye);
        if (along.SquaredLength() > 1e-6f) {
            up = along.Normalized();
            right = Cross(up, toEye);
        }
    } else if (emitter.spin != 0) {
        float turned = (angle + RandomValue(seed, 11, {0, 360})) * DegreesToRadians;
        Vector3 turnedRight = right * std::cos(turned) + up * std::sin(turned);
        up = up * std::cos(turned) - right * std::sin(turned);
        right = turnedRight;
    }
    drawing.Form(FlatForm(emitter.form), place, right * size, up * (size * emitter.stretch),
                 ToPremultiplied(tinted(core), emitter.addsLight),
                 ToPremultiplied(tinted(halo), emitter.addsLight));
}

void Particles::Paint(ShapePainter& shapes, FlatPainter& drawing, uint32_t layers) const {
    for (const auto& [key, cloud] : clouds) {
        const Effect* effect = Effect::Find(cloud.effect);
        if (!effect || !(layers >> cloud.layer & 1)) continue;
        drawing.StartGroup(cloud.sortingOrder, cloud.position);
        size_t number = 0;
        for (const auto& [name, emitter] : effect->emitters)
            for (const Birth& birth : cloud.births[number++])
                Paint(cloud, emitter, birth, *effect, shapes, drawing);
    }
}
