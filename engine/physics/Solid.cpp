#include "engine/physics/Solid.h"

#include <array>
#include <cfloat>

static constexpr float Tiny = 1e-9f;

static float& Coordinate(Vector3& v, int axis) {
    return (&v.x)[axis];
}
static float Coordinate(const Vector3& v, int axis) {
    return (&v.x)[axis];
}

static Vector3 ClampToBox(Vector3 v, Vector3 half) {
    return {std::clamp(v.x, -half.x, half.x), std::clamp(v.y, -half.y, half.y),
            std::clamp(v.z, -half.z, half.z)};
}

Vector3 Solid::Reach() const {
    Vector3 reach{radius, radius, radius};
    for (int axis = 0; axis < 3; ++axis) {
        if (Coordinate(half, axis) == 0) continue;
        Vector3 edge;
        Coordinate(edge, axis) = Coordinate(half, axis);
        edge = rotation * edge;
        reach += {std::abs(edge.x), std::abs(edge.y), std::abs(edge.z)};
    }
    return reach;
}

namespace {
// The points where a straight path crosses the planes of a box. Between them, the squared distance
// to the box is a single quadratic.
struct Breaks {
    std::array<float, 7> at;
    int count = 0;

    void Add(Vector3 start, Vector3 delta, Vector3 half, float length) {
        for (int axis = 0; axis < 3; ++axis) {
            if (std::abs(Coordinate(delta, axis)) <= Tiny) continue;
            for (float side : {-Coordinate(half, axis), Coordinate(half, axis)}) {
                float time = (side - Coordinate(start, axis)) / Coordinate(delta, axis);
                if (time > 0 && time < length) at[count++] = time;
            }
        }
        at[count++] = length;
        std::sort(at.begin(), at.begin() + count);
    }
};
}  // namespace

// Slab test against the outer box: finds where the path enters it, and through which axis.
static bool EnterOuterBox(Vector3 start, Vector3 delta, Vector3 outer, float& first, float& last,
                          int& axis) {
    for (int i = 0; i < 3; ++i) {
        float from = Coordinate(start, i), along = Coordinate(delta, i),
              side = Coordinate(outer, i);
        if (std::abs(along) < Tiny) {
            if (std::abs(from) > side) return false;
            continue;
        }
        float in = (-side - from) / along, out = (side - from) / along;
        if (in > out) std::swap(in, out);
        if (in > first) {
            first = in;
            axis = i;
        }
        last = std::min(last, out);
        if (first > last) return false;
    }
    return true;
}

// Finds the first time between two breaks at which the path comes within `radius` of the core.
static bool EnterRounding(Vector3 start, Vector3 delta, Vector3 half, float radius, float from,
                          float to, float& time) {
    Vector3 middle = start + delta * (0.5f * (from + to));
    float square = 0, linear = 0, constant = -radius * radius;
    for (int i = 0; i < 3; ++i) {
        if (std::abs(Coordinate(middle, i)) <= Coordinate(half, i)) continue;
        float gap =
            Coordinate(start, i) - std::copysign(Coordinate(half, i), Coordinate(middle, i));
        square += Coordinate(delta, i) * Coordinate(delta, i);
        linear += Coordinate(delta, i) * gap;
        constant += gap * gap;
    }
    if (square <= 1e-12f) {
        time = from;
        return constant <= 0;
    }
    float root = linear * linear - square * constant;
    if (root < 0) return false;
    root = std::sqrt(root);
    time = std::max(from, (-linear - root) / square);
    return time <= to && (-linear + root) / square >= from;
}

bool CastAgainst(const Solid& shape, Vector3 origin, Vector3 direction, float length, float radius,
                 SolidHit& hit) {
    Quaternion toLocal = shape.rotation.Inverse();
    Vector3 start = toLocal * (origin - shape.center), delta = toLocal * direction;
    float totalRadius = shape.radius + radius;
    Vector3 nearest = ClampToBox(start, shape.half);
    if ((start - nearest).SquaredLength() <= totalRadius * totalRadius) return false;

    float first = 0, last = length;
    int axis = 0;
    if (!EnterOuterBox(start, delta, shape.half + Vector3::One() * totalRadius, first, last, axis))
        return false;
    Vector3 normal;
    if (totalRadius == 0) {
        Coordinate(normal, axis) = Coordinate(delta, axis) > 0 ? -1.0f : 1.0f;
        hit = {first, shape.rotation * normal};
        return true;
    }
    start += delta * first;  // continue from there: small numbers keep full precision
    Breaks breaks;
    breaks.Add(start, delta, shape.half, last - first);
    float from = 0;
    for (int i = 0; i < breaks.count; from = breaks.at[i++]) {
        float time = 0;
        if (!EnterRounding(start, delta, shape.half, totalRadius, from, breaks.at[i], time))
            continue;
        Vector3 point = start + delta * time;
        hit = {first + time, shape.rotation * (point - ClampToBox(point, shape.half)).Normalized()};
        return true;
    }
    return false;
}

