#include "game/stage/InfoTexts.h"

#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/services/InTutorial.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/services/StringBuffers.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/Chapters.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(InfoTexts, Component, _bossSkullCanvasGroup, _roomText, _bossIndicators,
         _killedBossesIndicators)
DESCRIBE(WaveTimerText, Component, TickSound)
DESCRIBE(GameHUDFade, Component)
STARTS_OVER(InfoTexts, BeatenBosses)

static std::string Numbered(const char* key, int number, int total) {
    std::string end = total > 0 ? Text("/", total) : "";  // endless if there is no total
    const auto& text = LocalizationController::GetSingleText;
    return Text(text(key), text("Common_Colon"), " ", number, end);
}

void InfoTexts::OnFirstFrame() {
    if (!GameSettings::IsSinglePlayer() || GameSettings::CurrentEvent) return;
    if (SceneControl::CurrentScene == 1) BeatenBosses = 0;
    TurnOnBossIndicators();
}

void InfoTexts::TurnOnBossIndicators() {
    auto chapter = GamesparksData::ChapterDataGS.find(GameSettings::ChapterToPlayID);
    bool isKnown = IsSignedIn() && chapter != GamesparksData::ChapterDataGS.end();
    if (!isKnown) {
        _bossSkullCanvasGroup->opacity = 0;
        return;
    }
    size_t bosses = size_t(std::max(chapter->second.NumberOfBosses, 0));
    _bossSkullCanvasGroup->opacity = bosses > 0;
    if (IsInTutorial()) bosses = std::max(bosses, size_t(1));
    for (size_t i = 0; i < std::min(bosses, _bossIndicators.size()); ++i)
        _bossIndicators[i]->SetActive(true);
    for (size_t i = 0; i < std::min(size_t(BeatenBosses), _killedBossesIndicators.size()); ++i)
        ShowBeaten(i);  // beaten before the run was interrupted
}

void InfoTexts::BossIsKilled() {
    if (size_t(BeatenBosses) >= _killedBossesIndicators.size()) return;
    ShowBeaten(size_t(BeatenBosses++));
}

void InfoTexts::ShowBeaten(size_t boss) {
    _killedBossesIndicators[boss]->SetActive(true);
    StartRoutine(GrowIndicator(_killedBossesIndicators[boss]));
}

Routine InfoTexts::GrowIndicator(Ref<SceneObject> indicator) {
    while (indicator && indicator->LocalScale() != Vector3::One()) {
        indicator->SetLocalScale(
            MoveTowards(indicator->LocalScale(), Vector3::One(), FrameTime() * 30));
        co_await NextFrame();
    }
}

void InfoTexts::ShowRoom(int room, int rooms) {
    _roomText->SetText(room > 0 ? Numbered("Room", room, rooms) : "");  // none in the first scene
}

// Hides the strip behind the room number while there is no number.
void InfoTexts::OnLateFrame() {
    _roomText->object->Parent()->SetActive(!_roomText->GetText().empty());
}

void InfoTexts::OnFrame() {
    TutorialRun* tutorial = TutorialRun::Present.Get();
    if (BadBonusLevelControl::Instance) {  // not one of the numbered rooms
        _previousSceneIndex = -1;
        _roomText->SetText("");
    } else if (IsSignedIn()) {
        int level = SceneControl::CurrentScene, levels = SceneControl::LevelCount();
        if (std::exchange(_previousSceneIndex, level) == level) return;
        ShowRoom(levels == 1 ? level : level - 1, RoomCount(size_t(levels)));
    } else if (tutorial && tutorial->ActiveScene > 1) {
        ShowRoom(std::min(tutorial->ActiveScene - 1, 15), tutorial->RoomCount() - 2);
    } else if (tutorial) {
        _roomText->SetText("");
    }
}

void InfoTexts::SetWavePanel(const SceneObject& panel) {
    _waveIndexCanvasGroup = panel.Get<CanvasGroup>();
    _waveTimerAnimator = panel.Get<Animator>();
    _waveIndex = panel.FindChild("Index")->Get<Label>();
    _waveTimer = panel.FindChild("Timer")->Get<Label>();
    _waveTimerFill = panel.FindChild("Bar/Fill")->Get<Image>();
}

void InfoTexts::SetWaveIndexText(int index, int totalWaves) {
    _waveIndex->SetText(Numbered("Wave", index, totalWaves));
    _waveIndexCanvasGroup->opacity = 1;
}

void InfoTexts::HideWaveInfo() {
    _waveTimer->SetText("");
    _waveIndex->SetText("");
    _waveIndexCanvasGroup->opacity = 0;
}

void InfoTexts::SetTimerText(int timer, float wholeTime, bool disableText) {
    secondsLeft = disableText ? 0 : timer;
    _waveTimerFill->fill = float(secondsLeft) / wholeTime;
    if (disableText) return;
    bool isNear = timer >= 1 && timer <= 5;
    _waveTimerAnimator->SetBool("Scale", isNear);
    if (!isNear) _waveTimer->SetText("");
}

void InfoTexts::UpdateWaveTimer() {
    if (secondsLeft < 1) return;
    Sound::Play("Countdown");
    _waveTimer->SetText(StringBuffers::Instance()->Buffer50000[size_t(secondsLeft)]);
}

void WaveTimerText::OnFirstFrame() {
    _infoTexts = Scenes::FindFirst<InfoTexts>();
    _infoTexts->SetWavePanel(*object);
}

void WaveTimerText::TickSound() {
    if (!GameControl::Instance->IsPaused()) _infoTexts->UpdateWaveTimer();
}

void GameHUDFade::OnFrame() {
    CustomScreen* screen = object->Get<CustomScreen>();
    if (!screen || !GameControl::Instance) return;
    // Closing the result ends the pause, but the HUD must not come back while the menu loads.
    bool isPaused = IsStagePaused() || ScreenControl::DefeatOrVictory;
    if (std::exchange(_isPaused, isPaused) == isPaused) return;
    if (isPaused)
        screen->Hide();
    else
        screen->Show();
}
