#include "game/combat/Projectile.h"

#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/services/ParticleManager.h"
#include "game/services/Utility.h"
#include "game/stage/ScrollingLand.h"
#include "game/stage/StagePause.h"

DESCRIBE(Projectile, Component, Damage, _projectileExplosionEffectName)

void Projectile::CheckContent(ContentReport& report) const {
    ParticleManager::CheckName(_projectileExplosionEffectName, report);
}

void Projectile::SetOwner(Ref<CharacterBehavior> owner) {
    Owner = owner;
    Damage = owner->CharacterParameters->CurrentDamage;
}

static void EnterPlaneLayer(SceneObject& object) {
    constexpr int planeLayer = 22;
    object.layer = planeLayer;
    for (SceneObject* child : object.Children()) child->layer = planeLayer;
}

void Projectile::OnFirstFrame() {
    if (ScrollingLand::Present) Utility::Delay([this] { EnterPlaneLayer(*object); }, 0.1f, this);
}

void Projectile::OnFrame() {
    const ScrollingLand* land = ScrollingLand::Present.Get();
    if (land && land->IsLeftBehind(object->Position())) object->Destroy();
}

void Projectile::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other)) {
        player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
        object->Destroy();
    }
    int layer = other->object->layer;
    bool isPlaneMode = bool(ScrollingLand::Present);
    bool isWall =
        layer == Parameters::StaticWallLayer || (layer == Parameters::WallLayer && !isPlaneMode);
    if (!isWall && other->object->tag != "Door") return;
    if (!isPlaneMode || other->object->tag == "Door") ExplosionEffectForBullet();
    object->Destroy();
}

void Projectile::ExplosionEffectForBullet() {
    if (_projectileExplosionEffectName.empty() || std::exchange(ExplosionHappend, true)) return;
    Vector3 position = object->Position();
    ParticleManager::ShowAt(_projectileExplosionEffectName, {position.x, 0.01f, position.z});
}

void Projectile::OnBlocked() {
    object->Destroy();
}
