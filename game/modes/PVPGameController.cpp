#include "game/modes/PVPGameController.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ResourcesManager.h"
#include "game/stage/GameSettings.h"
#include "game/stage/SceneControl.h"

DESCRIBE(PVPGameController, RivalControl)

// The other one may leave as the level begins: then nobody pays.
void PVPGameController::OnFirstFrame() {
    if (GameSettings::CurrentEvent && GameSettings::IsSinglePlayer())
        return SceneControl::Instance->LoadMenuScene();
    RivalControl::OnFirstFrame();
    if (!GameSettings::IsSinglePlayer()) StartRoutine(Begin());
}

// Shots look for enemies.
static void MakeTarget(PlayerBehavior& player) {
    constexpr int damage = 45;
    player.object->tag = "Enemy";
    player.object->layer = Parameters::EnemyLayer;
    player.object->Get<Collider>()->isTrigger = true;
    player.Stats()->CurrentDamage = player.Stats()->BaseDamage = damage;
}

Routine PVPGameController::Begin() {
    ResourcesManager& players = *ResourcesManager::Instance;
    co_await Until([&players] {
        return PhotonNetworkExtension::AllClientsSynced() &&
               (!players.FakePlayers.empty() || !PhotonNetworkExtension::HasPartner());
    });
    InitializeLevelParameters();
    MakeTarget(*Player::Instance);
    BeginFight(0);
}

void PVPGameController::InitializeLevelParameters() {
    GameControl::InitializeLevelParameters();
    PlayerEnemies.clear();
    for (Ref<FakePlayer> rival : ResourcesManager::Instance->FakePlayers) {
        if (!rival) continue;
        MakeTarget(*rival);
        if (HealthUI* bar = rival->PlayerObservable->HealthBar()) bar->ShowAsRival();
        PlayerEnemies.push_back(rival);
    }
    NumberOfEnemies = int(PlayerEnemies.size());
}

void PVPGameController::PlayerFindClosestTarget() {
    if (Player::Instance) Player::Instance->FindClosestPlayerPVP();
}
