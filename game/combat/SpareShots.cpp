// No scene of the game uses these: alternative shots for the hero, and another gauge for them.
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/SecondaryGauge.h"
#include "game/combat/SpecialAttacks.h"
#include "game/stage/StagePause.h"

// Turns a projectile in the direction it flies.
class ProjectileRotation : public Component {
protected:
    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    Vector3 _previousFramePosition;
};

class SpecialAttackSmallBullet : public SpecialAttackPlayerBullet {  // keeps its height
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float _yPos = 0;
};

class TestForSecundaryAttack : public SecondaryGauge {  // only for players with the talent
protected:
    bool IsOn() const override;
    void OnCharged() override;
};

DESCRIBE(ProjectileRotation, Component)
DESCRIBE(SpecialAttackSmallBullet, SpecialAttackPlayerBullet)
DESCRIBE(TestForSecundaryAttack, SecondaryGauge)

void ProjectileRotation::OnFirstFrame() {
    _previousFramePosition = object->Position();
}

void ProjectileRotation::OnPhysicsStep() {
    if (IsStagePaused()) return;
    Vector3 movement = object->Position() - _previousFramePosition;
    if (movement.SquaredLength() > 1e-10f) object->SetRotation(Quaternion::Look(movement));
    object->SetRotation(object->Rotation() * Quaternion::Euler(90, 0, 0));
    _previousFramePosition = object->Position();
}

void SpecialAttackSmallBullet::OnFirstFrame() {
    _yPos = object->Position().y;
}

void SpecialAttackSmallBullet::OnFrame() {
    SpecialAttackPlayerBullet::OnFrame();
    Vector3 position = object->Position();
    object->SetPosition({position.x, _yPos, position.z});
}

bool TestForSecundaryAttack::IsOn() const {
    return SecondaryGauge::IsOn() && IsSignedIn() &&
           GamesparksData::PlayerData.HasTalent(Talents::SecondaryAttackPower);
}

void TestForSecundaryAttack::OnCharged() {
    Sound::Play("SecundaryAttackReady");
}
