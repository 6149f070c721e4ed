#include "game/enemies/desert/StormEnemySc.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WarnBot.h"
#include "game/enemies/desert/LightingSpawners.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/services/PrefabManager.h"
#include "game/services/ResourcesManager.h"

DESCRIBE(StormEnemySc, MatrixMovingEnemies, Spot, NumberOfLightings, RotatingBody, Chant,
         SyncInstantiationOfBombDrops, SyncTerraPriestPedestalIndikatorSound, SyncRotationgBody)

void StormEnemySc::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Claim(*object, object->Position());
    _allPlayersCount = ResourcesManager::Instance->AllPlayers.size();
}

void StormEnemySc::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    if (_rotating && _target && !IsDead && !IsHeld())
        TurnTowards(*RotatingBody, FlatDirection(object->Position(), _target->Position()),
                    _rotationSpeed * FrameTime());
    WatchPlayers();
    if (CounterOfBombsDestroyed >= NumberOfLightings) EndRow();
}

// ---- Looking after somebody ----

void StormEnemySc::Follow(SceneObject& target, float degreesASecond) {
    _target = &target;
    _rotationSpeed = degreesASecond;
    StartRotateTowardsTarget();
}

void StormEnemySc::StartRotateTowardsTarget() {
    if (!_rotating) Share("SyncRotationgBody", {true});
}

void StormEnemySc::StopRotatingTowardsTarget() {
    if (_rotating) Share("SyncRotationgBody", {false});
}

void StormEnemySc::SyncRotationgBody(bool isRotating) {
    if (!IsOwner()) _target = FindClosestPlayer();
    _rotating = isRotating;
}

// ---- A row of strikes ----

static Vector3 MiddleOfTile(Vector3 place) {
    return {std::ceil(place.x) - 0.5f, 0, std::ceil(place.z) - 0.5f};
}

void StormEnemySc::Attack() {
    StopAttack();
    FinishShooting = false;
    animator->SetBool("Bomb", true);
    if (Player::Instance) newPos = MiddleOfTile(Player::Instance->object->Position());
    _restrictedPositions = {object->Position()};
    Strike(newPos);
}

void StormEnemySc::Chant() {
    Sound::PlayOn("Vuzavuvivi_Attack", object);
}

void StormEnemySc::InstantiateNextLightSpawner() {
    if (!IsOwner() || IsDead || CounterOfLightings >= NumberOfLightings) return;
    Share("SyncTerraPriestPedestalIndikatorSound");
    newPos = NextPlace();
    Strike(newPos);
}

void StormEnemySc::SyncTerraPriestPedestalIndikatorSound() {
    Sound::Play("Pedestal_Indicator");
}

Vector3 StormEnemySc::NextPlace() const {
    const auto& partners = ResourcesManager::Instance->FakePlayers;
    size_t next = size_t(CounterOfLightings - 1);
    if (next < partners.size() && partners[next])
        return MiddleOfTile(partners[next]->object->Position());
    std::optional<Vector3> free =
        ::Spot(Arena(1)).AwayFrom(_restrictedPositions, 0.5f).OnFreeTile().Find();
    return free ? *free : newPos;
}

void StormEnemySc::Strike(Vector3 place) {
    ++CounterOfLightings;
    _restrictedPositions.push_back(place);
    Share("SyncInstantiationOfBombDrops", {place});
}

void StormEnemySc::SyncInstantiationOfBombDrops(Vector3 place) {
    auto* strike =
        static_cast<LightingSpawners*>(PrefabManager::InstantiateProjectile(Spot, place, {}, this));
    if (!strike) return;
    strike->SetStormEnemySC(this);
    strikes.push_back(strike);
    WarnBot(*strike->object, "Priest", nullptr, place);
}

void StormEnemySc::WatchPlayers() {
    size_t count = ResourcesManager::Instance->AllPlayers.size();
    bool isHeroDead = Player::Instance && Player::Instance->PlayerDied;
    bool isSame = std::exchange(_allPlayersCount, count) == count;
    if (std::exchange(wasHeroDead, isHeroDead) == isHeroDead && isSame) return;
    RemoveStrikes();
    EndRow();
}

void StormEnemySc::EndRow() {
    CounterOfLightings = CounterOfBombsDestroyed = 0;
    FinishShooting = true;
    animator->SetBool("Bomb", false);
}

void StormEnemySc::RemoveStrikes() {
    for (auto& strike : std::exchange(strikes, {}))
        if (strike) strike->object->Destroy();
}

void StormEnemySc::DieAnimation() {
    for (auto& strike : strikes)
        if (strike) ParticleManager::ShowAt("MineSmoke", strike->object->Position());
    MatrixMovingEnemies::DieAnimation();
}

void StormEnemySc::OnDestroy() {
    RemoveStrikes();
    MatrixMovingEnemies::OnDestroy();
}
