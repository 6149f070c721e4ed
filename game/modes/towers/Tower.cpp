#include "game/modes/towers/Tower.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ScaleManager.h"
#include "game/modes/towers/TowerBullets.h"
#include "game/modes/towers/TowerDefenceGameControl.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(Tower, Component, Bullet, TowerSpotPrefab, SpawnPos, BodyToRotate, RangeForEnemy,
         RateOfFire, SearchRateForEnemy, RotateSpeed, TimeLife, DamagaToDeal, sound, _towerFill,
         Anim_Shoot, FindClosestEnemy)
DESCRIBE(TowerWithParabolAttack, Tower, Barell, _barellRotationSpeed, _minDistance, _maxDistance,
         _minAngle, _maxAngle)
DESCRIBE(TowerWithRegularAttack, Tower)

void Tower::CheckContent(ContentReport& report) const {
    report.Check(RateOfFire > 0 && SearchRateForEnemy > 0 && TimeLife > 0,
                 "RateOfFire, SearchRateForEnemy and TimeLife must be above 0");
}

void Tower::OnFirstFrame() {
    Anim = object->Get<Animator>();
    _timeLife = TimeLife;
    TimeToShoot = RateOfFire;
    SetDamageToDeal();
    CallLater("FindClosestEnemy", 0, SearchRateForEnemy);
}

void Tower::SetDamageToDeal() {
    if (!Player::Instance) return;
    float hits = float(DamagaToDeal) / float(TowerDefenceGameControl::BaseDamage());
    DamagaToDeal = RoundToInt(hits * float(ScaleManager::DamagePerHit(*Player::Instance->Stats())));
}

void Tower::OnFrame() {
    Anim->SetEnabled(!IsStagePaused());
    if (IsStagePaused()) return;
    _timeLife -= FrameTime();
    _towerFill->fill = _timeLife / TimeLife;
    if (_timeLife <= 0.07f) return InstantiateTowerSpot();
    if (!Target) return;
    lastTargetPosition = Target->Position();
    RotateTowards();
    if (_targetVisible) Shoot();
}

void Tower::InstantiateTowerSpot() {
    Create(TowerSpotPrefab, object->Position());
    ParticleManager::ShowAt("JumpLandPuff", object->Position());
    Sound::Play("Tower_Gone");
    object->Destroy();
}

void Tower::RotateTowards() {
    Vector3 direction = (lastTargetPosition - BodyToRotate->Position()).Normalized().Flat();
    if (direction != Vector3{})
        BodyToRotate->SetRotation(Slerp(BodyToRotate->Rotation(), Quaternion::Look(direction),
                                        RotateSpeed * FrameTime()));
}

void Tower::Shoot() {
    TimeToShoot -= FrameTime();
    if (TimeToShoot > 0) return;
    Anim->SetTrigger("Fire");
    TimeToShoot = RateOfFire;
}

void Tower::Anim_Shoot() {
    if (SceneObject* flash = ParticleManager::ShowAt("MortarShoot", SpawnPos->Position()))
        flash->SetRotation(SpawnPos->Rotation());
    Sound::Play(sound);
    if (SceneObject* shot = Create(Bullet, SpawnPos->Position(), SpawnPos->Rotation())) Fire(*shot);
}

// Enemies that have been announced but haven't appeared yet are no targets.
std::vector<SceneObject*> Tower::Enemies() const {
    std::vector<SceneObject*> enemies;
    for (auto& [enemy, behavior] : GameControl::Instance->EnemyDictionary)
        if (enemy && enemy->IsActive()) enemies.push_back(enemy.Get());
    return enemies;
}

void Tower::Aim(const std::vector<SceneObject*>& enemies, bool isVisible) {
    auto distance = [this](SceneObject* enemy) {
        return Distance(enemy->Position(), object->Position());
    };
    auto nearest = std::ranges::min_element(enemies, {}, distance);
    bool isInReach = nearest != enemies.end() && distance(*nearest) <= RangeForEnemy;
    Target = isInReach ? *nearest : nullptr;
    _targetVisible = isInReach && isVisible;
    if (!isInReach) TimeToShoot = RateOfFire;
}

// ---- The mortar ----

void TowerWithParabolAttack::FindClosestEnemy() {
    Aim(Enemies(), true);
}

float TowerWithParabolAttack::CalculateAngleForBarell() const {
    float distance = Distance(object->Position(), lastTargetPosition);
    float fraction = Clamp01((distance - _minDistance) / (_maxDistance - _minDistance));
    return Lerp(_minAngle, _maxAngle, fraction);
}

void TowerWithParabolAttack::RotateTowards() {
    Tower::RotateTowards();
    Quaternion tilt = Quaternion::Euler(CalculateAngleForBarell(), 0, 0);
    Barell->SetLocalRotation(
        Slerp(Barell->LocalRotation(), tilt, _barellRotationSpeed * FrameTime()));
}

void TowerWithParabolAttack::Fire(SceneObject& shot) {
    shot.Get<TowerParabolBullet>()->SetDestinationAndDamage(lastTargetPosition, DamagaToDeal);
}

// ---- The gun ----

void TowerWithRegularAttack::FindClosestEnemy() {
    constexpr uint32_t mask = LayerMask(Parameters::EnemyLayer, Parameters::WallLayer,
                                        Parameters::BossLayer, Parameters::FlyEnemyLayer);
    Vector3 eye = object->Position() + Vector3{0, 0.5f, 0};
    std::vector<SceneObject*> visible, hidden;
    for (SceneObject* enemy : Enemies()) {
        auto hit = Physics::Raycast(eye, (enemy->Position() - eye).Flat(), FarAway, mask);
        if (hit) (hit->collider->object->tag == "Enemy" ? visible : hidden).push_back(enemy);
    }
    Aim(visible.empty() ? hidden : visible, !visible.empty());
}

void TowerWithRegularAttack::Fire(SceneObject& shot) {
    shot.Get<TowerRegularBullet>()->SetDamage(DamagaToDeal);
}
