#include "game/skills/InGamePowerupPrefab.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/InGamePowerupConverter.h"
#include "game/skills/InGamePowerupManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(InGamePowerupPrefab, Component, PowerupEnum)

void InGamePowerupPrefab::OnFrame() {
    constexpr float turnSpeed = 40, reach = 6, speed = 15;
    object->SetRotation(Quaternion::Euler(0, turnSpeed * FrameTime(), 0) * object->Rotation());
    if (!Player::Instance || IsStagePaused()) return;
    Vector3 hero = Player::Instance->object->Position();
    if (Distance(object->Position(), hero) <= reach)
        object->SetPosition(MoveTowards(object->Position(), hero, speed * FrameTime()));
}

void InGamePowerupPrefab::OnTriggerEnter(Collider* other) {
    auto* powerups = other->object->Get<InGamePowerupManager>();
    if (other->object->tag != "Player" || !powerups || !InGamePowerupConverter::Instance) return;
    powerups->AddPowerup(InGamePowerupConverter::Instance->ConvertEnumToPowerup(PowerupEnum));
    Sound::Play("Power_Pickup");
    object->Destroy();
}
