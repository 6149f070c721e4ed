#include "engine/Math.h"

#include <limits>

float Angle(Vector3 from, Vector3 to) {
    float lengths = std::sqrt(from.SquaredLength() * to.SquaredLength());
    if (lengths < 1e-15f) return 0;
    return std::acos(std::clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
}

Quaternion Quaternion::AroundAxis(Vector3 axis, float angle) {
    Vector3 unit = axis.Normalized();
    float half = angle * 0.5f * DegreesToRadians;
    float sine = std::sin(half);
    return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

Quaternion Quaternion::Euler(float pitch, float yaw, float roll) {
    float half = 0.5f * DegreesToRadians;
    float px = std::sin(pitch * half), pw = std::cos(pitch * half);
    float yy = std::sin(yaw * half), yw = std::cos(yaw * half);
    Quaternion turned{yw * px, yy * pw, -yy * px, yw * pw};  // pitch, then yaw
    if (roll == 0) return turned;
    return turned * Quaternion{0, 0, std::sin(roll * half), std::cos(roll * half)};
}

Quaternion Quaternion::Look(Vector3 forward, Vector3 up) {
    Vector3 f = forward.Normalized();
    if (f == Vector3{}) return {};
    Vector3 r = Cross(up, f).Normalized();
    if (r == Vector3{})
        r = Cross(std::abs(f.y) > 0.9f ? Vector3::Forward() : Vector3::Up(), f).Normalized();
    Vector3 u = Cross(f, r);
    float trace = r.x + u.y + f.z;
    Quaternion q;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    } else if (r.x > u.y && r.x > f.z) {
        float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        q = {s / 4, (r.y + u.x) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    } else if (u.y > f.z) {
        float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        q = {(r.y + u.x) / s, s / 4, (u.z + f.y) / s, (f.x - r.z) / s};
    } else {
        float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
        q = {(f.x + r.z) / s, (u.z + f.y) / s, s / 4, (r.y - u.x) / s};
    }
    return q.Normalized();
}

Vector3 Quaternion::EulerAngles() const {
    Vector3 f = *this * Vector3::Forward();
    float pitch = std::asin(std::clamp(-f.y, -1.0f, 1.0f));
    float yaw, roll;
    if (std::abs(f.y) > 0.99999f) {  // gimbal lock: yaw and roll turn about the same axis
        Vector3 r = *this * Vector3::Right();
        yaw = std::atan2(-r.z, r.x);
        roll = 0;
    } else {
        yaw = std::atan2(f.x, f.z);
        roll = std::atan2((*this * Vector3::Right()).y, (*this * Vector3::Up()).y);
    }
    auto circle = [](float radians) {
        float degrees = radians * RadiansToDegrees;
        return degrees < 0 ? degrees + 360 : degrees;
    };
    return {circle(pitch), circle(yaw), circle(roll)};
}

Quaternion Quaternion::Normalized() const {
    float length = std::sqrt(x * x + y * y + z * z + w * w);
    if (length < 1e-10f) return {};
    return {x / length, y / length, z / length, w / length};
}

static float Dot(Quaternion a, Quaternion b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

float Angle(Quaternion from, Quaternion to) {
    float dot = std::min(std::abs(Dot(from, to)), 1.0f);
    return dot > 0.999999f ? 0 : std::acos(dot) * 2 * RadiansToDegrees;
}

Quaternion Slerp(Quaternion from, Quaternion to, float fraction) {
    fraction = Clamp01(fraction);
    float dot = Dot(from, to);
    float sign = dot < 0 ? -1.0f : 1.0f;
    dot *= sign;
    float a = 1 - fraction, b = fraction;
    if (dot < 0.9995f) {
        float angle = std::acos(dot);
        a = std::sin(a * angle) / std::sin(angle);
        b = std::sin(b * angle) / std::sin(angle);
    }
    b *= sign;
    return Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b,
                      from.w * a + to.w * b}
        .Normalized();
}

Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees) {
    float angle = Angle(from, to);
    return angle <= maxDegrees ? to : Slerp(from, to, maxDegrees / angle);
}

Color Color::FromHex(unsigned rgb, float alpha) {
    auto fraction = [&](int shift) { return float(rgb >> shift & 255) / 255.0f; };
    return {fraction(16), fraction(8), fraction(0), alpha};
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float maxStep) {
    Vector3 offset = to - from;
    float length = offset.Length();
    return length <= maxStep || length < 1e-9f ? to : from + offset * (maxStep / length);
}

float DeltaAngle(float from, float to) {
    float turn = std::fmod(to - from, 360.0f);
    if (turn > 180) return turn - 360;
    if (turn < -180) return turn + 360;
    return turn;
}

static int ToInt(double whole) {
    if (std::isnan(whole)) return 0;
    return int(std::clamp<double>(whole, std::numeric_limits<int>::min(),
                                  std::numeric_limits<int>::max()));
}

int RoundToInt(double value) {
    return ToInt(std::nearbyint(value));
}
int TruncateToInt(double value) {
    return ToInt(std::trunc(value));
}
