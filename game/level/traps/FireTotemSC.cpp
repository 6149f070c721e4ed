#include "game/level/traps/FireTotemSC.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/ParticleEffect.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/core/DangerSign.h"
#include "game/level/traps/TrapSounds.h"
#include "game/services/ParticleManager.h"
#include "game/skills/Skill.h"
#include "game/stage/StagePause.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(FlameStruct, void, ColiderObject, FlameParticle)
DESCRIBE(FireTotemSC, Component, BodyToRotate, AttackState, Front, Back, Right, Left, LittleFront,
         LittleBack, LittleRight, LittleLeft, FrontFire, BackFire, RightFire, LeftFire,
         TimeForFireIntervalAttack, TimeWithoutFireIntervalAttack, TimeForFireOnDistanceAttack,
         TimeWithuotFireOnDistanceAttack, TimeForLittleFire, RotationSpeed, Rotate, AllTimeFire,
         StartAllParticles)
DESCRIBE(FireTotemCollisionDetection, Component)
DESCRIBE(FireTotemRangeDetetction, Component)

// The effect itself and those of its direct children.
static std::vector<ParticleEffect*> EffectsOf(const FlameStruct& flame) {
    if (!flame.FlameParticle) return {};
    std::vector<ParticleEffect*> effects{flame.FlameParticle.Get()};
    for (SceneObject* child : flame.FlameParticle->object->Children())
        if (auto* effect = child->Get<ParticleEffect>()) effects.push_back(effect);
    return effects;
}

static void StartParticle(const FlameStruct& flame) {
    if (flame.ColiderObject) flame.ColiderObject->SetActive(true);
    for (ParticleEffect* effect : EffectsOf(flame)) {
        effect->SetLooping(true);
        effect->Play();
    }
}

static void StopParticle(const FlameStruct& flame) {
    if (flame.ColiderObject) flame.ColiderObject->SetActive(false);
    for (ParticleEffect* effect : EffectsOf(flame)) effect->Stop();
}

std::array<FireTotemSC::Side, 4> FireTotemSC::Sides() {
    return {{{FrontFire, Front, LittleFront},
             {BackFire, Back, LittleBack},
             {RightFire, Right, LittleRight},
             {LeftFire, Left, LittleLeft}}};
}

void FireTotemSC::SetFire() {
    for (const Side& side : Sides())
        if (side.burns) StartParticle(side.big);
}

void FireTotemSC::SetSmallFire() {
    for (const Side& side : Sides()) {
        if (!side.burns) continue;
        StartParticle(side.little);
        if (side.little.ColiderObject)
            DangerSign::Show(*side.little.ColiderObject, TimeForLittleFire);
    }
}

void FireTotemSC::StopBigFire() {
    for (const Side& side : Sides()) StopParticle(side.big);
}

void FireTotemSC::StopSmallFire() {
    for (const Side& side : Sides()) StopParticle(side.little);
}

void FireTotemSC::StartAllParticles() {
    for (const Side& side : Sides()) {
        StartParticle(side.big);
        StartParticle(side.little);
    }
}

void FireTotemSC::OnFirstFrame() {
    bool isOnDistance = AttackState == FireTotemAttackState::OnDistance;
    fireTime = isOnDistance ? TimeForFireOnDistanceAttack : TimeForFireIntervalAttack;
    restTime = isOnDistance ? TimeWithuotFireOnDistanceAttack : TimeWithoutFireIntervalAttack;
    Rest();
}

void FireTotemSC::Rest() {
    StopSmallFire();
    StopBigFire();
    _firing = _startBigFire = false;
    _timeForFire = fireTime;
    _timeWithoutFire = restTime;
    littleFireLeft = TimeForLittleFire;
}

void FireTotemSC::OnFrame() {
    if (IsStagePaused()) return;
    if (InRange || AttackState == FireTotemAttackState::TimeInterval)
        CheckIfFiring();
    else
        Rest();
    if (Rotate && BodyToRotate)
        BodyToRotate->SetLocalRotation(BodyToRotate->LocalRotation() *
                                       Quaternion::Euler(0, RotationSpeed * FrameTime(), 0));
}

void FireTotemSC::CheckIfFiring() {
    FireSoundController* sounds = FireSoundController::Instance.Get();
    if (AllTimeFire) {
        SetFire();
        if (sounds) sounds->PlayFireAllTimeSound(this);
    } else if (!_firing) {
        if ((_timeWithoutFire -= FrameTime()) > 0) return;
        if (sounds) sounds->PlayFireOnOff(TimeForLittleFire);
        SetSmallFire();
        _firing = true;
    } else if (!_startBigFire) {
        if ((littleFireLeft -= FrameTime()) > 0) return;
        StopSmallFire();
        SetFire();
        _startBigFire = true;
    } else if ((_timeForFire -= FrameTime()) <= 0) {
        Rest();
    }
}

// As strong as the hero's own burning bullets.
static std::shared_ptr<BlazeDamage> NewBlaze() {
    constexpr float strength = 150;
    auto row = GamesparksData::SkillDataGS.find(SkillsID::FlameBulletsID);
    if (!IsSignedIn() || row == GamesparksData::SkillDataGS.end())
        return std::make_shared<BlazeDamage>(22, 0.25f, 2.0f);
    const GamesparksData::SkillData& skill = row->second.SkillData;
    return std::make_shared<BlazeDamage>(
        TruncateToInt(skill.DamageToDealPercentage / 100 * strength), skill.TickInterval,
        skill.Duration);
}

static void Burn(CharacterBehavior& victim) {
    auto blaze = NewBlaze();
    ParticleManager::ShowOn("PlayerBlazeDamageEffect", *victim.object, blaze->Duration);
    victim.OnTakeDamage(blaze, nullptr, true);
    // OnTakeDamage ignores a hero who has just been hit, so the damage is also added directly. If
    // both get through, they merge.
    if (IsExactly<Player>(victim))
        victim.CharacterParameters->DamageControl->AddDamage(NewBlaze(), nullptr);
}

void FireTotemCollisionDetection::OnTriggerEnter(Collider* other) {
    TutorialRun* tutorial = TutorialRun::Present.Get();
    if (PlayerBehavior* player = OwningHuman(*other)) {
        if (player->Stats()->CurrentHP < 1) return;
        if (player->InvincibilityStarActivated && ParticleManager::Instance)
            return ParticleManager::Instance->InstantiateForceFieldHitEffect(player->object,
                                                                             object);
        Burn(*player);
    } else if (tutorial && tutorial->Partner && other->object == tutorial->Partner->object) {
        Burn(*tutorial->Partner);
    }
}

void FireTotemRangeDetetction::OnFirstFrame() {
    _fireTotemSC = object->GetInParents<FireTotemSC>();
}

void FireTotemRangeDetetction::OnTriggerEnter(Collider* other) {
    if (_fireTotemSC && OwningHuman(*other)) _fireTotemSC->InRange = true;
}

void FireTotemRangeDetetction::OnTriggerExit(Collider* other) {
    if (_fireTotemSC && OwningHuman(*other)) _fireTotemSC->InRange = false;
}
