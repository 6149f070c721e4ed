#include "game/combat/HealthUI.h"

#include <sstream>
#include "engine/StartOver.h"

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialAttacks.h"
#include "game/services/InTutorial.h"
#include "game/services/NameColors.h"
#include "game/services/StringBuffers.h"
#include "game/services/TextFlash.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(HealthBarText, Component, canvasGroup)
DESCRIBE(HealthUI, Component, TextPosition, _canvasGroup, _healthSlider, _hpText, _nameText,
         lerpSpeed, offset, fadeDistance, _hpTextSC, _healthBarFlash, _textFlash,
         _secondaryAttackSlider, SetTarget)
DESCRIBE(HealthUIController, Component)
STARTS_OVER(HealthUI, _botUsername)

Vector2 WorldToCanvas(const Rect& canvas, Vector3 worldPoint) {
    Camera* camera = Camera::Main();
    if (!camera) return {};
    Vector3 viewportPoint = camera->ToViewport(worldPoint);
    return {viewportPoint.x * canvas.Width(), viewportPoint.y * canvas.Height()};
}

void MoveToLayer(SceneObject& part, const char* layer, bool keepsPlace) {
    if (SceneObject* parent = Scenes::Find(layer)) part.SetParent(parent, keepsPlace);
}

void FadeNearGate(CanvasGroup& bar, Ref<SceneObject>& gate, Vector3 place, float offset,
                  float fadeDistance) {
    if (!gate || !gate->IsActive()) {
        gate = Scenes::FindByTag("Gate");
        return;
    }
    bar.opacity = 1;
    if (GameControl::Instance && !GameControl::Instance->EndStageFlag) return;
    Vector3 exit = gate->Position();
    float distance = Distance(Vector2{place.x, place.z + offset}, Vector2{exit.x, exit.z});
    bar.opacity = place.z >= exit.z - offset ? 0 : Clamp01(distance / fadeDistance);
}

void HealthBarText::SetOwner(Ref<HealthUI> owner) {
    _ownerPlayer = owner;
    _ownerIsPlayer = true;
}
void HealthBarText::SetOwner(Ref<EnemyHealthUI> owner) {
    _ownerEnemy = owner;
    _ownerIsPlayer = false;
}

void HealthBarText::OnFirstFrame() {
    if (!object->Children().empty()) _childText = object->Children().front();
}

void HealthBarText::ActivateChildText(bool activate) {
    if (_childText && _childText->IsActiveSelf() != activate) _childText->SetActive(activate);
}

void HealthBarText::OnLateFrame() {
    if (!_ownerPlayer && !_ownerEnemy) return object->Destroy();
    Ref<SceneObject> place =
        _ownerIsPlayer ? _ownerPlayer->TextPosition : _ownerEnemy->TextPosition;
    if (place) object->SetPosition(place->Position());
    ActivateChildText(_ownerIsPlayer ? _ownerPlayer->object->IsActive() : _ownerEnemy->IsShown());
}

void HealthUI::OnCreate() {
    Rect* rect = Rect::Of(*object);
    rect->SetAnchors(Vector2{0, 0});
    MoveToLayer(*object, "HealthBarParent", false);
    if (SceneObject* canvas = Scenes::FindByTag("Canvas")) _canvasRectTransform = Rect::Of(*canvas);
}

void HealthUI::OnEnable() {
    Scenes::loaded.Add(this, &HealthUI::OnSceneLoaded);
}
void HealthUI::OnDisable() {
    Scenes::loaded.Remove(this, &HealthUI::OnSceneLoaded);
}

void HealthUI::OnSceneLoaded(const std::string&) {
    gate = Scenes::FindByTag("Gate");
    Show();
}

void HealthUI::SetTarget(Ref<PlayerBehavior> target) {
    Target = target;
    if (!HealthBarFlashControl::Instance) return;
    HealthBarFlashControl::Instance->AddHealthBarFlash(target->object, _healthBarFlash);
    HealthBarFlashControl::Instance->AddTextFlash(target->object, _textFlash);
}

void HealthUI::Hide() {
    IsEnabled = false;
    _canvasGroup->Hide();
}

void HealthUI::Show() {
    IsEnabled = true;
    _canvasGroup->Show();
    LogInfo("SHOW HP BAR");
}

