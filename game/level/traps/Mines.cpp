#include "game/level/traps/Mines.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(Mine, Component, Damage)
DESCRIBE(FusedMine, Trap, TimeToExplode, BlinkSphere, sign, MinScale, MaxScale, BlinkingFactor,
         SpeedUpBlinkingFactor, MaxBlinkingFactor, Arm)
DESCRIBE(MineBlastSC, FusedMine)
DESCRIBE(MineShrapnelSC, FusedMine, Shrapnel, SpawnPos)
DESCRIBE(ShrapnelSC, PatientShot)

static void ShowExplosion(const SceneObject& mine) {
    ParticleManager::ShowAt("MortarImpact", mine.Position() + Vector3{0, 0.1f, 0});
    Sound::Play("Zudir_explosion");
}

// The local copy of the partner also sets it off, but the partner takes damage only in their own
// game.
void Mine::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningHuman(*other);
    if (!player) return;
    if (IsHero(*other))
        player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, nullptr), nullptr, false);
    ShowExplosion(*object);
    object->Destroy();
}

void FusedMine::CheckContent(ContentReport& report) const {
    report.Check(BlinkSphere && MinScale < MaxScale,
                 "needs a BlinkSphere, and a MinScale below MaxScale");
}

void FusedMine::OnFirstFrame() {
    Trap::OnFirstFrame();
    _scaleSize = MinScale;
    if (GameControl::Instance)
        GameControl::Instance->MinesSwept.Add(this, &FusedMine::RemoveIfWithin);
}

void FusedMine::RemoveIfWithin(Vector3 position, float radius) {
    if (Distance(object->Position(), position) <= radius) object->Destroy();
}

void FusedMine::OnTriggerEnter(Collider* other) {
    if (OwningPlayer(*other)) Arm();
}

void FusedMine::Arm() {
    Sound::Play("Mine_Activation");
    BlinkSphere->SetActive(true);
    if (!std::exchange(isArmed, true) && sign) DangerSign::Show(*sign, TimeToExplode);
}

void FusedMine::OnFrame() {
    if (IsStagePaused() || !isArmed) return;
    Blink();
    if ((TimeToExplode -= FrameTime()) > 0) return;
    ShowExplosion(*object);
    GoOff();
    object->Destroy();
}

void FusedMine::Blink() {
    if (_scaleSize <= MinScale || _scaleSize >= MaxScale) {
        isGrowing = _scaleSize <= MinScale;
        BlinkingFactor += SpeedUpBlinkingFactor;
    }
    BlinkingFactor = std::min(BlinkingFactor, MaxBlinkingFactor);
    _scaleSize += isGrowing ? BlinkingFactor : -BlinkingFactor;
    BlinkSphere->SetLocalScale(Vector3::One() * _scaleSize);
}

void MineBlastSC::OnFirstFrame() {
    FusedMine::OnFirstFrame();
    if (const GamesparksData::TrapParameters* row = Row()) {
        TimeToExplode = float(row->TimeToExplode);
        _distance = float(row->DamageRadius);
    }
    if (sign) sign->SetLocalScale(Vector3::One() * _distance);
}

int MineBlastSC::DamageAt(Vector3 position) const {
    float distance = Distance(position, object->Position());
    return distance < _distance * 0.5f ? Damage : distance < _distance ? Damage / 2 : 0;
}

void MineBlastSC::GoOff() {
    if (ResourcesManager::Instance) {
        for (const Ref<PlayerObservable>& link : ResourcesManager::Instance->AllPlayers) {
            auto* player = link ? link->object->Get<PlayerBehavior>() : nullptr;
            int damage = player ? DamageAt(player->object->Position()) : 0;
            if (damage > 0 && player != BotPartner::Instance.Get())
                player->OnTakeDamage(std::make_shared<CollisionDamage>(damage), nullptr, true);
        }
    }
    BotPartner* bot = BotPartner::Instance.Get();
    int damage = bot ? DamageAt(bot->object->Position()) : 0;
    if (damage > 0)
        bot->Stats()->DamageControl->AddDamage(std::make_shared<RangedDamage>(damage, nullptr),
                                               nullptr);
}

void MineShrapnelSC::GoOff() {
    for (Projectile* piece : ShootFrom(SpawnPos, Shrapnel, nullptr)) {
        WarnBot(*piece->object, "ShrapnelMine_Bullet");
        piece->SetDamage(Damage);
    }
}

void ShrapnelSC::Hit(PlayerBehavior& player) {
    player.OnTakeDamage(std::make_shared<CollisionDamage>(Damage), nullptr, true);
}
