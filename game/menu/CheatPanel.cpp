#include "game/menu/CheatPanel.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/canvas/DropDown.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/PopupManager.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"

DESCRIBE(CheatPanel, Component, _wheels, OnSetWheelProgressClick, GetCoins, GetDiamonds, GetEnergy,
         GetTickets, GetReviveRunes, ReloadGame, OnCloseButtonClick)
DESCRIBE(IsLiveBuildCheck, Component)
DESCRIBE(DieButton, Component, Die, AddInvincibility)

void CheatPanel::OnFirstFrame() {
    if (!IsSignedIn() || !_wheels) return;
    for (auto& [number, chapter] : GamesparksData::ChapterDataGS)
        _wheels->options.push_back(std::to_string(number));
    _wheels->ShowOptions();
}

void CheatPanel::Credit(CurrencyType currency, int amount) {
    GamesparksCommonRequests::CreditCurrency(currency, amount, "CHEAT",
                                             GamesparksData::UserData::CreditDebitCurrencyResponse);
}
void CheatPanel::GetCoins() {
    Credit(CurrencyType::Coins, 100000);
}
void CheatPanel::GetDiamonds() {
    Credit(CurrencyType::Diamond, 100000);
}
void CheatPanel::GetEnergy() {
    Credit(CurrencyType::Energy, 20);
}
void CheatPanel::GetTickets() {
    Credit(CurrencyType::Ticket, 20);
}
void CheatPanel::GetReviveRunes() {
    Credit(CurrencyType::ReviveRune, 20);
}

void CheatPanel::OnSetWheelProgressClick() {
    if (FileEncryptor::FileExists("WHEEL_ID", true)) {
        LogError("<color=white>FileEncriptor deleted</color>");
        FileEncryptor::DeleteFile("WHEEL_ID", true);
    }
    Json wheel = Json::NewMap();
    wheel["WheelID"] = _wheels->Value() + 1;
    GamesparksManager::Instance.LogEventRequest("SET_WHEEL_PROGRESS_CHEAT", "DATA", wheel);
}

void CheatPanel::ReloadGame() {
    GamesparksCommonRequests::RestartSession();
}

void CheatPanel::OnCloseButtonClick() {
    if (PopupManager::Instance) PopupManager::Instance->HidePopup("CheatPopup");
}

void IsLiveBuildCheck::OnFirstFrame() {
    if (TorvaneNative::Native::GetConfiguration("gamesparks_project") == "live")
        object->SetActive(false);
}

void DieButton::Die() {
    if (Player::Instance) Player::Instance->DoOnDeath();
}

void DieButton::AddInvincibility() {
    if (Player::Instance && Player::Instance->SkillControl)
        Player::Instance->SkillControl->AddSkill(
            EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, Skills::ForceField));
}