void HealthUI::SetNameAndColor(const std::string& name, Color color) {
    constexpr size_t longest = 16;  // characters; a partner's client may send anything
    _nameText->SetText(FirstLetters(name, longest));
    SetColor(color);
}
void HealthUI::SetColor(Color color) {
    _nameText->color = color;
}
void HealthUI::ShowAsRival() {
    _healthSlider->color = Color::FromHex(0xF2483D);
}
Color HealthUI::GetNameColor() const {
    return _nameText->color;
}

void HealthUI::SetBotUsername() {
    std::istringstream lines(
        ReadFile(Content::Folder() + "/texts/UsernamesForBot.txt").value_or(""));
    std::vector<std::string> names;
    for (std::string line; std::getline(lines, line);) {
        std::erase(line, '\r');
        if (!line.empty()) names.push_back(line);
    }
    if (!names.empty()) _botUsername = Chance().Pick(names);
}

void HealthUI::OnFirstFrame() {
    gate = Scenes::FindByTag("Gate");
    _hpTextSC->SetOwner(Ref<HealthUI>(this));
    MoveToLayer(*_hpTextSC->object, "HealthBarTextParent", true);
    bool isSignedIn = IsSignedIn();
    bool hasGauge = GamesparksData::PlayerData.HasTalent(Talents::SecondaryAttackPower) && Target &&
                    Target->object->GetInChildren<SpecialAttacks>(true);
    if (_secondaryAttackSlider)
        _secondaryAttackSlider->SetActive(hasGauge && isSignedIn && !IsInTutorial());
    ChooseName();
}

bool HealthUI::BelongsToHero() const {
    return dynamic_cast<Player*>(Target.Get()) != nullptr;
}

void HealthUI::ChooseName() {
    if (!IsSignedIn()) return _nameText->SetText("");
    int ownColor = GamesparksData::PlayerData.DisplayNameColor;
    if (BelongsToHero())
        SetNameAndColor(GamesparksData::PlayerData.DisplayName, NameColors::Of(ownColor));
    else if (GameSettings::IsSinglePlayer())
        SetNameAndColor(_botUsername, NameColors::OfPartner(ownColor, ownColor));
}

void HealthUI::OnFrame() {
    if (!IsEnabled) return _hpText->SetText("");  // a separate object, not hidden with the bar
    if (!Target) return object->Destroy();
    if (TutorialRun::Present && BelongsToHero()) TutorialRun::Present->ShowHeroName(*this);
    const PlayerParameters& stats = *Target->Stats();
    if (stats.MaxHealth == 0) return;  // a partner's health, not received yet
    _healthSlider->fill = Clamp01(float(stats.CurrentHP) / float(stats.MaxHealth));
    _hpText->SetText(StringBuffers::Instance()->PlayerHPBuffer[std::max(stats.CurrentHP, 0)]);
}

// Keeps the bar on screen near the edges, including the gauge on its left.
float HealthUI::KeepOnScreen(float middle) const {
    constexpr float margin = 8;
    float half = Rect::Of(*object)->Width() / 2, left = half;
    if (_secondaryAttackSlider && _secondaryAttackSlider->IsActiveSelf()) {
        const Rect& gauge = *Rect::Of(*_secondaryAttackSlider);
        left = gauge.Width() / 2 - gauge.Offset().x;
    }
    float maxMiddle = _canvasRectTransform->Width() - half - margin;
    return std::max(left + margin, std::min(middle, maxMiddle));
}

void HealthUI::OnLateFrame() {
    if (CinematicScene::Instance || !IsEnabled || !Target || !_canvasRectTransform) return;
    PlayerParameters& stats = *Target->Stats();
    if (!stats.HealthBarPosition) return;
    Vector3 place = stats.HealthBarPosition->Position();
    Vector2 goal = WorldToCanvas(*_canvasRectTransform, place);
    goal.x = KeepOnScreen(goal.x);
    Rect* rect = Rect::Of(*object);
    bool isInstant = stats.SpedUpLerpForHealthBar || IsInTutorial();
    rect->SetOffset(isInstant ? goal : Lerp(rect->Offset(), goal, lerpSpeed * FrameTime()));
    if (stats.SpedUpLerpForHealthBar && !IsStagePaused()) stats.SpedUpLerpForHealthBar = false;
    FadeNearGate(*_canvasGroup, gate, place, offset, fadeDistance);
    _hpTextSC->canvasGroup->opacity = _canvasGroup->opacity;
}

void HealthUIController::HideHealthUI() {
    object->Get<CanvasGroup>()->opacity = 0;
}
