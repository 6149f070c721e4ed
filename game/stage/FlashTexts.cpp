#include "game/stage/FlashTexts.h"

#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Joystick.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/Camera.h"
#include "engine/sound/Sound.h"
#include "game/services/ScreenControl.h"
#include "game/services/StringBuffers.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/GameControl.h"

DESCRIBE(FlashTextControl, Component, _Texts, _CanvasObject, _TextObj, _SmallTextObj,
         AnimationEvent_SwishSound, AnimationEvent_BoomSound, Deactivate)
DESCRIBE(FightTextControl, Component, _joystick)
DESCRIBE(FightCountdownScreen, Component, CountdownDuration, countdownTextObj, anim)

void FlashTextControl::OnFirstFrame() {
    _anim = object->Get<Animator>();
    Camera* camera = Camera::Main();
    if (!camera) return;
    object->SetParent(camera->object, false);
    object->SetLocalPosition(Vector3::Forward() * 4);
}

void FlashTextControl::Initialize() {
    OnFirstFrame();
    StartRoutine(CelebrateStageEnd());
}

Routine FlashTextControl::CelebrateStageEnd() {
    do co_await NextFrame();
    while (!GameControl::Instance || !GameControl::Instance->IsStageFinished());
    Activate("AWESOME");
}

void FlashTextControl::Activate() {
    if (!_Texts.empty()) Activate(Chance().Pick(_Texts));
}

void FlashTextControl::Activate(const std::string& text) {
    _CanvasObject->SetActive(true);
    _TextObj->SetText(text);
    if (_anim) _anim->SetTrigger("Activate");
}

void FlashTextControl::ActivateInFight(const std::string& text) {
    _CanvasObject->SetActive(true);
    _SmallTextObj->SetText(text);
    _anim->SetTrigger("InFight");
}

void FlashTextControl::Deactivate() {
    _CanvasObject->SetActive(false);
}

void FlashTextControl::AnimationEvent_BoomSound() {
    const std::string& text = _TextObj->GetText();
    if (text == "AWESOME")
        Sound::Play("FlashTextBoom");
    else if (text == "FIGHT" || text == "Fight")
        Sound::Play("FightGong");
}

void FightTextControl::OnCreate() {
    if (!Instance) Instance = this;
}

void FightTextControl::OnFirstFrame() {
    GameControl::Instance->GamePause = GamePause::YES;
    StartRoutine(ShowFight());
}

Routine FightTextControl::ShowFight() {
    if (_joystick) _joystick = Scenes::FindFirst<Joystick>();
    if (_joystick) _joystick->SetEnabled(false);
    co_await Seconds(0.1f);
    if (FlashTextControl::Instance) FlashTextControl::Instance->Activate("Fight");
    Sound::Play("Fight");
    co_await Seconds(1);
    FightTextFinished = true;
    GameControl::Instance->GamePause = GamePause::NO;
    if (_joystick) _joystick->SetEnabled(true);
    OnFightTextFinished.Raise();
}

void FightCountdownScreen::StartCountdown(float offset) {
    GameControl::Instance->GamePause = GamePause::YES;
    if (ScreenControl::Instance) ScreenControl::Instance->OnlyShowScreen("FightCountDownScreen");
    StartRoutine(Countdown(float(CountdownDuration) - offset));
}

void FightCountdownScreen::Show(const std::string& text, const char* sound) {
    countdownTextObj->SetText(text);
    anim->SetTrigger("Countdown");
    Sound::Play(sound);
}

Routine FightCountdownScreen::Countdown(float seconds) {
    IsCountdownInProgress = true;
    int next = int(std::ceil(seconds));
    co_await Seconds(0.5f);
    for (; seconds > 0; seconds -= FrameTime()) {
        if (seconds < float(next))
            Show(StringBuffers::Instance()->Buffer50000[next--], "Countdown");
        co_await NextFrame();
        GameControl::Instance->GamePause = GamePause::YES;  // a shared level's fade-in resumes it
    }
    Show("GO!", "Countdown_End");
    co_await Seconds(0.1f);
    if (ScreenControl::Instance) ScreenControl::Instance->HideScreen("FightCountDownScreen");
    if (GoodBonusLevelControl::Instance) GoodBonusLevelControl::Instance->StartTime = true;
    GameControl::Instance->GamePause = GamePause::NO;
    IsCountdownInProgress = false;
}
