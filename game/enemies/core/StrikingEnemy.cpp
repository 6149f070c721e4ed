#include "game/enemies/core/StrikingEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/combat/Arena.h"
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/LightingSpawners.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(StrikingEnemy, NonMatrixMovingEnemies, Spot, NumberOfLightings, DistanceFromSpots,
         RotatingBody)

void StrikingEnemy::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    Claim(*object, object->Position());
    _allPlayersCount = ResourcesManager::Instance->AllPlayers.size();
}

void StrikingEnemy::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    if (_rotating && _target && !IsDead && !IsHeld())
        TurnTowards(*RotatingBody, FlatDirection(object->Position(), _target->Position()),
                    _rotationSpeed * FrameTime());
    WatchPlayers();
    if (CounterOfBombsDestroyed >= NumberOfLightings) EndStrikes();
}

void StrikingEnemy::KeepFacing(SceneObject& target, float degreesPerSecond) {
    _target = &target;
    _rotationSpeed = degreesPerSecond;
    StartRotateTowardsTarget();
}

// ---- A series of strikes ----

static Vector3 TileCenter(Vector3 position) {
    return {std::ceil(position.x) - 0.5f, 0, std::ceil(position.z) - 0.5f};
}

void StrikingEnemy::BeginStrikes() {
    FinishShooting = false;
    animator->SetBool("Bomb", true);
    if (Player::Instance) newPos = TileCenter(Player::Instance->object->Position());
    _restrictedPositions.clear();
    RequestStrike(newPos);
}

void StrikingEnemy::InstantiateNextLightSpawner() {
    if (!IsOwner() || IsDead || CounterOfLightings >= NumberOfLightings) return;
    newPos = NextPosition();
    RequestStrike(newPos);
}

Vector3 StrikingEnemy::NextPosition() const {
    const auto& partners = ResourcesManager::Instance->FakePlayers;
    size_t next = size_t(CounterOfLightings - 1);
    if (next < partners.size() && partners[next]) {
        Vector3 position = TileCenter(partners[next]->object->Position());
        if (std::ranges::count(_restrictedPositions, position) == 0) return position;
    }
    std::optional<Vector3> free = ::Spot(Arena(1))
                                      .AwayFrom(object->Position(), DistanceFromSpots)
                                      .AwayFrom(_restrictedPositions, 0.5f)
                                      .OnFreeTile()
                                      .Find();
    return free ? *free : newPos;
}

void StrikingEnemy::RequestStrike(Vector3 position) {
    ++CounterOfLightings;
    _restrictedPositions.push_back(position);
    Strike(position);
}

void StrikingEnemy::PlaceStrike(Vector3 position) {
    LightingSpawners* strike = Create(Spot, position);
    if (!strike) return;
    strike->SetOwner(this);
    strike->SetStormEnemySC(this);
    strikes.push_back(strike);
}

void StrikingEnemy::WatchPlayers() {
    size_t count = ResourcesManager::Instance->AllPlayers.size();
    bool isHeroDead = Player::IsDown();
    bool isSame = std::exchange(_allPlayersCount, count) == count;
    if (std::exchange(wasHeroDead, isHeroDead) == isHeroDead && isSame) return;
    RemoveStrikes();
    EndStrikes();
}

void StrikingEnemy::EndStrikes() {
    CounterOfLightings = CounterOfBombsDestroyed = 0;
    FinishShooting = true;
    animator->SetBool("Bomb", false);
}

void StrikingEnemy::RemoveStrikes() {
    for (auto& strike : std::exchange(strikes, {}))
        if (strike) strike->object->Destroy();
}

void StrikingEnemy::DieAnimation() {
    for (auto& strike : strikes)
        if (strike) ParticleManager::ShowAt("MineSmoke", strike->object->Position());
    NonMatrixMovingEnemies::DieAnimation();
}

void StrikingEnemy::OnDestroy() {
    RemoveStrikes();
    NonMatrixMovingEnemies::OnDestroy();
}
