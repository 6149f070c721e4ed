#include "game/modes/cart/CartDefenceObstacle.h"

#include "engine/Describe.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyParameters.h"
#include "game/modes/cart/Cart.h"
#include "game/modes/cart/WaveControlCartDefence.h"
#include "game/services/ParticleManager.h"

DESCRIBE(CartDefenceObstacle, NonMatrixMovingEnemies, _deathEffectOffset, Land)

// It has a health bar, but no name above it.
void CartDefenceObstacle::OnCreate() {
    NonMatrixMovingEnemies::OnCreate();
    Stats()->EnemyName = "";
}

void CartDefenceObstacle::Land() {
    Sound::Play("Barricade_Lands");
    ParticleManager::ShowAt("JumpLandPuff", object->Position());
    if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake();
}

void CartDefenceObstacle::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    constexpr float reachOfDrill = 1.8f;
    Cart* cart = Cart::Instance.Get();
    if (!IsAlive() || !cart ||
        Distance(cart->object->Position(), object->Position()) > reachOfDrill)
        return;
    cart->StopMove();
    cart->AttackObstacle(*this);
    if (animator) animator->SetBool("Drilled", true);
}

void CartDefenceObstacle::DoOnDeath() {
    NonMatrixMovingEnemies::DoOnDeath();
    if (WaveControlCartDefence::Instance)
        WaveControlCartDefence::Instance->WaveSpawnEnabled = false;
    ParticleManager::ShowAt("GateDeath", object->Position() + _deathEffectOffset);
    if (Cart::Instance) Cart::Instance->Race();
}

void CartDefenceObstacle::OnDestroy() {
    NonMatrixMovingEnemies::OnDestroy();
    if (Cart::Instance) Cart::Instance->StartMove();
}
