#include "game/enemies/desert/TornadoBullet.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/physics/Collider.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/services/ParticleManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(TornadoBullet, PatientShot, TornadoChild, Offset, TimeToFinish, ScaleSpeed)

void TornadoBullet::CheckContent(ContentReport& report) const {
    report.Check(TimeToFinish > 0 && ScaleSpeed > 0, "TimeToFinish and ScaleSpeed must be above 0");
    PatientShot::CheckContent(report);
}

void TornadoBullet::OnFirstFrame() {
    object->SetParent(nullptr);
}

void TornadoBullet::OnFrame() {
    object->SetLocalScale(Vector3{1, 1, 1} * size);
    size = std::min(size + ScaleSpeed * FrameTime(), 1.0f);
    PatientShot::OnFrame();
}

void TornadoBullet::Fly() {
    PatientShot::Fly();
    float period = std::max(TimeToFinish, 0.1f);
    _updateTime = std::fmod(_updateTime + FrameTime(), period);
    TornadoChild->SetLocalPosition({Offset * std::sin(2 * Pi * _updateTime / period), 0, 0});
}

void TornadoBullet::OnTriggerEnter(Collider* other) {
    bool isWall = !OwningPlayer(*other) && IsWallOrDoor(*other) && other->object->tag != "Door";
    if (isWall && OneTimeSound::Instance) OneTimeSound::Instance->DisappearanceOfTornadoes();
    PatientShot::OnTriggerEnter(other);
}

void TornadoBullet::Hit(PlayerBehavior& player) {
    player.OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
}

void TornadoBullet::End() {
    ParticleManager::ShowAt("PuffTornado", TornadoChild->Position() + Vector3{0, 0.8f, 0});
    PatientShot::End();
}
