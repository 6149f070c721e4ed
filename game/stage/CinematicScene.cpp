#include "game/stage/CinematicScene.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Joystick.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/Figure.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ScreenControl.h"
#include "game/stage/DialogScreen.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(CinematicScene, Component, DialogInfo, BossInfo, BlackPanelAnim, FadePanelAnim, End)
DESCRIBE(EyesCinematic, Component)
DESCRIBE(CinematicMaterialSwitcher, Component, _regularOutline, _cinematicOutline)
DESCRIBE(TriggerCinematic, Component)

static bool IsCinematic(const std::string& scene) {
    return scene.find("Cinematic") != std::string::npos;
}

void CinematicScene::OnCreate() {
    if (!Instance) Instance = this;
    _joystick = Scenes::FindFirst<Joystick>();
}

void CinematicScene::OnFirstFrame() {
    if (ScreenControl::Instance)
        _canvasGroupGameHUD = ScreenControl::Instance->object->Get<CanvasGroup>();
    HideCanvas();
    if (SceneObject* circle = Scenes::Find("BlueCircle"))
        _blueCircleMeshRenderer = circle->Get<Drawable>();
    if (_blueCircleMeshRenderer) _blueCircleMeshRenderer->SetEnabled(false);
    StartRoutine(Talk());
    PlaceHero();
    if (BlackPanelAnim) BlackPanelAnim->SetTrigger("ScaleDown");
    if (EliasController::Instance) EliasController::Instance->Play();
}

void CinematicScene::PlaceHero() {
    Player* hero = Player::Instance.Get();
    if (!hero || !hero->NavMesh) return;
    hero->NavMesh->Warp({-0.574f, 0, -26.612f});
    hero->CharacterParameters->SpedUpLerpForHealthBar = true;
    hero->object->SetRotation({});
}

Routine CinematicScene::Talk() {
    co_await Seconds(3);
    if (_sceneLoadRequestSent) co_return;
    std::vector<CharacterInfo> speakers(2);
    if (Player::Instance)
        if (auto* hero = Player::Instance->object->Get<CharacterInfoHolder>())
            speakers[0] = hero->DialogInfo;
    if (BossInfo) speakers[1] = BossInfo->DialogInfo;
    if (DialogScreen::Instance && DialogInfo)
        DialogScreen::Instance->Show(*DialogInfo, speakers);
    else
        End();
}

void CinematicScene::ShowCanvas(bool isShown) {
    if (_canvasGroupGameHUD) _canvasGroupGameHUD->SetShown(isShown);
    if (_joystick) _joystick->SetEnabled(isShown);
}

void CinematicScene::End() {
    if (!std::exchange(_sceneLoadRequestSent, true)) StartRoutine(LoadLevel());
}

Routine CinematicScene::LoadLevel() {
    if (FadePanelAnim) FadePanelAnim->SetTrigger("FadeIn");
    co_await Seconds(0.15f);
    if (TutorialRun::Present) {
        TutorialRun::Present->LoadTutorialScenes();
    } else {
        LogInfo("Scene control load scene");
        SceneControl::Instance->LoadScene();
    }
    if (_blueCircleMeshRenderer) _blueCircleMeshRenderer->SetEnabled(true);
}

void CinematicScene::OnDestroy() {
    ShowCanvas();
}

Routine EyesCinematic::Blink() {
    float period = Chance().Range(1.0f, 2.0f);
    Drawable* eyes = object->Get<Drawable>();
    for (; eyes;) {
        co_await Seconds(period);
        eyes->SetEnabled(false);
        co_await Seconds(0.1f);
        eyes->SetEnabled(true);
    }
}

void CinematicMaterialSwitcher::OnEnable() {
    Scenes::loaded.Add(this, &CinematicMaterialSwitcher::OnSceneLoaded);
    OnSceneLoaded(Scenes::ActiveName());
}
void CinematicMaterialSwitcher::OnDisable() {
    Scenes::loaded.Remove(this, &CinematicMaterialSwitcher::OnSceneLoaded);
}

void CinematicMaterialSwitcher::OnSceneLoaded(const std::string& scene) {
    if (Figure* figure = object->GetInParents<Figure>())
        figure->outline = IsCinematic(scene) ? _cinematicOutline : _regularOutline;
}

void TriggerCinematic::OnTriggerEnter(Collider* other) {
    if (other->object->tag != "Player" || !Player::Instance) return;
    if (TutorialRun::Present) TutorialRun::Present->IsTriggered = true;
    if (Joystick* joystick = Scenes::FindFirst<Joystick>()) joystick->object->SetActive(false);
    Player::Instance->Animator->SetBool("Run", false);
    object->Destroy();
}
