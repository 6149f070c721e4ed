// Questions about what stands where. They see triggers too, obey only their layer mask and never
// report a collider that contains their start.
#pragma once

#include <optional>

#include "engine/Layers.h"
#include "engine/physics/Collider.h"

inline constexpr uint32_t RayLayers = ~LayerMask(2);  // what rays hit unless told otherwise
inline constexpr float FarAway = 1000;

enum class Triggers { Hit, Pass };

struct RayHit {
    Collider* collider = nullptr;
    Vector3 point, normal;
    float distance = 0;
};

class Physics {
public:
    static std::optional<RayHit> Raycast(Vector3 origin, Vector3 direction, float length = FarAway,
                                         uint32_t layers = RayLayers,
                                         Triggers triggers = Triggers::Hit);
    // Everything on the way, the nearest first.
    static std::vector<RayHit> RaycastAll(Vector3 origin, Vector3 direction, float length = FarAway,
                                          uint32_t layers = RayLayers,
                                          Triggers triggers = Triggers::Hit);
    static std::optional<RayHit> SphereCast(Vector3 origin, float radius, Vector3 direction,
                                            float length = FarAway, uint32_t layers = RayLayers,
                                            Triggers triggers = Triggers::Hit);
    static std::vector<RayHit> SphereCastAll(Vector3 origin, float radius, Vector3 direction,
                                             float length = FarAway, uint32_t layers = RayLayers,
                                             Triggers triggers = Triggers::Hit);

    // What touches the place, the longest there first.
    static std::vector<Collider*> OverlapSphere(Vector3 center, float radius,
                                                uint32_t layers = RayLayers,
                                                Triggers triggers = Triggers::Hit);
    static std::vector<Collider*> OverlapBox(Vector3 center, Vector3 half, Quaternion rotation = {},
                                             uint32_t layers = RayLayers,
                                             Triggers triggers = Triggers::Hit);
    static bool CheckSphere(Vector3 center, float radius, uint32_t layers = RayLayers,
                            Triggers triggers = Triggers::Hit);
    static bool CheckBox(Vector3 center, Vector3 half, Quaternion rotation = {},
                         uint32_t layers = RayLayers, Triggers triggers = Triggers::Hit);

    // The world's gravity; each scene load sets it back.
    static constexpr Vector3 UsualGravity{0, -9.81f, 0};
    static Vector3 Gravity();
    static void SetGravity(Vector3 gravity);

    static void Step();  // moves bodies and tells who touches; for the frame function
    static void Reset();
};
