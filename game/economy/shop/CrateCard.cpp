#include "game/economy/shop/CrateCard.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/economy/shop/PriceTag.h"
#include "game/services/LocalizationController.h"
#include "game/services/Widgets.h"

DESCRIBE(CrateCard, Component, buy, keyText, withKey, video, highlights)

void CrateCard::Show(const SceneObject& button) {
    for (SceneObject* one : {buy->object, withKey.Get(), video.Get()})
        one->SetActive(one == &button);
    for (auto& highlight : highlights) highlight->SetEnabled(&button != buy->object);
}

void CrateCard::ShowPrice(int gems) {
    buy->Set(CurrencyType::Diamond, gems);
    Show(*buy->object);
}
void CrateCard::ShowKeys(int keys) {
    keyText->SetText(
        Text(LocalizationController::GetSingleText("Chest_Button_Free"), " ", keys, "/1"));
    Show(*withKey);
}
void CrateCard::ShowVideo() {
    Show(*video);
}
