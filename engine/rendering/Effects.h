// An effect as described by a file in content/effects: what it emits, how the particles fly and
// what they look like. A file with a "base" contains only the differences from it.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/rendering/Palette.h"

enum class ParticleForm {
    Glow,
    Disc,
    Ring,
    Streak,
    Star,
    Smoke,
    Shade,  // up to here: flat, facing the camera
    Ball,
    Box,
    Cone  // the last three are solid, with light and shadow
};

struct Emitter {
    // When: after `delay`, `burst` particles at once, then `rate` per second.
    float delay = 0;
    int burst = 0;
    float rate = 0;
    Vector2 life{0.4f, 0.6f};  // seconds, minimum and maximum, as with every pair

    // Where from: a random position within the radius or the box.
    Vector3 at;
    float radius = 0;
    Vector3 box;

    // Where to: a direction in the effect's own space, and the largest deviation in degrees.
    Vector3 direction{0, 1, 0};
    float spread = 180;
    Vector2 speed;
    float gravity = 0, drag = 0;
    bool isAttached = false;  // keeps moving with the effect's object

    ParticleForm form = ParticleForm::Glow;
    Vector2 size{0.2f, 0.3f};    // initial radius
    float growth = 0;            // size change by the end: 1 doubles it, -1 shrinks it to nothing
    float stretch = 1;           // length divided by width
    bool followsFlight = false;  // stretched along its path
    bool isFlat = false;         // lies flat on the ground
    float spin = 0;              // degrees per second, in either direction

    std::optional<PaintColor> color, core, endColor;  // the effect's own if unset
    float opacity = 1;
    float addsLight = 0;               // 0 blends normally, 1 only adds light
    float fadeIn = 0, fadeOut = 0.5f;  // fractions of its life
};

struct Effect {
    float duration = 1;  // how long it emits particles
    bool loops = false;
    PaintColor color, core;
    float size = 1;
    std::map<std::string, Emitter> emitters;

    float LongestLife() const;

    // Returns null if there is none, which is logged once.
    static const Effect* Find(const std::string& name);
};
