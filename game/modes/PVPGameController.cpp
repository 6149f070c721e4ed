#include "game/modes/PVPGameController.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/core/Remains.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/RoomPlan.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(PVPGameController, RivalControl)

// If the opponent leaves while the level is starting, nobody pays.
void PVPGameController::OnFirstFrame() {
    if (GameSettings::CurrentEvent && GameSettings::IsSinglePlayer())
        return SceneControl::Instance->LoadMenuScene();
    RivalControl::OnFirstFrame();
    if (!GameSettings::IsSinglePlayer()) StartRoutine(Begin());
}

// Shots only hit enemies, so both players are tagged as such.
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
    StartRoutine(RemoveCover());
}

// Two players in hiding would never finish, so all cover eventually sinks into the ground.
Routine PVPGameController::RemoveCover() {
    co_await StageSeconds(90);
    Sound::Play("Quake_Wizard_GroundCracking");
    for (SceneObject* stone : RoomPlan::Instance->object->Children()) {
        if (stone->tag != "Walls") continue;
        stone->Get<Collider>()->SetEnabled(false);
        ParticleManager::ShowAt("DigIn", stone->ToWorld({0.5f, 0, 0.5f}));
        auto* sinking = stone->Add<Sinking>();
        sinking->TimeToStay = 0;
        sinking->MovementSpeed = 1.5f;
        sinking->Depth = 1.2f;
    }
    Navigation::Invalidate();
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
    if (!Player::Instance) return;
    std::erase_if(PlayerEnemies, [](auto& rival) { return !rival; });
    Vector3 position = Player::Instance->object->Position();
    auto nearest = std::ranges::min_element(PlayerEnemies, {}, [position](auto& rival) {
        return Distance(rival->object->Position(), position);
    });
    Player::Instance->TakeTarget(nearest == PlayerEnemies.end() ? nullptr : (*nearest)->object);
}
