// Vectors, rotations and colours. One tile is 1 unit; x right, y up, z forward; angles in degrees,
// and a positive yaw turns forward towards right.
#pragma once

#include <algorithm>
#include <cmath>

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float DegreesToRadians = Pi / 180.0f;
inline constexpr float RadiansToDegrees = 180.0f / Pi;

struct Vector2 {
    float x = 0, y = 0;

    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend Vector2 operator*(Vector2 a, float k) { return {a.x * k, a.y * k}; }
    friend Vector2 operator*(float k, Vector2 a) { return a * k; }
    friend Vector2 operator/(Vector2 a, float k) { return {a.x / k, a.y / k}; }
    Vector2 operator-() const { return {-x, -y}; }
    Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    Vector2& operator*=(float k) { return *this = *this * k; }
    bool operator==(const Vector2&) const = default;

    float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector2{};
    }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
    friend Vector3 operator*(float k, Vector3 a) { return a * k; }
    friend Vector3 operator/(Vector3 a, float k) { return {a.x / k, a.y / k, a.z / k}; }
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    Vector3& operator*=(float k) { return *this = *this * k; }
    bool operator==(const Vector3&) const = default;

    float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    // Returns the zero vector if this one is too short to have a direction.
    Vector3 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
    bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }
    Vector3 Flat() const { return {x, 0, z}; }

    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }
    static constexpr Vector3 One() { return {1, 1, 1}; }
};

inline float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
inline float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector2 a, Vector2 b) {
    return (a - b).Length();
}
inline float Distance(Vector3 a, Vector3 b) {
    return (a - b).Length();
}
inline Vector3 ProjectOnPlane(Vector3 v, Vector3 normal) {
    float square = normal.SquaredLength();
    return square > 1e-10f ? v - normal * (Dot(v, normal) / square) : v;
}
inline Vector3 Reflect(Vector3 v, Vector3 normal) {
    return v - normal * (2 * Dot(v, normal));
}
float Angle(Vector3 from, Vector3 to);  // 0 to 180

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    // Roll about z first, then pitch about x, then yaw about y.
    static Quaternion Euler(float pitch, float yaw, float roll);
    static Quaternion Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
    static Quaternion AroundAxis(Vector3 axis, float angle);
    // Looks along `forward`; the identity if that has no direction.
    static Quaternion Look(Vector3 forward, Vector3 up = Vector3::Up());

    Vector3 EulerAngles() const;  // each from 0 up to 360
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    bool operator==(const Quaternion&) const = default;
};

inline Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
            a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
            a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}
inline Vector3 operator*(Quaternion q, Vector3 v) {
    Vector3 u{q.x, q.y, q.z};
    Vector3 t = Cross(u, v) * 2.0f;
    return v + t * q.w + Cross(u, t);
}
float Angle(Quaternion from, Quaternion to);
Quaternion Slerp(Quaternion from, Quaternion to, float fraction);  // `fraction` is clamped to 0..1
Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees);

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static Color FromHex(unsigned rgb, float alpha = 1);  // 0xFF7A33
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    bool operator==(const Color&) const = default;
};

inline float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}
// `fraction` is clamped to 0..1, so the result never overshoots.
inline float Lerp(float from, float to, float fraction) {
    return from + (to - from) * Clamp01(fraction);
}
inline Vector2 Lerp(Vector2 from, Vector2 to, float fraction) {
    return from + (to - from) * Clamp01(fraction);
}
inline Vector3 Lerp(Vector3 from, Vector3 to, float fraction) {
    return from + (to - from) * Clamp01(fraction);
}
inline Color Lerp(Color from, Color to, float fraction) {
    return {Lerp(from.r, to.r, fraction), Lerp(from.g, to.g, fraction),
            Lerp(from.b, to.b, fraction), Lerp(from.a, to.a, fraction)};
}
inline float MoveTowards(float from, float to, float maxStep) {
    return std::abs(to - from) <= maxStep ? to : from + std::copysign(maxStep, to - from);
}
Vector3 MoveTowards(Vector3 from, Vector3 to, float maxStep);
float DeltaAngle(float from, float to);  // the shortest turn, -180 to 180

// The game's amounts are whole numbers. RoundToInt goes to the nearest one, with halves to even;
// TruncateToInt drops the fraction. Both clamp to the range of int, and NaN becomes 0.
int RoundToInt(double value);
int TruncateToInt(double value);
