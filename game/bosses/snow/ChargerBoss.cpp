#include "game/bosses/snow/ChargerBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/rendering/Trail.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(ChargerBoss, NonMatrixMovingEnemies, DestroyedVersion, ChildTransform, MetalOne, MetalTwo,
         Haste, Sparks, Trail, Way, Dash, Indicator, RotationSpeed, ChildRotateSpeed,
         RotateMetalSpeedLineAttack, RotateMetalSpeedBouncyAttack)
DESCRIBE_MORE(ChargerBoss, ChargeDelay, TimeForChargeAttack, BouncyCount, MaxNumberOfJumps,
              DelayFirstJumpTime, JumpTimer, Gravity, Height)
MASTER_CALLS(ChargerBoss, SyncChargerBossEffects, SyncChargerBossIndicatorMove)

static constexpr float Radius = 1.2f;  // of the ball, which stays inside the walls

void ChargerBoss::CheckContent(ContentReport& report) const {
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
    report.Check(RotationSpeed > 0, "RotationSpeed must be above 0");
}

void ChargerBoss::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    UpdateLeap();
    if (Way->object->IsActive() && !corners.empty()) {
        Vector3 end = corners.front();
        Way->StretchTo(end + FlatDirection(object->Position(), end) * Radius);
    }
    if (IsHeld()) return;
    if (IsRushing()) Rush();
    TurnParts();
}

void ChargerBoss::TurnParts() {
    auto turn = [](SceneObject& part, Vector3 axes, float speed) {
        part.SetLocalRotation(part.LocalRotation() *
                              Quaternion::Euler(axes * (speed * FrameTime())));
    };
    bool isRolling = look == Look::Strolls || IsRushing() || leap.IsInAir();
    if (isRolling) turn(*ChildTransform, Vector3::One(), ChildRotateSpeed);
    if (look == Look::WarnsOfCharges) {
        turn(*MetalOne, {1, 0, 0}, RotateMetalSpeedLineAttack);
        turn(*MetalTwo, {0, 1, 0}, RotateMetalSpeedLineAttack);
    } else if (look == Look::WarnsOfBounces) {
        turn(*MetalOne, {0, 0, 1}, RotateMetalSpeedBouncyAttack);
        turn(*MetalTwo, {0, 0, -1}, RotateMetalSpeedBouncyAttack);
    }
}

void ChargerBoss::Show(Look newLook, float seconds, Vector3 goal) {
    Share("SyncChargerBossEffects", {int(newLook), seconds, goal, object->Position()});
}

void ChargerBoss::SyncChargerBossEffects(int newLook, float seconds, Vector3 goal, Vector3 from) {
    look = Look(newLook);
    bool isRushing = IsRushing(), isWindingUp = look == Look::WindsUp;
    if (!leap.IsOn()) object->Get<PoseMirror>()->SetEnabled(true);
    Haste->SetActive(isRushing);
    Trail->isEmitting = isRushing;
    isRushing || isWindingUp ? Sparks->Play() : Sparks->Stop();
    MetalOne->SetLocalRotation({});
    MetalTwo->SetLocalRotation({});
    animator->SetBool("SpikesIn", look == Look::Leaps);
    if (!isRushing) animator->SetBool("SpikesHalf", look == Look::WarnsOfBounces);
    rollingSound = look == Look::Strolls ? OneTimeSound::PlaySingleSound_Looped("ChargerBoss_Move")
                                         : SoundLoop();
    if (isRushing) Sound::Play("ChargerBoss_Move_Attack");
    if (isWindingUp) {
        corners = {goal};
        DangerSign::Show(*Way->object, seconds);
    } else if (!isRushing) {
        Way->End();
    }
    if (look == Look::WarnsOfBounces) {
        ChooseBounces(from, goal);
        MarkBounces(seconds);
    }
}

void ChargerBoss::TakeOver() {
    NonMatrixMovingEnemies::TakeOver();
    Show(Look::Waits);
}

void ChargerBoss::SetTarget(SceneObject* target) {
    _target = target;
    WarnBot(*object, "ChargerBoss", target);
}

void ChargerBoss::Aim(float maxDegrees) {
    if (!_target) _target = FindClosestPlayer();
    if (_target)
        TurnTowards(*object, FlatDirection(object->Position(), _target->Position()), maxDegrees);
}

// ---- Strolling ----

void ChargerBoss::StartStroll(Vector3 place) {
    AtDestination = false;
    _newPosition = place;
    Show(Look::Strolls);
    StartMove();
}

void ChargerBoss::Move() {
    if (leap.IsOn()) return;  // started by a client that has since left
    TurnTowards(*object, FlatDirection(object->Position(), _newPosition),
                RotationSpeed * FrameTime());
    StepTowards(*object, _newPosition, StepLength());
    AtDestination = IsAt(*object, _newPosition);
}

// ---- Attacks ----

void ChargerBoss::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    timeToGo = 0;
    if (AttackType == ChargerBossAttackTypes::BouncyChargeAttack) Show(Look::Bounces);
    if (AttackType != ChargerBossAttackTypes::JumpAttack) return;
    _numberOfJumps = MaxNumberOfJumps;
    timeToGo = DelayFirstJumpTime - JumpTimer;
    Show(Look::Leaps);
}

void ChargerBoss::Attack() {
    timeToGo -= FrameTime();
    if (IsRushing() && !corners.empty()) return;
    if (AttackType == ChargerBossAttackTypes::ChargeAttack) return Charge();
    if (AttackType == ChargerBossAttackTypes::BouncyChargeAttack) return EndAttack();
    Jump();
}

