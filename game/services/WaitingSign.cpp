#include "game/services/WaitingSign.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/canvas/Button.h"
#include "game/backend/GamesparksCommonRequests.h"

DESCRIBE(WaitingSign, Component)
DESCRIBE(PurchaseButton, Component, kind)

static constexpr float SpinnerDelay = 0.5f;

void WaitingSign::Show(SceneObject& button, bool isWaiting) {
    auto* sign = button.Get<WaitingSign>();
    if (!sign && !isWaiting) return;
    if (!sign) sign = button.Add<WaitingSign>();
    sign->StopAllRoutines();
    sign->ShowSpinner(false);
    if (isWaiting) sign->StartRoutine(sign->Appear());
}

Routine WaitingSign::Appear() {
    co_await Seconds(SpinnerDelay);
    ShowSpinner(true);
}

void WaitingSign::ShowSpinner(bool isShown) {
    if (isShown && !spinner) spinner = Create(TemplateNamed("WaitingPicture"), object);
    if (spinner) spinner->SetActive(isShown);
    if (SceneObject* text = object->FindChild("Text")) text->SetActive(!isShown);
}

void PurchaseButton::OnCreate() {
    object->Get<Button>()->clicked.Add(this, &PurchaseButton::OnClick);
}
void PurchaseButton::OnClick() {
    if (GamesparksCommonRequests::IsBuying(kind)) Wait(true);
}
void PurchaseButton::OnFrame() {
    if (isWaiting && !GamesparksCommonRequests::IsBuying(kind)) Wait(false);
}

void PurchaseButton::Wait(bool isWaitingNow) {
    isWaiting = isWaitingNow;
    object->Get<Button>()->isInteractable = !isWaiting;
    WaitingSign::Show(*object, isWaiting);
}
