// What a file in content/effects describes: what comes out, how it flies and how it looks. A file
// with a "base" holds its differences from that one.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/picture/Palette.h"

enum class ParticleForm {
    Glow,
    Disc,
    Ring,
    Streak,
    Star,
    Smoke,
    Shade,  // flat, turned towards the camera
    Ball,
    Box,
    Cone  // solid, with light and shadow
};

struct Emitter {
    // When: so many at once, and so many a second from then on.
    float delay = 0;
    int burst = 0;
    float rate = 0;
    Vector2 life{0.4f, 0.6f};  // seconds, from and to; so with every pair

    // Where from: somewhere within the radius, or within the box.
    Vector3 at;
    float radius = 0;
    Vector3 box;

    // Where to: the direction in the effect's own space, up to so many degrees off it.
    Vector3 direction{0, 1, 0};
    float spread = 180;
    Vector2 speed;
    float gravity = 0, drag = 0;
    bool isAttached = false;  // moves on with the effect's object

    ParticleForm form = ParticleForm::Glow;
    Vector2 size{0.2f, 0.3f};  // radius at birth
    float growth = 0;          // how much larger it is at the end: 1 is twice the size, -1 nothing
    float stretch = 1;         // length by width
    bool followsFlight = false;  // its length lies along its way
    bool isFlat = false;         // lies on the ground
    float spin = 0;              // degrees a second, either way

    std::optional<PaintColor> color, core, endColor;  // else the effect's
    float opacity = 1;
    float addsLight = 0;               // 1: only ever lightens
    float fadeIn = 0, fadeOut = 0.5f;  // parts of its life
};

struct Effect {
    float duration = 1;  // how long something comes out
    bool loops = false;
    PaintColor color, core;
    float size = 1;
    std::map<std::string, Emitter> emitters;

    float LongestLife() const;

    // Null, told once, when there is none.
    static const Effect* Find(const std::string& name);
};
