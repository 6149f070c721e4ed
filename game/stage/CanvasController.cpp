#include "game/stage/CanvasController.h"

#include "engine/Scenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/rendering/Camera.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/services/InTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(CanvasController, Component, _victoryScreenCanvasPrefab, _victoryScreenCameraPrefab)

void CanvasController::OnCreate() {
    if (!Instance) {
        Instance = this;
        object->KeepAcrossScenes();
    }
    InstantiateCanvas();
}

void CanvasController::OnEnable() {
    Scenes::loaded.Add(this, &CanvasController::OnSceneWasLoaded);
}
void CanvasController::OnDisable() {
    Scenes::loaded.Remove(this, &CanvasController::OnSceneWasLoaded);
}

void CanvasController::InstantiateCanvas() {
    constexpr const char* name = "CanvasCamera(Clone)";  // others find it by this name
    if (Scenes::Find(name)) return;
    const char* templateName = IsInTutorial() ? "TutorialCanvas" : "CanvasCamera";
    SceneObject* canvas = Create(TemplateNamed(templateName));
    if (!canvas) return;
    canvas->name = name;
    canvas->KeepAcrossScenes();
}

void CanvasController::OnSceneWasLoaded(const std::string&) {
    TutorialRun* tutorial = TutorialRun::Present.Get();
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    bool isLast =
        tutorial ? tutorial->IsInLastRoom() : IsSignedIn() && level && level->IsFinalLevel;
    if (isLast) InstantiateVictoryScreenCanvas();
}

void CanvasController::InstantiateVictoryScreenCanvas() {
    if (!_victoryScreenCanvasPrefab || !_victoryScreenCameraPrefab) return;
    SceneObject* screen = Create(_victoryScreenCanvasPrefab);
    if (ScreenControl::Instance)
        ScreenControl::Instance->AddScreen(screen->GetInChildren<CustomScreen>());
    VictoryScreenCamera = Create(_victoryScreenCameraPrefab)->Get<Camera>();
    screen->Get<Canvas>()->camera = VictoryScreenCamera;
    if (Camera* main = Camera::Main()) main->stack.push_back(VictoryScreenCamera);
    VictoryScreenCamera->object->SetActive(false);  // until the victory screen opens
}
