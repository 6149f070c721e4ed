#include "standins/device/DeviceStore.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"

DESCRIBE(DeviceStore, Component, group, panel, picture, name, price, buy, words, waiting, Buy,
         Cancel)

static constexpr float SlideInTime = 0.2f, PayingTime = 1.2f, WaitingDelay = 0.5f;

DeviceStore* DeviceStore::Open(Offer offer) {
    DeviceStore* store = Create(TemplateNamed<DeviceStore>("DeviceStore"));
    if (!store) return nullptr;
    store->picture->sprite = offer.picture;
    if (!offer.name.empty()) store->name->SetText(offer.name);
    store->price->SetText(offer.price);
    store->offer = std::move(offer);
    return store;
}

void DeviceStore::OnCreate() {
    object->KeepAcrossScenes();
    HoldGameTime(true);
    finalOffset = panel->Offset().y;
    SetSlideProgress(0);
}

void DeviceStore::OnFrame() {
    SetSlideProgress(std::min(group->opacity + UnscaledFrameTime() / SlideInTime, 1.0f));
    if (Input::Take(Key::Escape)) Cancel();
}

void DeviceStore::SetSlideProgress(float progress) {
    group->opacity = progress;
    panel->SetOffset({0, Lerp(-panel->Height() / 2, finalOffset, progress * (2 - progress))});
}

void DeviceStore::Pay() {
    answer = offer.pay() ? Answer::Bought : Answer::Failed;
}

void DeviceStore::Buy() {
    if (!buy->isInteractable) return;
    buy->isInteractable = false;
    Pay();
    StartRoutine(Finish());
}

Routine DeviceStore::Finish() {
    co_await RealSeconds(WaitingDelay);
    words->SetActive(false);
    waiting->SetActive(true);
    co_await RealSeconds(PayingTime - WaitingDelay);
    object->Destroy();
}

void DeviceStore::Cancel() {
    if (buy->isInteractable) object->Destroy();
}

void DeviceStore::AutoAnswer(Answer given, float seconds) {
    StartRoutine(AnswerLater(given, seconds));
}

Routine DeviceStore::AnswerLater(Answer given, float seconds) {
    co_await RealSeconds(seconds);
    answer = given;
    if (given == Answer::Bought) Pay();
    object->Destroy();
}

// Reports the result however the dialog ends, even if the whole game ends with it.
void DeviceStore::OnDestroy() {
    HoldGameTime(false);
    if (offer.ended) offer.ended(answer);
}