void ChargerBoss::Rush() {
    if (corners.empty() || leap.IsOn()) return;  // on a slow connection, a leap may end late
    object->Get<PoseMirror>()->SetEnabled(false);
    Vector3 corner = corners.front();
    TurnTowards(*object, FlatDirection(object->Position(), corner), 180);
    StepTowards(*object, corner, Stats()->AttackSpeed * FrameTime());
    if (!IsAt(*object, corner)) return;
    corners.pop_front();
    if (look == Look::Bounces) Sound::Play("ChargerBoss_Ricochet_Attack");
}

void ChargerBoss::EndAttack() {
    Show(Look::Waits);
    AttackFinished = true;
    StopAttack();
}

void ChargerBoss::WarnOfCharges() {
    Show(Look::WarnsOfCharges);
}

void ChargerBoss::Charge() {
    if (look == Look::Charges) {
        --NumberOfChargesReset;
        timeToGo = ChargeDelay;
        return Show(Look::Waits);
    }
    if (look == Look::WindsUp)
        TurnTowards(*object, FlatDirection(object->Position(), corners.front()),
                    RotationSpeed * FrameTime());
    if (timeToGo > 0) return;
    if (look == Look::WindsUp) return Show(Look::Charges);
    if (!_target) _target = FindClosestPlayer();
    if (NumberOfChargesReset <= 0 || !_target) return EndAttack();
    WindUp();
}

// Prepares a charge that ends some way behind the target.
void ChargerBoss::WindUp() {
    constexpr float minWarning = 0.6f;  // seconds
    Vector3 place = object->Position(), target = _target->Position();
    Vector3 direction = FlatDirection(place, target);
    Vector3 goal = Arena(Radius).Clamp(target + direction * Chance().Range(3.0f, 5.0f)).Flat();
    float turn = Angle(object->Forward(), goal - place);
    timeToGo = std::max(turn / RotationSpeed + TimeForChargeAttack, minWarning);
    Show(Look::WindsUp, timeToGo, goal);
}

void ChargerBoss::WarnOfBounces(float seconds) {
    Show(Look::WarnsOfBounces, seconds, object->Forward());
}

// Starts from its position on the owner's client: close to a corner, the slightest offset decides
// which wall it hits first.
void ChargerBoss::ChooseBounces(Vector3 from, Vector3 direction) {
    Area arena = Arena(Radius);
    Vector3 place = arena.Clamp(from.Flat());
    corners.clear();
    for (int i = 0; i < BouncyCount; ++i) {
        place = arena.Clamp(place + direction * arena.DistanceToBorder(place, direction));
        corners.push_back(place);
        bool isAtSide = place.x <= arena.from.x || place.x >= arena.to.x;
        (isAtSide ? direction.x : direction.z) *= -1;
    }
}

// Each piece of the marked path stays until the ball reaches it.
void ChargerBoss::MarkBounces(float seconds) {
    constexpr float dashLength = 1.5f;
    float height = 0;
    Vector3 place = object->Position().Flat();
    for (Vector3 corner : corners) {
        Vector3 direction = (corner - place).Normalized();
        float length = Distance(place, corner);
        for (float along = 0; along < length; along += dashLength) {
            float arrival = seconds + along / Stats()->AttackSpeed;
            auto* dash = DangerSign::Lay(Dash, place + direction * along, arrival, *object);
            if (!dash) continue;
            dash->object->SetRotation(Quaternion::Look(direction));
            dash->object->SetPosition(dash->object->Position() + Vector3{0, height, 0});
        }
        height += 0.01f;  // paths that cross lie at different heights
        seconds += length / Stats()->AttackSpeed + FrameTime();  // it loses a frame at each corner
        place = corner;
    }
}

void ChargerBoss::Jump() {
    if (timeToGo > 0 || leap.IsOn()) return;
    if (_numberOfJumps-- <= 0) return EndAttack();
    Share("SyncChargerBossIndicatorMove", {ChooseLanding()});
}

// Each leap lands closer to the target, and the last one right on it.
Vector3 ChargerBoss::ChooseLanding() {
    float spread = std::min(1.5f * float(_numberOfJumps), 3.0f);
    if (!_target) _target = FindClosestPlayer();
    Vector3 place = _target ? _target->Position() : object->Position();
    float x = Chance().Range(-spread, spread), z = Chance().Range(-spread, spread);
    return Arena(Radius, Radius, 1.5f, 3).Clamp(place + Vector3{x, 0, z}).Flat();
}

void ChargerBoss::SyncChargerBossIndicatorMove(Vector3 place) {
    leap.Start(*this, {place, Height, Gravity, Indicator, JumpTimer});
}

void ChargerBoss::UpdateLeap() {
    switch (leap.Advance()) {
        case Leap::Crouches:
            return animator->Play("Crouch");
        case Leap::TakesOff:
            return void(Sound::Play("ChargerBoss_Jump"));
        case Leap::Lands:
            animator->Play("Land");
            Sound::Play("ChargerBoss_JumpLanding");
            ParticleManager::ShowAt("ApeShockwave", object->Position() + Vector3{0, 0.1f, 0});
            return;
        default:
            return;
    }
}

void ChargerBoss::DoOnDeath() {
    LeaveWreck(*this, DestroyedVersion, true);
    NonMatrixMovingEnemies::DoOnDeath();
}
