#include "game/economy/rewards/RewardsParticleMenuScene.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/economy/rewards/MenuSceneTopBarRewardManager.h"

DESCRIBE(RewardsParticleMenuScene, Component, FirstPosMoveSpeed, FinalPosMoveSpeed,
         DelayForFinalPos)

void RewardsParticleMenuScene::SetParameters(Vector3 firstPos, Vector3 finalPos,
                                             RewardEnum reward) {
    _firstPos = firstPos;
    _finalPos = finalPos;
    _reward = reward;
}

void RewardsParticleMenuScene::OnFrame() {
    if (_moveToFirstPos) return Burst();
    DelayForFinalPos -= FrameTime();
    if (DelayForFinalPos > 0) return;
    object->SetLocalPosition(
        MoveTowards(object->LocalPosition(), _finalPos, FinalPosMoveSpeed * FrameTime()));
    if (Distance(object->LocalPosition(), _finalPos) <= 0.5f) Arrive();
}

void RewardsParticleMenuScene::Burst() {
    object->SetLocalPosition(
        Lerp(object->LocalPosition(), _firstPos, FirstPosMoveSpeed * FrameTime()));
    _moveToFirstPos = Distance(object->LocalPosition(), _firstPos) > 0.1f;
}

void RewardsParticleMenuScene::Arrive() {
    if (auto* topBarRewards = MenuSceneTopBarRewardManager::Instance.Get()) {
        if (_reward == RewardEnum::Coin) topBarRewards->StartCoinTopBarAnim = true;
        if (_reward == RewardEnum::XP) topBarRewards->StartXPTopBarAnim = true;
        if (_reward == RewardEnum::Gem) topBarRewards->StartGemTopBarAnim = true;
    }
    object->Destroy();
}
