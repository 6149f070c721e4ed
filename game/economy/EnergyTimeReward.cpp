#include "game/economy/EnergyTimeReward.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/services/StringBuffers.h"

DESCRIBE(EnergyTimeReward, Component, TimerText)
STARTS_OVER(EnergyTimeReward, _timer)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;
using GamesparksData::UserData;
using Session = GamesparksAuthenticationManager;

int EnergyTimeReward::SecondsLeft() {
    return _timer ? int(_timer->Seconds) + 60 * int(_timer->Minutes) : 0;
}

const std::string& EnergyTimeReward::TimeLeft() {
    static const std::string none;
    return SecondsLeft() > 0 ? StringBuffers::Instance()->Buffer20000[SecondsLeft()] : none;
}

void EnergyTimeReward::OnFirstFrame() {
    for (auto& text : TimerText) text->SetText("");
    if (Session::GamesparksInitialized) AskForTimers();
}

void EnergyTimeReward::AskForTimers() {
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_GET_REWARD_TIMERS, [self = Ref(this)](const BackendReply& reply) {
            if (self) self->TakeTimers(reply, "Get reward timer response: ");
        });
}

void EnergyTimeReward::OnApplicationPause(bool isPaused) {
    if (!isPaused) StartRoutine(AskAfterPause());
}

Routine EnergyTimeReward::AskAfterPause() {
    co_await Until(
        [] { return BackendService::Instance && BackendService::Instance->IsAvailable(); });
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_CALCULATE_TIME_REWARDS, [self = Ref(this)](const BackendReply& reply) {
            if (!self) return;
            const Json& currencies = reply.ScriptData["RESPONSE"]["Currencies"];
            if (!reply.HasErrors && currencies.IsMap()) UserData::CopyCurrencies(currencies);
            self->TakeTimers(reply, "Game unpause response: ");
        });
}

void EnergyTimeReward::TakeTimers(const BackendReply& reply, const char* failure) {
    if (reply.HasErrors) return LogError(failure, reply.Errors.Write());
    const Json& response = reply.ScriptData["RESPONSE"];
    if (!response.IsMap()) return;
    GamesparksData::ServerTime = response["ServerTime"].Int64(GamesparksData::ServerTime);
    PlayerData.EnergyTimer = response["EnergyRewardTimer"].Int64(-1);
    PlayerData.TicketTimer = response["TicketTimer"].Int64(-1);
    if (!Session::GamesparksInitialized) return;
    _timer.reset();
    if (PlayerData.EnergyTimer == -1) return;
    int seconds = int((PlayerData.EnergyTimer - GamesparksData::ServerTime) / 1000);
    _timer = Timer(0, float(seconds / 3600), float(seconds / 60 % 60), float(seconds % 60));
    _valuesReseted = false;
}

void EnergyTimeReward::OnFrame() {
    if (_valuesReseted || !_timer) return;
    if (_timer->IsFinished) return End();
    _timer->Tick();
    for (auto& text : TimerText) text->SetText(TimeLeft());
}

void EnergyTimeReward::End() {
    _timer.reset();
    _valuesReseted = true;
    if (PlayerData.Energy > GamesparksData::GameSettingsGS.MaximumEnergyAmount) return;
    GamesparksCommonRequests::CreditCurrency(
        CurrencyType::Energy, 1, "TIME_REWARD", [self = Ref(this)](const BackendReply& reply) {
            if (reply.HasErrors) return LogError("Credit energy response: ", reply.Errors.Write());
            UserData::CreditDebitCurrencyResponse(reply);
            if (self) self->AskForTimers();
        });
}
