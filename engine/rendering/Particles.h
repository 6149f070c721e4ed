// All live particles. Only their births are stored; position and look follow from a particle's age,
// so frames may be skipped.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Math.h"
#include "engine/Object.h"

class FlatPainter;
class ParticleEffect;
class ShapePainter;
struct Effect;
struct Emitter;

class Particles {
public:
    void Advance();  // once per frame: spawns new particles, removes expired ones
    void Paint(ShapePainter& shapes, FlatPainter& drawing, uint32_t layers) const;

private:
    struct Birth {
        float time;
        uint32_t seed;
        Vector3 position;
        Quaternion rotation;
    };
    struct Cloud {
        Ref<ParticleEffect> source;
        std::string effect;
        int run = 0;
        int layer = 0, sortingOrder = 0;
        float time = 0, speed = 1, size = 1;
        double seenAt = 0;
        Vector3 position, area;
        Quaternion rotation;
        Color color;
        uint32_t seed = 0;
        std::vector<std::vector<Birth>> births;  // one list per emitter
    };

    void UpdateCloud(Cloud& cloud, const ParticleEffect& source);
    void EmitParticles(Cloud& cloud, const Effect& effect, float from, float until);
    void Paint(const Cloud& cloud, const Emitter& emitter, const Birth& birth, const Effect& effect,
               ShapePainter& shapes, FlatPainter& drawing) const;

    std::unordered_map<uint64_t, Cloud> clouds;
    uint32_t nextSeed = 1;
    std::string scene;  // the scene they belong to
};
