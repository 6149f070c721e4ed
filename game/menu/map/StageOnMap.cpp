#include "game/menu/map/StageOnMap.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Drawable.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/ReplayChoice.h"
#include "game/menu/MenuSceneCameraControl.h"
#include "game/menu/ScreenLockInfoBox.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/stage/Chapters.h"

DESCRIBE(StageOnMap, Component, _stageNumberText, _lockSprite, _mySprite, _selectedStageSprite,
         _playableStageSprite, _lockedStageSprite)

using GamesparksData::PlayerData;

// After the last chapter has been won, MapProgress names the next one, which doesn't exist yet.
static bool IsComingSoon(int orderNumber) {
    return IsSignedIn() && PlayerData.MapProgress.Chapter == orderNumber &&
           !GamesparksData::ChapterDataGS.contains(orderNumber);
}
// True for the last chapter while the chapter to play doesn't exist yet. The last one is then
// selected instead.
static bool StandsInForNext(int orderNumber) {
    return GameSettings::ChapterToPlayID == orderNumber + 1 && IsComingSoon(orderNumber + 1);
}

StageOnMap* StageOnMap::Of(int orderNumber) {
    for (StageOnMap* stage : Scenes::FindAll<StageOnMap>())
        if (stage->StageInfoData.OrderNumber == orderNumber) return stage;
    return nullptr;
}

void StageOnMap::OnFirstFrame() {
    _orderNumber = StageInfoData.OrderNumber;
    _stageNumberText->SetText(std::to_string(ChapterNumber(_orderNumber)));
    _stageEnable = IsSignedIn() && _orderNumber >= FirstPlayableChapter &&
                   PlayerData.MapProgress.Chapter >= _orderNumber &&
                   GamesparksData::ChapterDataGS.contains(_orderNumber);
    Show(_stageEnable ? StageState::Playable : StageState::Locked);
    OnFrame();
}

// The selected stage is larger, and its number is in front of the hero.
void StageOnMap::UpdateSize() {
    bool isChosen = _currentStageState == StageState::Selected;
    float size = Lerp(object->LocalScale().x, isChosen ? 1.25f : 1, 12 * FrameTime());
    object->SetLocalScale(Vector3::One() * size);
    SceneObject& number = *_stageNumberText->object->Parent();
    Vector3 position = number.LocalPosition();
    number.SetLocalPosition({position.x, position.y, isChosen ? -0.55f : 0});
}

void StageOnMap::OnFrame() {
    UpdateSize();
    if (StandsInForNext(_orderNumber)) GameSettings::ChapterToPlayID = _orderNumber;
    bool isChosen =
        _orderNumber >= FirstPlayableChapter && _orderNumber == GameSettings::ChapterToPlayID;
    if (isChosen == (_currentStageState == StageState::Selected)) return;
    isChosen ? Select() : Show(StageState::Playable);
}

void StageOnMap::Show(StageState state) {
    _currentStageState = state;
    const Color colors[] = {_lockedStageSprite, _selectedStageSprite, _playableStageSprite};
    _mySprite->material.color = colors[int(state)];
    bool isClosed = state == StageState::Locked && _orderNumber >= FirstPlayableChapter;
    _stageNumberText->object->SetActive(!isClosed);
    _lockSprite->SetActive(isClosed);
}

void StageOnMap::Select() {
    GameSettings::SelectedStagePos = object->Position();
    Show(StageState::Selected);
}

Routine StageOnMap::ShakeLock() {
    Vector3 position = _lockSprite->LocalPosition();
    for (float progress = 0; progress < 1; progress += 4 * FrameTime()) {
        float offset = 0.12f * std::sin(progress * 4 * Pi) * (1 - progress);
        _lockSprite->SetLocalPosition({offset, position.y, position.z});
        co_await NextFrame();
    }
    _lockSprite->SetLocalPosition({0, position.y, position.z});
}

void StageOnMap::ShowUnlockHint() const {
    auto* bubble = ScreenLockInfoBox::Instance.Get();
    if (!bubble || !IsSignedIn()) return;
    bool exists = GamesparksData::ChapterDataGS.contains(_orderNumber);
    const char* key = exists ? "Unlock_Chapter" : "Planet_Space";
    const Camera* camera = MenuSceneCameraControl::Instance->GetCamera(MenuCameraType::MAP);
    Vector3 position = camera->ToScreen(_lockSprite->Position());
    bubble->SetTextAndPosition(
        StringExtension::Replace(LocalizationController::GetSingleText(key), "#NUMBER#",
                                 Text(ChapterNumber(_orderNumber - 1))),
        Vector2{position.x, position.y}, 60);
}

void StageOnMap::OnStageClicked() {
    if (_lockSprite->IsActive()) StartRoutine(ShakeLock());
    if (IsComingSoon(_orderNumber))
        PopupManager::Instance->ShowPopup("Chapter2Popup");
    else if (_lockSprite->IsActive())
        ShowUnlockHint();
    if (!_stageEnable || !IsSignedIn()) return;
    Sound::Play("ButtonClick");
    GameSettings::ChapterToPlayID = _orderNumber;
    Select();
    if (_orderNumber < PlayerData.MapProgress.Chapter)
        ReplayChoice::Keep(_orderNumber);
    else
        ReplayChoice::Forget();
}
