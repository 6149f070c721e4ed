#include "game/enemies/city/Chapter_04EnemyTwo.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04EnemyTwo, MatrixMovingEnemies, SpawnPos, Boomerang, Ch_04EnemyTwoBullet,
         MaxBulletNum, ShootAnim)
MASTER_CALLS(Chapter_04EnemyTwo, InstantiateBullet)

void Chapter_04EnemyTwo::CheckContent(ContentReport& report) const {
    report.Check(MaxBulletNum >= 1, "MaxBulletNum must be at least 1");
}

// Ignores signs that were destroyed by a pause or a shield, or it would never throw again.
int Chapter_04EnemyTwo::BulletNumber() const {
    return int(std::ranges::count_if(thrownSigns, [](auto& sign) { return bool(sign); }));
}

void Chapter_04EnemyTwo::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (IsAlive()) Boomerang->SetActive(BulletNumber() < MaxBulletNum);
}

void Chapter_04EnemyTwo::StartAttack() {
    if (BulletNumber() < MaxBulletNum) MatrixMovingEnemies::StartAttack();
}

void Chapter_04EnemyTwo::ShootAnim() {
    if (!IsOwner()) return;
    StopAttack();
    Share("InstantiateBullet", {SpawnPos->Position(), SpawnPos->Rotation().EulerAngles()});
}

void Chapter_04EnemyTwo::InstantiateBullet(Vector3 position, Vector3 angles) {
    std::erase_if(thrownSigns, [](auto& sign) { return !sign; });
    thrownSigns.push_back(Shoot(*this, Ch_04EnemyTwoBullet, position, Quaternion::Euler(angles),
                                {.sound = "CH_04Mouse_Attack", .threat = "RangoBullet"}));
}
