#include "game/wheels/ModificatorInfo.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Label.h"
#include "game/wheels/WheelSpin.h"

DESCRIBE(ModificatorInfo, Component, _modificatorNameText, _modificatorDescriptionText, _animator)
DESCRIBE(ModificatorInfoData, void, Segment, ModificatorInfo)
DESCRIBE(ModificatorInfoControl, Component, _modificatorInfoData, _timeToLive)

void ModificatorInfo::Show() {
    _animator->SetTrigger("Show");
}
void ModificatorInfo::Hide() {
    _animator->SetTrigger("Hide");
}
void ModificatorInfo::ResetAnimatorState() {
    for (const char* trigger : {"Show", "Hide"}) _animator->ResetTrigger(trigger);
}

void ModificatorInfo::SetTextData(const std::string& name, const std::string& description,
                                  Vector3 position) {
    _modificatorNameText->SetText(name);
    _modificatorDescriptionText->SetText(description);
    object->SetPosition(position);
}

void ModificatorInfoControl::OnCreate() {
    if (!Instance) Instance = this;
}

ModificatorInfoData* ModificatorInfoControl::Find(int segment) {
    auto found = std::ranges::find(_modificatorInfoData, segment, &ModificatorInfoData::Segment);
    return found == _modificatorInfoData.end() ? nullptr : &*found;
}

void ModificatorInfoControl::SetModificatorInfoNameAndDescription(int segment,
                                                                  const std::string& name,
                                                                  const std::string& description,
                                                                  Vector3 position) {
    if (auto* data = Find(segment)) data->ModificatorInfo->SetTextData(name, description, position);
}

void ModificatorInfoControl::ShowModificatorInfo(int segment) {
    ModificatorInfoData* data = Find(segment);
    if (!data) return;
    timeLeft = _timeToLive;
    data->ModificatorInfo->ResetAnimatorState();
    if (CurrentlyActiveModificatorInfoData == data->ModificatorInfo) return;
    HideInfo();
    CurrentlyActiveModificatorInfoData = data->ModificatorInfo;
    data->ModificatorInfo->Show();
}

void ModificatorInfoControl::HideInfo() {
    if (!CurrentlyActiveModificatorInfoData) return;
    CurrentlyActiveModificatorInfoData->Hide();
    CurrentlyActiveModificatorInfoData = nullptr;
}

void ModificatorInfoControl::OnFrame() {
    if (!CurrentlyActiveModificatorInfoData) return;
    timeLeft -= FrameTime();
    if (timeLeft <= 0) HideInfo();
}

void ModificatorInfoControl::SetRotation(float angle) {
    WheelSpin::Turn(*object, angle);
    for (ModificatorInfoData& data : _modificatorInfoData)
        WheelSpin::Turn(*data.ModificatorInfo->object, -angle);
}
