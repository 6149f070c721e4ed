// The threats that a player can see coming: contact, shots in the air, the pieces of bombs, and
// everything that is marked or burning on the ground.
#pragma once

#include <typeinfo>
#include <unordered_map>

#include "engine/Scenes.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Body.h"
#include "game/bosses/city/Chapter_04BossThree.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/bosses/jungle/ApeBossShots.h"
#include "game/bosses/jungle/GrasshopperBoss.h"
#include "game/combat/EnemyParameters.h"
#include "game/enemies/city/Chapter_04EnemyNine.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/FireGround.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/core/RockAttack.h"
#include "game/enemies/desert/TornadoBullet.h"
#include "game/enemies/desert/WormFireGround.h"
#include "game/level/RewardCrates.h"
#include "game/level/traps/FireBalls.h"
#include "game/level/traps/FireTotemSC.h"
#include "game/stage/GameControl.h"

struct Threat {
    Vector3 position, velocity;
    float reach;
    float begins = 0;  // in seconds from now
    float length = 0;  // of a line that hits along its whole length; 0 if the threat is round
    bool Hits(Vector3 there, float time) const {
        if (time < begins) return false;
        if (length == 0) return Distance((position + velocity * time).Flat(), there.Flat()) < reach;
        Vector3 away = (there - position).Flat();
        float along = Dot(away, velocity);
        return along > -reach && along < length + reach && Cross(away, velocity).Length() < reach;
    }
};

// The marker on the ground shows where the pieces will start to fly.
inline void AddBombPieces(const ParabolBullet& bomb, std::vector<Threat>& threats) {
    constexpr float speed = 5;
    Vector3 position = bomb.GetDestination(),
            toDestination = (position - bomb.object->Position()).Flat();
    float bombSpeed = bomb.object->Get<Body>()->velocity.Flat().Length();
    float timeLeft = toDestination.Length() / std::max(bombSpeed, 0.1f);
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) {
        Vector3 velocity = Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, speed};
        threats.push_back({position - velocity * timeLeft, velocity, 0.8f, timeLeft});
    }
}

constexpr float HeroRadius = 0.4f;

inline Threat ThreatOf(const DangerSign& sign) {
    constexpr float early = 0.3f;  // falling things hit slightly before they land
    bool isStrip = sign.Shape == DangerShape::Strip;
    return {sign.object->Position(),
            isStrip ? sign.object->Forward().Flat().Normalized() : Vector3{},
            sign.Radius() + HeroRadius, sign.TimeLeft() - early, sign.Length()};
}

// All components of several classes, found in one pass, since players look for them in every frame.
template <class... Hazards>
class ActiveHazards {
public:
    ActiveHazards() {
        static std::unordered_map<const std::type_info*, bool> known;  // whether it is a hazard
        for (SceneObject* object : Scenes::AllObjects()) {
            if (!object->IsAlive() || !object->IsActive()) continue;
            for (Component* component : object->Components()) {
                auto [isHazard, isNew] = known.try_emplace(&typeid(*component));
                if (isNew) isHazard->second = (dynamic_cast<Hazards*>(component) || ...);
                if (isHazard->second && component->IsAlive()) hazards.push_back(component);
            }
        }
    }
    template <class Hazard>
    std::vector<Hazard*> All() const {
        static_assert((std::is_same_v<Hazard, Hazards> || ...));
        std::vector<Hazard*> all;
        for (Component* component : hazards)
            if (auto* hazard = dynamic_cast<Hazard*>(component)) all.push_back(hazard);
        return all;
    }
    template <class Hazard>
    void AddCircles(std::vector<Threat>& threats, float reach) const {
        for (Hazard* hazard : All<Hazard>())
            threats.push_back({hazard->object->Position(), {}, reach});
    }

private:
    std::vector<Component*> hazards;
};

inline std::vector<Threat> FindThreats(const GameControl& stage) {
    constexpr float contactReach = 1.3f, shotReach = 0.8f, circleReach = 1.1f;
    std::vector<Threat> threats;
    for (auto& [object, enemy] : stage.EnemyDictionary) {
        if (!object || dynamic_cast<Crate*>(enemy.Get())) continue;
        Vector3 position = object->Position(), forward = object->Forward();
        const Agent* agent = object->Get<Agent>();
        float speed = enemy->StartMoving ? enemy->Stats()->MovementSpeed : 0;
        if (agent) speed = agent->velocity.Length();  // some run faster than usual
        threats.push_back({position, forward * speed, contactReach});
        auto* hopper = dynamic_cast<GrasshopperBoss*>(enemy.Get());
        if (hopper && hopper->ShootActionActive)
            threats.push_back({position, hopper->BodyToRotate->Forward(), shotReach, 0, 30});
    }
    ActiveHazards<DangerSign, StraightShot, HomingRocket, ParabolBullet, FireTotemSC, FireGround,
                  WormFireGround, FireBall, ApeMountainSC, RockAttack, Ch_04EnemyNineBullet,
                  Ch_04BossThreeDropedBullet>
        found;
    for (DangerSign* sign : found.All<DangerSign>()) threats.push_back(ThreatOf(*sign));
    for (StraightShot* bullet : found.All<StraightShot>()) {
        auto* tornado = dynamic_cast<TornadoBullet*>(bullet);
        threats.push_back({bullet->object->Position(), bullet->object->Forward() * bullet->Speed,
                           shotReach + (tornado ? tornado->Offset : 0)});
    }
    for (Ch_04EnemyNineBullet* record : found.All<Ch_04EnemyNineBullet>())
        threats.push_back({record->object->Position(), record->object->Forward() * 6, shotReach});
    for (HomingRocket* rocket : found.All<HomingRocket>()) {
        Vector3 velocity = rocket->object->Forward() * 6;
        threats.push_back({rocket->object->Position(), velocity, shotReach});
    }
    for (auto* saw : found.All<Ch_04BossThreeDropedBullet>()) {
        Vector3 velocity = saw->IsMoving() ? saw->object->Forward() * saw->Speed : Vector3{};
        if (saw->object->Position().y < 1)
            threats.push_back({saw->object->Position(), velocity, shotReach});
    }
    for (ParabolBullet* shell : found.All<ParabolBullet>())
        if (shell->IsBoomerEnemy) AddBombPieces(*shell, threats);
    found.AddCircles<FireGround>(threats, circleReach);
    found.AddCircles<WormFireGround>(threats, circleReach);
    found.AddCircles<FireBall>(threats, contactReach);
    found.AddCircles<ApeMountainSC>(threats, circleReach);
    found.AddCircles<RockAttack>(threats, circleReach);
    for (FireTotemSC* totem : found.All<FireTotemSC>())
        if (totem->IsFiring())
            threats.push_back(
                ThreatOf(*totem->object->FindChild("BodyToRotate/Front/Strip")->Get<DangerSign>()));
    return threats;
}
