#include "engine/Random.h"

void Random::Seed(uint64_t seed) {
    state = seed * 0x9E3779B97F4A7C15ull + 0x632BE59BD9B4E019ull;
    Next();
}

uint32_t Random::Next() {  // PCG: a 64-bit linear congruential step whose high bits are mixed
    uint64_t old = state;
    state = old * 6364136223846793005ull + 1442695040888963407ull;
    uint32_t mixed = uint32_t(((old >> 18) ^ old) >> 27);
    uint32_t rotation = uint32_t(old >> 59);
    return mixed >> rotation | mixed << (-rotation & 31);
}

int Random::Range(int from, int below) {
    if (below <= from) return from;
    uint64_t count = uint64_t(int64_t(below) - from);
    return int(from + int64_t(Next() * count >> 32));
}

float Random::Range(float from, float to) {
    return from + (to - from) * float(Next() >> 8) / float((1 << 24) - 1);
}

Vector3 Random::OnUnitSphere() {
    for (;;) {
        Vector3 point{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
        float square = point.SquaredLength();
        if (square > 0.01f && square <= 1) return point.Normalized();
    }
}

Vector3 Random::InUnitSphere() {
    return OnUnitSphere() * std::cbrt(Range(0.0f, 1.0f));
}

Random& Chance() {
    static Random source(1);
    return source;
}
