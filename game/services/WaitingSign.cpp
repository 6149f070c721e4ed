#include "game/services/WaitingSign.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/canvas/Button.h"
#include "game/backend/GamesparksCommonRequests.h"

DESCRIBE(WaitingSign, Component)
DESCRIBE(PurchaseButton, Component, kind)

static constexpr float Patience = 0.5f;

void WaitingSign::Show(SceneObject& button, bool isWaiting) {
    auto* sign = button.Get<WaitingSign>();
    if (!sign && !isWaiting) return;
    if (!sign) sign = button.Add<WaitingSign>();
    sign->StopAllRoutines();
    sign->ShowPicture(false);
    if (isWaiting) sign->StartRoutine(sign->Appear());
}

Routine WaitingSign::Appear() {
    co_await Seconds(Patience);
    ShowPicture(true);
}

void WaitingSign::ShowPicture(bool isShown) {
    if (isShown && !picture) picture = Create(TemplateNamed("WaitingPicture"), object);
    if (picture) picture->SetActive(isShown);
    if (SceneObject* text = object->FindChild("Text")) text->SetActive(!isShown);
}

void PurchaseButton::OnFrame() {
    bool wasBuying = std::exchange(isBuying, GamesparksCommonRequests::IsBuying(kind));
    if (isBuying == wasBuying) return;
    object->Get<Button>()->isInteractable = !isBuying;
    WaitingSign::Show(*object, isBuying);
}
