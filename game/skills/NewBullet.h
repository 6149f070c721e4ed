// A bullet fired on the players' side: flies straight and, depending on its owner's skills, bounces
// off walls, ricochets between enemies or pierces them.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Math.h"

class BulletBehaviour;
class CharacterBehavior;
class Damage;
class Player;

class NewBullet : public Component {
public:
    float Speed = 12;      // units per second
    float TimeToLive = 2;  // seconds
    Vector3 Direction;
    int BounceCounter = 0;
    bool BounceEnabled = false;
    bool RicochetEnabled = false;
    int RicochetCounter = 0;
    bool IsAvailableForRichochet = false;  // has hit something, so it may ricochet
    float RicochetRadius = 4;
    bool PiercingEnabled = false;
    int BulletDamage = 0;  // the owner's at first, less after each bounce or ricochet
    Ref<CharacterBehavior> Owner;
    std::vector<std::shared_ptr<Damage>> DamagesToDeal;
    std::vector<std::shared_ptr<BulletBehaviour>> BulletBehaviourSkills;

    void SetOwner(Ref<CharacterBehavior> owner);  // call right after creation
    void EnableRicochet() { RicochetEnabled = true; }
    void EnableBouncyWall() { BounceEnabled = true; }
    void EnablePiercingShot() { PiercingEnabled = true; }
    void ApplyDamages(SceneObject& target);
    // These only change the bullet's look, not what it hits.
    void ScaleModel(float factor);
    void ShiftModel(float toTheRight);

protected:
    void OnFirstFrame() override { InitializeBullet(); }
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override { DoOnTrigger(*other); }
    void OnContactBegin(const Contact& contact) override { DoOnCollision(contact); }
    void CheckContent(ContentReport& report) const override;

    virtual void InitializeBullet();
    virtual void InitializeDamageList();
    virtual void Move();
    virtual void PerformBounceIfNeeded();
    virtual void PerformRicochetIfNeeded();
    virtual void UpdateDamageOnBulletBounce();
    virtual void UpdateDamageOnRicochet();
    virtual void DoOnTrigger(Collider& other);
    virtual void DoOnCollision(const Contact& contact);

    static bool IsTarget(const Collider& other);
    template <class Kind>
    bool RemoveFirstDamage();

private:
    bool HitsEnemyAbove(float stoneDistance) const;
    void HitHero(Player& hero);
    void InitializeBulletBehaviours();
    void ShowSkills();
    void PlayEnvironmentHitEffect();
    void FaceDirection();

    Ref<SceneObject> _lastHitEnemy;
    float _ricochetDamageReduction = 0.4f;  // the fraction that is kept
    float _bouncyWallDamageReduction = 0.5f;
    const float _bulletModelRadius = 0.41f;
};

class DefaultPlayerBullet : public NewBullet {};

template <class Kind>
bool NewBullet::RemoveFirstDamage() {
    auto first = std::find_if(DamagesToDeal.begin(), DamagesToDeal.end(),
                              [](auto& damage) { return typeid(*damage) == typeid(Kind); });
    if (first == DamagesToDeal.end()) return false;
    DamagesToDeal.erase(first);
    return true;
}
