#include "game/enemies/city/Chapter_04EnemyFive.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04EnemyFive, NonMatrixMovingEnemies, NumOfBullets, DistBetweenBullets, SpawnPos,
         Body, Lid, Ch_04EnemyFiveBullet, BulletsToSpawn_AnimEvent)
MASTER_CALLS(Chapter_04EnemyFive, InstantiateBullet, StartTrashSearching)
DESCRIBE(Ch_04EnemyFiveBullet, LobbedShot, Bullets)

void Chapter_04EnemyFive::CheckContent(ContentReport& report) const {
    report.Check(NumOfBullets >= 1, "NumOfBullets must be at least 1");
}

void Chapter_04EnemyFive::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    Claim(*object, object->Position());
}

void Chapter_04EnemyFive::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (IsDead || IsHeld()) return;
    constexpr float open = -62, shut = -24;  // even when shut, its eyes peek out
    float thrownFraction = float(_numOfBullets) / float(NumOfBullets);
    LeanTowards(*Lid, std::lerp(open, shut, thrownFraction), 240 * FrameTime());
    TurnTowards(*Body, bodyDirection, 900 * FrameTime());
}

void Chapter_04EnemyFive::SetTarget(SceneObject* target) {
    _targetPos = target->Position();
}

void Chapter_04EnemyFive::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    _restrictedPositions = {object->Position()};
    Share("StartTrashSearching");
}

void Chapter_04EnemyFive::StartTrashSearching() {
    _numOfBullets = 0;
}

void Chapter_04EnemyFive::BulletsToSpawn_AnimEvent() {
    if (!StartAttacking) return;
    Vector3 position = _targetPos;
    if (_numOfBullets > 0)
        position = Spot(Arena(1, 1, 2, 3))
                       .AwayFrom(_restrictedPositions, DistBetweenBullets)
                       .OnFreeGround()
                       .Choose();
    _restrictedPositions.push_back(position);
    Share("InstantiateBullet", {SpawnPos->Position(), position, _numOfBullets + 1});
    if (_numOfBullets >= NumOfBullets) StopAttack();
}

void Chapter_04EnemyFive::InstantiateBullet(Vector3 position, Vector3 destination, int number) {
    constexpr float angle = 70;
    _numOfBullets = number;
    bodyDirection = FlatDirection(object->Position(), destination);
    Lob(*this, Ch_04EnemyFiveBullet, position, destination, angle,
        {.sound = "CH_04Raccoon_Attack", .threat = "HoarderBullet", .impact = destination});
}

void Ch_04EnemyFiveBullet::CheckContent(ContentReport& report) const {
    report.Check(!Bullets.empty(), "Bullets needs at least one entry");
    LobbedShot::CheckContent(report);
}

void Ch_04EnemyFiveBullet::OnFirstFrame() {
    LobbedShot::OnFirstFrame();
    Chance().Pick(Bullets)->SetActive(true);
}
