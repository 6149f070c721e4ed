#include "game/skills/ReturnFire.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/Line.h"
#include "engine/sound/Sound.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerBehavior.h"
#include "game/services/ParticleManager.h"

DESCRIBE(ReturnFire, ActivatedOnHit)
DESCRIBE(ReturnFireEffect, Component, _Line, _Line2, _Anim, _Point)

SKILL(ReturnFire, Skills::ReturnFire, SkillsID::ReturnFireID, YES, "Return fire",
      "Deal damage to enemy that damaged you")

ReturnFire::ReturnFire(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill)
    : ActivatedOnHit(id, skillEnum, oneTimeSkill),
      _damageToDealPercentage(Number(&GamesparksData::SkillData::DamageToDealPercentage, 75) /
                              100) {}

void ReturnFire::Activate(Ref<CharacterBehavior> damageDealer) {
    if (!damageDealer) return;
    SceneObject& dealer = *damageDealer->object;
    ParticleManager::ShowOnCharacter("EnemyHit", dealer);
    CharacterParameters* stats = damageDealer->CharacterParameters.Get();
    if (!stats || !stats->DamageControl) return;
    if (SceneObject* beam = ParticleManager::GetParticle("ReturnFireEffect").gameObj.Get())
        beam->Get<ReturnFireEffect>()->Activate(*Owner->object, dealer);
    float fraction = _damageToDealPercentage * (1 + ImproveDamagePercentage);
    int damage = RoundToInt(fraction * float(stats->CurrentDamage));
    stats->DamageControl->AddDamage(std::make_shared<CollisionDamage>(damage), nullptr);
    Sound::Play("ReturnFire");
}

void ReturnFireEffect::Activate(SceneObject& start, SceneObject& end) {
    startPoint = &start;
    endPoint = &end;
    object->SetPosition({});
    OnFrame();
    _Anim->SetTrigger("Shoot");
    object->DestroyAfter(0.5f);
}

void ReturnFireEffect::OnFrame() {
    if (!startPoint || !endPoint) return;
    constexpr Vector3 aboveGround{0, 0.1f, 0};
    Vector3 start = startPoint->Position().Flat() + aboveGround;
    Vector3 end = endPoint->Position().Flat() + aboveGround;
    for (Line* line : {_Line.Get(), _Line2.Get()}) line->points = {start, end};
    _Point->SetPosition(end);
}
