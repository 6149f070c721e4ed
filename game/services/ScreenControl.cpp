#include "game/services/ScreenControl.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/picture/Camera.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemController.h"
#include "game/onboarding/TutorialManager.h"
#include "game/onboarding/TutorialResources.h"
#include "game/services/PopupManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"

DESCRIBE(CustomScreen, Component, growsFrom, asks, tapBeside, Close)
DESCRIBE(ScreenControl, Component, _canvasCamera, ShowScreen, OnlyShowScreen, HideScreen)
DESCRIBE(CanvasController, Component, _victoryScreenCanvasPrefab, _victoryScreenCameraPrefab)
STARTS_OVER(ScreenControl, DefeatOrVictory)

void CustomScreen::OnCreate() {
    CanvasGroup = object->Get<class CanvasGroup>();
}

bool CustomScreen::IsScreenActive() const {
    return CanvasGroup && CanvasGroup->opacity == 1;
}

bool CustomScreen::IsOpen() const {
    return CanvasGroup && CanvasGroup->isInteractable && CanvasGroup->blocksTouches;
}

void CustomScreen::Switch(bool isOn) {
    if (!CanvasGroup) return;
    CanvasGroup->isInteractable = CanvasGroup->blocksTouches = isOn;
    _show = isOn;
    _hide = !isOn;
}

void CustomScreen::Show() {
    Switch(true);
    shown.Raise();
}
void CustomScreen::Hide() {
    Switch(false);
}

void CustomScreen::Close() {
    auto* popups = object->GetInParents<PopupManager>();
    popups ? popups->HidePopup(std::string(object->name)) : Hide();
}

void CustomScreen::OnTapBeside() {
    tapBeside.operation.empty() ? Close() : tapBeside.Run(*object);
}

void CustomScreen::CheckContent(ContentReport& report) const {
    if (!tapBeside.operation.empty()) tapBeside.Check(report);
}

// Aims past the end, so that each fade gets there.
void CustomScreen::OnFrame() {
    if (!_show && !_hide) return;
    _alpha =
        _show ? Lerp(_alpha, 1.1f, 8 * UnscaledFrameTime()) : Lerp(_alpha, -0.1f, 8 * FrameTime());
    if (_alpha > 1 || _alpha < 0) {
        _show = _hide = false;
        _alpha = Clamp01(_alpha);
    }
    CanvasGroup->opacity = _alpha;
    if (growsFrom != 1) object->SetLocalScale(Vector3::One() * Lerp(growsFrom, 1, Clamp01(_alpha)));
}

void ScreenControl::OnCreate() {
    if (!Instance) Instance = this;
    for (CustomScreen* screen : object->GetAllInChildren<CustomScreen>())
        _allScreens.push_back(screen);
}

void ScreenControl::AddScreen(Ref<CustomScreen> screen) {
    if (std::find(_allScreens.begin(), _allScreens.end(), screen) == _allScreens.end())
        _allScreens.push_back(screen);
}

void ScreenControl::ShowScreen(const std::string& screenToShow) {
    for (auto& screen : _allScreens) {
        if (!screen) continue;
        if (screen->object->name == screenToShow)
            screen->Show();
        else
            screen->Hide();
    }
}

void ScreenControl::OnlyShowScreen(const std::string& screenToShow) {
    for (auto& screen : _allScreens)
        if (screen && screen->object->name == screenToShow) screen->Show();
}

void ScreenControl::HideScreen(const std::string& screenToHide) {
    for (auto& screen : _allScreens)
        if (screen && screen->object->name == screenToHide) screen->Hide();
}

bool ScreenControl::IsPlayerAsked() const {
    return std::ranges::any_of(
        _allScreens, [](auto& screen) { return screen && screen->asks && screen->IsOpen(); });
}

void ScreenControl::DisableCanvasCamera() {
    if (!_canvasCamera) return;
    _canvasCamera->opacity = 1;
    _canvasCamera->isInteractable = _canvasCamera->blocksTouches = false;
}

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
    constexpr const char* name = "CanvasCamera(Clone)";  // by which everybody finds it
    if (Scenes::Find(name)) return;
    const char* from = TutorialManager::Instance ? "TutorialCanvas" : "CanvasCamera";
    SceneObject* canvas = Create(TemplateNamed(from));
    if (!canvas) return;
    canvas->name = name;
    canvas->KeepAcrossScenes();
}

void CanvasController::OnSceneWasLoaded(const std::string&) {
    TutorialManager* tutorial = TutorialManager::Instance.Get();
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    bool isLast = tutorial ? int(tutorial->TutorialScenes.size()) == tutorial->ActiveScene
                           : IsSignedIn() && level && level->IsFinalLevel;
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
    VictoryScreenCamera->object->SetActive(false);  // until there is something to see
    if (auto* tutorial = Scenes::FindFirst<TutorialResources>())
        tutorial->MissionWellDoneText = screen->GetInChildren<VictoryScreen>()->MissionCompleteText;
}
