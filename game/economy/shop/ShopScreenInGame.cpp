#include "game/economy/shop/ShopScreenInGame.h"

#include "engine/Describe.h"
#include "engine/Routines.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/DiamondPackUI.h"
#include "game/economy/shop/ReviveRunes.h"
#include "game/services/GenericPopup.h"
#include "game/services/ScreenControl.h"
#include "game/stage/ReviveScreen.h"

DESCRIBE(ShopScreenInGame, Component, diamondText, runeText, OnCloseButtonClick, OnDiamondPackClick,
         OnReviveRuneClick)

using GamesparksData::PlayerData;
using GamesparksData::UserData;

void ShopScreenInGame::OnCreate() {
    object->Get<CustomScreen>()->shown.Add(this, &ShopScreenInGame::ShowAmounts);
}

void ShopScreenInGame::ShowAmounts() {
    diamondText->SetText(Text(PlayerData.Diamonds));
    runeText->SetText(Text(PlayerData.ReviveRunes));
}

void ShopScreenInGame::OnCloseButtonClick() {
    StopRoutine(counting);
    ReviveScreen::Instance->ReopenAfterShop();
}

// The reply may arrive after the player has left the shop.
GamesparksManager::ResponseHandler ShopScreenInGame::CloseAfter(
    GamesparksManager::ResponseHandler handler) {
    return [self = Ref(this), handler](const BackendReply& reply) {
        handler(reply);
        if (reply.HasErrors || !self || !self->object->Get<CustomScreen>()->IsOpen()) return;
        StopRoutine(self->counting);
        self->counting = self->StartRoutine(self->CountUpAndClose());
    };
}

Routine ShopScreenInGame::CountUpAndClose() {
    diamondText->CountTo(PlayerData.Diamonds);
    runeText->CountTo(PlayerData.ReviveRunes);
    co_await Seconds(1.2f);
    OnCloseButtonClick();
}

// True after a purchase, just before the shop closes: a hasty second tap must not pay again.
bool ShopScreenInGame::IsCounting() const {
    return Routines::IsRunning(counting);
}

void ShopScreenInGame::OnDiamondPackClick(int index) {
    if (IsCounting()) return;
    BuyDiamondPack(index, CloseAfter(UserData::BuyDiamondsInGameResponse));
}

void ShopScreenInGame::OnReviveRuneClick(int amount) {
    if (IsCounting()) return;
    if (!GamesparksManager::CanSend())
        return InsufficientTextInGame::ShowMessage("Connection_Lost");
    BuyReviveRunes(amount, CloseAfter([](const BackendReply& reply) {
                       UserData::CreditDebitCurrencyResponse(reply);
                       if (reply.HasErrors)
                           InsufficientTextInGame::ShowMessage("Insufficient_Gems_Popup");
                   }));
}
