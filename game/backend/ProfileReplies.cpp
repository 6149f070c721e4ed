// Handlers for replies that change only the profile.
#include "game/backend/Replies.h"
#include "game/services/InGameEvents.h"
#include "game/services/PopupManager.h"

namespace GamesparksData {

void UserData::CreditDebitCurrencyResponse(const BackendReply& reply) {
    if (!IsError(reply, "CreditDebitCurrencyResponse: ")) CopyCurrencies(ResponseOf(reply));
}

void UserData::MenuSpinningWheelResponse(const BackendReply& reply) {
    if (reply.HasErrors) {
        bool lacksCurrency =
            reply.Errors["CURRENCY_AMMOUNT_ERROR: "].Text() == "INSUFFICIENT_CURRENCY";
        if (lacksCurrency && PopupManager::Instance)
            PopupManager::Instance->ShowPopup("EnergyPopup");
        return;
    }
    CopyCurrencies(ResponseOf(reply));
    InGameEvents::MenuWheelPaid();
    LogInfo("Diamonds: ", PlayerData.Diamonds, " Coins: ", PlayerData.Coins,
            " Energy: ", PlayerData.Energy);
}

void UserData::BuyDiamondsInGameResponse(const BackendReply& reply) {
    if (IsError(reply, "Buy Diamond Pack Reponse: ")) return;
    PlayerData.Diamonds = ResponseOf(reply).Int();
}

void UserData::CreditExperienceResponse(const BackendReply& reply) {
    if (IsError(reply, "<color=red>CreditExperienceResponse: ", LogLevel::Info)) return;
    PlayerData.Level = GetRequired(ResponseOf(reply), "Level").Int();
    PlayerData.CurrentXP = GetRequired(ResponseOf(reply), "CurrentXP").Int();
}

void UserData::DailyChallengeWonResponse(const BackendReply& reply) {
    if (IsError(reply, "Daily challenge won response error: ")) return;
    PlayerData.DailyChallengeVictoryStatus.clear();
    for (const Json& challenge : ResponseOf(reply).Items())
        PlayerData.DailyChallengeVictoryStatus.push_back(challenge.Int());
}

void UserData::UnlockAllChaptersResponse(const BackendReply& reply) {
    if (IsError(reply, "Unlock all chapters response: ")) return;
    PlayerData.LevelProgress = ReadList<TopStageProgress>(ResponseOf(reply));
}

}  // namespace GamesparksData
