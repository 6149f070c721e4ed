// Ray casts and overlap tests. They include triggers by default, and depend only on the given layer
// mask, not on which layers touch. Casts never report a collider that contains their start.
#pragma once

#include <optional>

#include "engine/Layers.h"
#include "engine/physics/Collider.h"

inline constexpr uint32_t RayLayers = ~LayerMask(2);  // what queries hit by default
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
    // All hits along the ray, nearest first.
    static std::vector<RayHit> RaycastAll(Vector3 origin, Vector3 direction, float length = FarAway,
                                          uint32_t layers = RayLayers,
                                          Triggers triggers = Triggers::Hit);
    static std::optional<RayHit> SphereCast(Vector3 origin, float radius, Vector3 direction,
                                            float length = FarAway, uint32_t layers = RayLayers,
                                            Triggers triggers = Triggers::Hit);
    static std::vector<RayHit> SphereCastAll(Vector3 origin, float radius, Vector3 direction,
                                             float length = FarAway, uint32_t layers = RayLayers,
                                             Triggers triggers = Triggers::Hit);

    // All colliders that touch the shape, in the order in which they were enabled.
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

    // World gravity; every scene load resets it.
    static constexpr Vector3 DefaultGravity{0, -9.81f, 0};
    static Vector3 Gravity();
    static void SetGravity(Vector3 gravity);

    static void Step();  // moves bodies and reports contacts; called once per physics step
    static void Reset();
};
