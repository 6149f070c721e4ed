#include "game/stage/DialogScreen.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/services/LocalizationController.h"
#include "game/stage/GameControl.h"

DESCRIBE(CharacterUI, void, side, image, CharacterNameGO, characterNameText)
DESCRIBE(DialogScreen, Component, CanvasGroup, DialogTextAnim, DialogTextShowClip,
         DialogTextHideClip, TapToCloseGM, textObj, characterUi, FightButton)

static void PauseStage(bool isPaused) {
    if (GameControl::Instance)
        GameControl::Instance->GamePause = isPaused ? GamePause::YES : GamePause::NO;
}

static void RunAll(const std::vector<Reaction>& reactions, DialogData& from) {
    for (const Reaction& reaction : reactions) reaction.Run(*from.object);
}

void DialogScreen::Show(DialogData& dialogData, const std::vector<CharacterInfo>& characterInfos) {
    _dialogData = &dialogData;
    _characterInfos = characterInfos;
    int last = 0;
    for (const DialogStruct& line : dialogData.DialogLines)
        last = std::max(last, line.characterIndex);
    if (last >= int(characterInfos.size()))
        LogError(
            "DialogError CharacterInfos not the correct ammount or null. Adding default "
            "characterInfo");
    PauseStage(true);
    lineCounter = 0;
    CanvasGroup->opacity = 1;
    DisplayLine();
}

void DialogScreen::DisplayLine() {
    StopAllRoutines();
    DialogTextAnim->SetTrigger("ShowTrigger");
    Sound::Play("Text_Bubble");
    if (!_dialogData || lineCounter >= _dialogData->DialogLines.size()) return Close();
    const std::string& text =
        LocalizationController::GetSingleText(Text(Scenes::ActiveName(), "_", lineCounter));
    constexpr float lettersPerSecond = 40;
    writingTime = std::max(DialogTextShowClip, float(FromUtf8(text).size()) / lettersPerSecond);
    _scaleUpTextAnimLength = writingTime;
    _canClick = true;
    textObj->SetText(text);
    textObj->shown = 0;
    TapToCloseGM->SetActive(false);
    const DialogStruct& line = _dialogData->DialogLines[lineCounter++];
    ShowSpeaker(line);
    RunAll(line.onTextShowEvent, *_dialogData);
}

// An unknown speaker has neither name nor face, but the dialogue continues.
void DialogScreen::ShowSpeaker(const DialogStruct& line) {
    auto index = size_t(line.characterIndex);
    CharacterInfo speaker =
        index < _characterInfos.size() ? _characterInfos[index] : CharacterInfo();
    for (CharacterUI& ui : characterUi) {
        bool isSpeaking = ui.side == line.dialogSide;
        ui.image->object->SetActive(isSpeaking && !speaker.CharacterSprite.empty());
        ui.CharacterNameGO->SetActive(isSpeaking && !speaker.CharacterName.empty());
        if (!isSpeaking) continue;
        ui.image->texture = speaker.CharacterSprite;
        ui.characterNameText->SetText(speaker.CharacterName);
    }
}

void DialogScreen::OnFrame() {
    if (!_canClick) return;
    _scaleUpTextAnimLength -= FrameTime();
    if (Input::IsTapped() && _scaleUpTextAnimLength <= 0) {
        StartRoutine(AdvanceDialog());
    } else if (Input::IsTapped()) {
        DialogTextAnim->SetTrigger("ShowFull");
        _scaleUpTextAnimLength = 0;
    }
    textObj->shown = 1 - std::max(_scaleUpTextAnimLength, 0.0f) / writingTime;
    TapToCloseGM->SetActive(_scaleUpTextAnimLength <= 0);
}

Routine DialogScreen::AdvanceDialog() {
    _canClick = false;
    DialogTextAnim->SetTrigger("ScaleDown");
    co_await Seconds(DialogTextHideClip);
    DialogTextAnim->SetTrigger("HideTrigger");
    DisplayLine();
}

void DialogScreen::Close() {
    StopAllRoutines();
    _canClick = false;
    PauseStage(false);
    lineCounter = 0;
    Hide();
    if (_dialogData) RunAll(_dialogData->OnDialogFinish, *_dialogData);
}

void DialogScreen::Hide() {
    CanvasGroup->opacity = 0;
}

void DialogScreen::FightButton() {
    if (GameSettings::IsSinglePlayer()) Close();
}
