#include "game/modes/towers/TowerSpot.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(TowerSpot, Component, _tower, _rangeForPlayer, _speedForFillAmount, _towerSpotFill,
         _buildingParticle)
DESCRIBE(BuilderHammer, Component, Blow)

void TowerSpot::OnFrame() {
    if (Player::Instance && !IsStagePaused()) CheckDistFromPlayer();
}

void TowerSpot::CheckDistFromPlayer() {
    Player& hero = *Player::Instance;
    bool isInReach =
        !hero.PlayerDied && IsAt(*hero.object, object->Position().Flat(), _rangeForPlayer);
    if (std::exchange(_buildingTower, isInReach) != isInReach) {
        if (!isInReach) hero.BuildingTower = false;
        isInReach ? _buildingParticle->Play() : _buildingParticle->Stop();
    }
    if (isInReach)
        Build(hero);
    else
        _towerSpotFill->fill = 0;
}

void TowerSpot::Build(Player& hero) {
    hero.BuildingTower = true;  // in every frame, as the spot that he comes from may clear it later
    if (hero.Animator->GetBool("Build"))
        TurnTowards(*hero.object, (object->Position() - hero.object->Position()).Flat(),
                    900 * FrameTime());
    _towerSpotFill->fill += _speedForFillAmount * FrameTime();
    if (_towerSpotFill->fill < 1) return;
    hero.BuildingTower = false;
    Create(_tower, object->Position());
    ParticleManager::ShowAt("JumpLandPuff", object->Position());
    Sound::Play("Tower_Built");
    object->Destroy();
}

void BuilderHammer::OnEnable() {
    CallLater("Blow", 0.3f, 0.6f);  // in time with the hero's hammering clip
}

void BuilderHammer::Blow() {
    if (IsStagePaused()) return;
    Sound::Play("Tower_Hammer");
    ParticleManager::ShowAt("HammerBlow", object->Position() + object->Forward() * 0.4f);
}
