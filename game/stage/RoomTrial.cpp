#include "game/stage/RoomTrial.h"

#include "engine/Scenes.h"
#include "engine/TemplateCopier.h"
#include "game/level/EnemyInstantiation.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"

DESCRIBE(RoomTrial, Component)

bool RoomTrial::IsRoom(const std::string& scene) {
    const SceneObject* original = OriginalOf(FindScene(scene));
    return original && original->GetInChildren<GameControl>(true);
}

void RoomTrial::Start(const std::string& room, std::optional<std::vector<Template<>>> enemies) {
    for (const char* services : {"KeptServices", "TemplateRegistry"})
        Create(TemplateNamed(services));
    SceneObject* object = Scenes::NewObject("RoomTrial");
    object->KeepAcrossScenes();
    auto* trial = object->Add<RoomTrial>();
    trial->room = room;
    trial->enemies = std::move(enemies);
}

// The registry has had its first frame too.
void RoomTrial::OnFirstFrame() {
    Scenes::loaded.Add(this, &RoomTrial::Prepare);
    GamesparksData::LevelData level;
    level.LevelName = room;
    level.IsFinalLevel = true;
    level.EnemyConfiguration = 0;
    constexpr int enemyDamage = 60;
    SceneControl::Instance->SetLevelsToLoad({level}, enemyDamage);
    SceneControl::Instance->LoadScene();
}

void RoomTrial::Prepare(const std::string& scene) {
    if (scene != room) return object->Destroy();
    for (auto* flight : Scenes::FindAll<CinematicCameraControl>()) flight->Destroy();
    if (!enemies) return;
    for (auto* spawner : Scenes::FindAll<EnemyInstantiation>()) spawner->ReplaceEnemies(*enemies);
}