// Returns the gap between a sphere or capsule, whose core runs from `a` to `b`, and a rounded box,
// in the box's frame. `radius` is the sum of both radii.
static SolidGap SegmentGap(Vector3 a, Vector3 b, Vector3 half, float radius) {
    Vector3 delta = b - a;
    float time = 0;
    if (delta != Vector3{}) {  // the squared distance is convex, its slope linear between breaks
        Breaks breaks;
        breaks.Add(a, delta, half, 1);
        auto slope = [&](float at) {
            Vector3 point = a + delta * at;
            return Dot(point - ClampToBox(point, half), delta);
        };
        float from = 0, before = slope(0);
        for (int i = 0; i < breaks.count && before < 0; ++i) {
            float after = slope(breaks.at[i]);
            time = after >= 0 ? from + (breaks.at[i] - from) * (-before / (after - before)) : 1;
            from = breaks.at[i];
            before = after;
        }
    }
    Vector3 point = a + delta * time, onBox = ClampToBox(point, half);
    float length = Distance(point, onBox);
    if (length > 1e-6f) return {length - radius, (point - onBox) / length, onBox};

    // The cores overlap: take the shortest way out.
    Vector3 middle = (a + b) * 0.5f, reach = delta * 0.5f;
    SolidGap gap{FLT_MAX, {}, onBox};
    auto tryAxis = [&](Vector3 axis) {
        float size = axis.Length();
        if (size < 1e-6f) return;
        axis = axis / size;
        float offset = Dot(middle, axis);
        float depth = std::abs(axis.x) * half.x + std::abs(axis.y) * half.y +
                      std::abs(axis.z) * half.z + std::abs(Dot(reach, axis)) - std::abs(offset);
        if (depth >= gap.distance - 1e-6f) return;
        gap.distance = depth;
        gap.normal = offset < 0 ? -axis : axis;
    };
    for (Vector3 axis : {Vector3::Right(), Vector3::Up(), Vector3::Forward()}) {
        tryAxis(axis);
        tryAxis(Cross(reach, axis));
    }
    gap.distance = -gap.distance - radius;
    return gap;
}

static SolidGap RoundGap(const Solid& round, const Solid& other) {
    Quaternion toLocal = other.rotation.Inverse();
    Vector3 middle = toLocal * (round.center - other.center);
    Vector3 reach;
    if (round.half.y > 0) reach = toLocal * (round.rotation * Vector3{0, round.half.y, 0});
    SolidGap gap =
        SegmentGap(middle - reach, middle + reach, other.half, other.radius + round.radius);
    gap.normal = other.rotation * gap.normal;
    gap.point = other.center + other.rotation * gap.point + gap.normal * other.radius;
    return gap;
}

// Tests the fifteen axes that can separate two boxes. Near corners the distance comes out a little
// short, which makes no difference to contacts.
static SolidGap BoxGap(const Solid& a, const Solid& b) {
    Vector3 axesA[3], axesB[3];
    for (int i = 0; i < 3; ++i) {
        Vector3 axis;
        Coordinate(axis, i) = 1;
        axesA[i] = a.rotation * axis;
        axesB[i] = b.rotation * axis;
    }
    Vector3 delta = a.center - b.center;
    SolidGap gap{-FLT_MAX, Vector3::Up(), {}};
    auto tryAxis = [&](Vector3 axis) {
        float size = axis.Length();
        if (size < 1e-4f) return;
        axis = axis / size;
        float reach = 0;
        for (int i = 0; i < 3; ++i)
            reach += std::abs(Dot(axesA[i], axis)) * Coordinate(a.half, i) +
                     std::abs(Dot(axesB[i], axis)) * Coordinate(b.half, i);
        float offset = Dot(delta, axis), distance = std::abs(offset) - reach;
        if (distance <= gap.distance + 1e-5f) return;
        gap.distance = distance;
        gap.normal = offset < 0 ? -axis : axis;
    };
    for (int i = 0; i < 3; ++i) {
        tryAxis(axesA[i]);
        tryAxis(axesB[i]);
    }
    for (const Vector3& first : axesA)
        for (const Vector3& second : axesB) tryAxis(Cross(first, second));
    Vector3 inB = b.rotation.Inverse() * (a.center - b.center);
    gap.point = b.center + b.rotation * ClampToBox(inB, b.half);
    return gap;
}

SolidGap GapBetween(const Solid& a, const Solid& b) {
    if (a.IsRound()) return RoundGap(a, b);
    if (!b.IsRound()) return BoxGap(a, b);
    SolidGap gap = RoundGap(b, a);
    gap.normal = -gap.normal;
    return gap;
}
