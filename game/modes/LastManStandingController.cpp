#include "game/modes/LastManStandingController.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/modes/EnemyInstantiationContoller.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/EliasController.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/stage/GameSettings.h"

DESCRIBE(EnemyParametersScaleData, void, HpToScalePercentage, BaseDamagePercetage)
DESCRIBE(LastManStandingController, RivalControl, ScaleData, StageRestartCount, SkillsToRemove)
DESCRIBE(LastManStantingNetworking, Component, ReadySyncReceive, GameStartTimestampSend)

void LastManStandingController::OnFirstFrame() {
    RivalControl::OnFirstFrame();
    if (EliasController::Instance) EliasController::Instance->Play();
    if (EnumToSkillConverter* catalogue = EnumToSkillConverter::Instance.Get())
        std::erase_if(catalogue->LevelUpSkills, [this](const SkillToIcon& offer) {
            return std::ranges::find(SkillsToRemove, offer.SkillEnum) != SkillsToRemove.end();
        });
}

// Also who is left of earlier waves grows, and again with each one.
void LastManStandingController::InitializeLevelParameters() {
    RivalControl::InitializeLevelParameters();
    TotalXPForLevel = 0;  // the waves bring experience, the end none
    for (auto& [object, enemy] : EnemyDictionary)
        if (object && enemy) Scale(*enemy->Stats());
}

static int Grown(int value, int percentage) {
    constexpr int64_t most = 1000000;
    return int(std::min(value + int64_t(percentage) * value / 100, most));
}

void LastManStandingController::Scale(EnemyParameters& stats) const {
    int before = stats.MaxHealth;
    stats.MaxHealth = Grown(before, ScaleData.HpToScalePercentage * StageRestartCount);
    if (stats.CurrentHP == before) stats.CurrentHP = stats.MaxHealth;
    for (int* damage : {&stats.CurrentDamage, &stats.CollisionDamage})
        *damage = Grown(*damage, ScaleData.BaseDamagePercetage * StageRestartCount);
}

bool LastManStandingController::IsStageFinished() const {
    bool hasHeldOut = GameSettings::IsSinglePlayer() && StageRestartCount >= RestartsToHoldOut;
    return RivalControl::IsStageFinished() || hasHeldOut;
}

// ---- The start ----

void LastManStantingNetworking::OnFirstFrame() {
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC("ReadySyncReceive", RpcTarget::Others, {},
                                    object->Get<NetworkView>());
    StartRoutine(WaitForPlayers());
}

// The master may leave meanwhile: then the next one decides.
Routine LastManStantingNetworking::WaitForPlayers() {
    co_await NextFrame();  // until then the hero gets ready
    if (GameSettings::IsSinglePlayer()) {
        GameStartTimestampSend(PhotonNetworkExtension::ServerTimestamp());
        co_return;
    }
    while (!PhotonNetworkExtension::IsMasterClient() ||
           _playerReadyCount < PhotonNetworkExtension::PlayersInRoom() - 1)
        co_await NextFrame();
    PhotonNetworkExtension::RPC("GameStartTimestampSend", RpcTarget::All,
                                {PhotonNetworkExtension::ServerTimestamp()},
                                object->Get<NetworkView>());
}

void LastManStantingNetworking::GameStartTimestampSend(int stamp) {
    EnemyInstantiationContoller* waves = EnemyInstantiationContoller::Instance.Get();
    if (!waves || std::exchange(GameCanStart, true)) return;
    waves->GameStartTimestamp = PhotonNetworkExtension::SecondsSince(stamp);
    waves->StartGame();
}
