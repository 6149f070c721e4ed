// What a player sees coming: touches, shots in the air, a Hunter's line and where bombs come down.
#pragma once

#include "engine/Scenes.h"
#include "engine/physics/Body.h"
#include "engine/ways/Agent.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/desert/TornadoBullet.h"
#include "game/enemies/jungle/SniperEnemy.h"
#include "game/stage/GameControl.h"

struct Threat {
    Vector3 place, velocity;
    float reach;
    float begins = 0;     // in seconds from now
    bool isLine = false;  // hits all along it
    bool Hits(Vector3 there, float time) const {
        if (time < begins) return false;
        if (!isLine) return Distance((place + velocity * time).Flat(), there.Flat()) < reach;
        Vector3 away = (there - place).Flat();
        return Dot(away, velocity) > 0 && Cross(away, velocity).Length() < reach;
    }
};

// Its sign on the ground tells where they will fly.
inline void AddPieces(const ParabolBullet& bomb, std::vector<Threat>& threats) {
    constexpr float speed = 5;
    Vector3 place = bomb.GetDestination(), way = (place - bomb.object->Position()).Flat();
    float pace = bomb.object->Get<Body>()->velocity.Flat().Length();
    float left = way.Length() / std::max(pace, 0.1f);
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) {
        Vector3 velocity = Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, speed};
        threats.push_back({place - velocity * left, velocity, 0.8f, left});
    }
}

inline std::vector<Threat> FindThreats(const GameControl& stage) {
    constexpr float touch = 1.3f, shot = 0.8f;
    std::vector<Threat> threats;
    for (auto& [object, enemy] : stage.EnemyDictionary) {
        if (!object) continue;
        Vector3 place = object->Position(), forward = object->Forward();
        const Agent* agent = object->Get<Agent>();
        float speed = enemy->StartMoving ? enemy->Stats()->MovementSpeed : 0;
        if (agent) speed = agent->velocity.Length();  // some run faster than usual
        if (!enemy->IsFlying) threats.push_back({place, forward * speed, touch});
        auto* hunter = dynamic_cast<SniperEnemy*>(enemy.Get());
        if (hunter && hunter->HoldsAim) threats.push_back({place, forward, shot, 0, true});
        // Who lays his way on the ground rams along it.
        const SceneObject* way = object->FindChild("Way");
        if (way && way->IsActive()) threats.push_back({place, forward, touch + 0.3f, 0, true});
    }
    for (StraightShot* bullet : Scenes::FindAll<StraightShot>()) {
        auto* tornado = dynamic_cast<TornadoBullet*>(bullet);
        threats.push_back({bullet->object->Position(), bullet->object->Forward() * bullet->Speed,
                           shot + (tornado ? tornado->Offset : 0)});
    }
    for (HomingRocket* rocket : Scenes::FindAll<HomingRocket>()) {
        Vector3 velocity = rocket->object->Forward() * 6;
        threats.push_back({rocket->object->Position(), velocity, shot});
    }
    for (LobbedShot* shell : Scenes::FindAll<LobbedShot>()) {
        threats.push_back({shell->GetDestination(), {}, shot});
        auto* bomb = dynamic_cast<ParabolBullet*>(shell);
        if (bomb && bomb->IsBoomerEnemy) AddPieces(*bomb, threats);
    }
    return threats;
}
