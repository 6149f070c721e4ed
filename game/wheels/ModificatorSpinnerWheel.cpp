#include "game/wheels/ModificatorSpinnerWheel.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/combat/Parameters.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/menu/ButtonControl.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/stage/ModificatorManager.h"
#include "game/wheels/ModificatorInfo.h"
#include "game/wheels/ModificatorPopUps.h"
#include "game/wheels/SpinnerParts.h"
#include "game/wheels/StageSpinnerWheel.h"

DESCRIBE(ModificatorSpinnerWheel, Component, _numOfFields, _numOfCirlces, _wheelRotationTime,
         _wheelDirection, _arrow, _highlighter, _arrowNotification, _glowNotification,
         drawnForEachSpin, _testing, SpinnerWheelButtonClick, OnModificatorIconClick,
         OnButtonClickSound)

using GamesparksData::PlayerData;

static constexpr float LongestWait = 10;  // seconds to wait for the backend's answer

void ModificatorSpinnerWheel::CheckContent(ContentReport& report) const {
    report.Check(_numOfFields > 0, "_numOfFields must be above 0");
}

// The wheels are still being assembled; once they are complete, the menu is unlocked.
void ModificatorSpinnerWheel::OnFirstFrame() {
    PrepareWheel();
    FinishWheelAnimEvents::SetMenuMovable(false);
}

// Turns it to a random field.
void ModificatorSpinnerWheel::PrepareWheel() {
    int angle = Chance().Range(0, _numOfFields) * WheelSpin::FieldAngle(_numOfFields);
    WheelSpin::Turn(*object, WheelSpin::Signed(_wheelDirection, float(angle)));
    if (ModificatorInfoControl::Instance)
        ModificatorInfoControl::Instance->SetRotation(WheelSpin::AngleOf(*object));
}

// Ends upright, wherever it starts.
void ModificatorSpinnerWheel::Spin() {
    spin.Start(WheelSpin::AngleOf(*object),
               WheelSpin::Signed(_wheelDirection, float(360 * _numOfCirlces)), _wheelRotationTime);
}

void ModificatorSpinnerWheel::SpinnerWheelButtonClick() {
    if (IsBusy()) return;
    if (!EnsureCanPay(CurrencyType::Energy, Parameters::PlayCost)) return;
    ButtonControl::ChooseChapterRun();
    RequestEnergyCheck();
}

void ModificatorSpinnerWheel::RequestEnergyCheck() {
    if (!GamesparksManager::CanSend())
        return PopupManager::Instance->ShowConnectionLostNotification();
    int request = pendingRequest = ++requestCount;
    FinishWheelAnimEvents::SetMenuMovable(false);
    StartRoutine(GiveUp(request));
    GamesparksManager::Instance.LogEventRequest(
        GamesparksShortCodes::S_HAS_CURRENCY, "DATA",
        Json{{"CURRENCY_TYPE", "Energy"}, {"CURRENCY_NEEDED", Parameters::PlayCost}},
        [self = Ref(this), request](const BackendReply& reply) {
            if (!self || self->pendingRequest != request) return;
            self->EndWait();
            self->PlayResponseButtonClick(reply);
        });
}

void ModificatorSpinnerWheel::EndWait() {
    pendingRequest = 0;
    FinishWheelAnimEvents::SetMenuMovable(true);
}

Routine ModificatorSpinnerWheel::GiveUp(int request) {
    co_await Seconds(LongestWait);
    if (pendingRequest != request) co_return;
    EndWait();
    PopupManager::Instance->ShowConnectionLostNotification();
}

void ModificatorSpinnerWheel::PlayResponseButtonClick(const BackendReply& reply) {
    if (IsError(reply, "Play response : "))
        return PopupManager::Instance->ShowConnectionLostNotification();
    for (auto& notification : {_arrowNotification, _glowNotification})
        if (notification) notification->SetActive(false);
    if (!ResponseOf(reply).Bool()) return PopupManager::Instance->ShowPopup("EnergyPopup");
    PlayerData.Energy -= Parameters::PlayCost;  // display only; it is debited when the level loads
    GameSettings::HasPlayedGame = true;
    Preferences::SetInt("FIXED_MODIFICATOR_KEY", ++_fixedModificatorIndex);
    FinishWheelAnimEvents::SetMenuMovable(false);
    Sound::Play("SpinStart");
    Sound::Play("MovingNavigationBar");
    Spin();
    MenuSpinnerWheelControler::Instance->PlayAnimationsEffect(MomentType::ButtonClick);
    ButtonControl::RequestLoot();
}

void ModificatorSpinnerWheel::OnFrame() {
    if (_testing && !IsBusy() && Developer::KeyWentDown(Key::M)) {
        PrepareWheel();
        Spin();
    }
    if (spin.IsRunning()) SpinTheWheel();
}

void ModificatorSpinnerWheel::SpinTheWheel() {
    if (ModificatorInfoControl::Instance) ModificatorInfoControl::Instance->HideInfo();
    bool isOver = !spin.Advance();
    _arrow->ArrowMoveCalculation(spin.Progress());
    _highlighter->HighlighterAlphaCalculation(spin.Progress());
    WheelSpin::Turn(*object, spin.Angle());
    if (!isOver) return;
    Sound::Play("SpinStop");
    if (_testing) return FinishWheelAnimEvents::SetMenuMovable(true);
    GetReward();
}

void ModificatorSpinnerWheel::GetReward() {
    isLeaving = true;
    ModificatorManager* manager = ModificatorManager::Instance.Get();
    if (GiveReward()) {
        Modificators reward = Chance().Pick(drawnForEachSpin);
        ModificatorPopUpManager::Instance->InstantiateModificatorPopUpPrefab(reward);
        manager->ConvertEnumToModificator(reward);
    } else if (manager) {
        manager->AddedModificator.reset();
    }
    MenuSpinnerWheelControler::Instance->PlayAnimationsEffect(MomentType::BeforeReward);
}

void ModificatorSpinnerWheel::OnModificatorIconClick(int segment) {
    const auto& segments = MenuSpinnerWheelControler::Instance->OuterSegmentModificatorInfo;
    auto info = std::ranges::find(segments, segment, &OuterSegmentModificatorInfo::SegmentNumber);
    if (info == segments.end()) return;
    ModificatorInfoControl& bubbles = *ModificatorInfoControl::Instance;
    bubbles.SetModificatorInfoNameAndDescription(
        segment, ModificatorPopUpManager::Instance->GetModificatorName(info->ModificatorID),
        LocalizationController::GetSingleText(Text("Modificator_", NameOf(info->ModificatorID))),
        info->Icon->object->Position());
    bubbles.ShowModificatorInfo(segment);
}

void ModificatorSpinnerWheel::OnButtonClickSound() {
    Sound::Play("Text_Bubble");
}
