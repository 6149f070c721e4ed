#include "game/level/traps/Spikes.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Player.h"
#include "game/enemies/core/WarnBot.h"
#include "game/level/traps/TrapSounds.h"
#include "game/stage/StagePause.h"

DESCRIBE(Spike, Trap)
DESCRIBE(SpikeMoving, Spike, TimeToStayDown, TimeToStayUp, TimeToShowSpikes, SpikeUpSpeed,
         SpikeDownSpeed, Spikes, SpikesUpPosition, SpikesShownPosition, SpikesDownPos,
         SpikeDirection, _startTime)

void Spike::OnTriggerEnter(Collider* other) {
    if (!IsHero(*other) || !Player::Instance) return;
    Player::Instance->SpikeDamage = Damage;
    ++Player::Instance->NumberOfSpikesInTrigger;
}

void SpikeMoving::CheckContent(ContentReport& report) const {
    report.Check(bool(Spikes), "Spikes is missing");
    report.Check(SpikeUpSpeed > 0 && SpikeDownSpeed > 0,
                 "SpikeUpSpeed and SpikeDownSpeed must be above 0");
}

void SpikeMoving::OnFirstFrame() {
    Trap::OnFirstFrame();
    _up = SpikeDirection == SpikesDirection::GoUp;
    restLeft = _up ? TimeToStayUp : TimeToStayDown;
    Spikes->SetLocalPosition(_up ? SpikesDownPos : SpikesUpPosition);
}

void SpikeMoving::OnFrame() {
    if (IsStagePaused()) return;
    if (_startTime >= 0 && (_startTime -= FrameTime()) >= 0) return;
    bool isRising = _up;
    isRising ? Rise() : Sink();
    if (std::exchange(isAvoided, isRising) != isRising) WarnBotOfSpikes(isRising);
}

bool SpikeMoving::MoveSpikes(Vector3 goal, float speed, float nearEnough) {
    Spikes->SetLocalPosition(MoveTowards(Spikes->LocalPosition(), goal, speed * FrameTime()));
    return Distance(Spikes->LocalPosition(), goal) <= nearEnough;
}

void SpikeMoving::PlayMoveSound() {
    if (auto* sounds = SpikeSoundController::Instance.Get()) sounds->PlaySound(this);
}

void SpikeMoving::Sink() {
    if (!MoveSpikes(SpikesDownPos, SpikeDownSpeed) || (restLeft -= FrameTime()) > 0) return;
    PlayMoveSound();
    _up = true;
    restLeft = TimeToStayUp;
}

void SpikeMoving::Rise() {
    if (!_moveUp && !(_moveUp = MoveSpikes(SpikesShownPosition, SpikeDownSpeed, 0.01f))) return;
    if (warningLeft > 0 && (warningLeft -= FrameTime()) > 0) return;
    if (!MoveSpikes(SpikesUpPosition, SpikeUpSpeed) || (restLeft -= FrameTime()) > 0) return;
    PlayMoveSound();
    _up = _moveUp = false;
    warningLeft = TimeToShowSpikes;
    restLeft = TimeToStayDown;
}
