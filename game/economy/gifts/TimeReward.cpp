#include "game/economy/gifts/TimeReward.h"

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

DESCRIBE(TimeReward, Component, TimerText)
DESCRIBE(EnergyTimeReward, TimeReward)
DESCRIBE(TicketTimeReward, TimeReward)
STARTS_OVER(EnergyTimeReward, _timer)
STARTS_OVER(TicketTimeReward, _timer)

using Codes = GamesparksShortCodes;
using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

void TimeReward::OnFirstFrame() {
    ShowTime("");
    if (IsSignedIn()) RequestTimers();
}

void TimeReward::ShowTime(const std::string& time) {
    for (auto& text : TimerText) text->SetText(time);
}

void TimeReward::RequestTimers() {
    GamesparksManager::RunWhenOnline([self = Ref(this)] {
        GamesparksManager::Instance.LogEventRequest(
            Codes::S_GET_REWARD_TIMERS, [self](const BackendReply& reply) {
                if (self) self->ApplyTimers(reply, "Get reward timer response: ");
            });
    });
}

void TimeReward::OnApplicationPause(bool isPaused) {
    if (isPaused) return;
    GamesparksManager::RunWhenOnline([self = Ref(this)] {
        GamesparksManager::Instance.LogEventRequest(
            Codes::S_CALCULATE_TIME_REWARDS, [self](const BackendReply& reply) {
                const Json& currencies = reply.ScriptData["RESPONSE"]["Currencies"];
                if (!reply.HasErrors && currencies.IsMap()) UserData::CopyCurrencies(currencies);
                if (self) self->ApplyTimers(reply, "Game unpause response: ");
            });
    });
}

void TimeReward::ApplyTimers(const BackendReply& reply, const char* failure) {
    if (reply.HasErrors) return LogError(failure, reply.Errors.Write());
    const Json& response = reply.ScriptData["RESPONSE"];
    if (!response.IsMap()) return;
    GamesparksData::ServerTime = response["ServerTime"].Int64(GamesparksData::ServerTime);
    PlayerData.EnergyTimer = response["EnergyRewardTimer"].Int64(-1);
    PlayerData.TicketTimer = response["TicketTimer"].Int64(-1);
    if (!IsSignedIn()) return;
    Countdown().reset();
    owned = UserData::GetCurrencyAmount(Currency());  // a payment's reply may follow at once
    if (DueTime() == -1) return;
    Countdown() = Timer(int((DueTime() - GamesparksData::ServerTime) / 1000));
    _valuesReseted = false;
}

void TimeReward::OnFrame() {
    // A full supply begins to refill when some of it is spent, such as on the lucky wheel.
    int before = std::exchange(owned, UserData::GetCurrencyAmount(Currency()));
    if (owned < before) RequestTimers();
    std::optional<Timer>& timer = Countdown();
    if (_valuesReseted || !timer) return;
    if (timer->IsFinished) return End();
    timer->Tick();
    if (std::string time = TimeText(); !time.empty()) ShowTime(time);
}

void TimeReward::End() {
    Countdown().reset();
    _valuesReseted = true;
    ShowTime("");
    if (!CanRefill()) return;
    auto credited = [self = Ref(this), currency = Currency()](const BackendReply& reply) {
        const char* kind = currency == CurrencyType::Energy ? "energy" : "ticket";
        if (reply.HasErrors) return LogError("Credit ", kind, " response: ", reply.Errors.Write());
        UserData::CreditDebitCurrencyResponse(reply);
        if (self) self->RequestTimers();
    };
    GamesparksManager::RunWhenOnline([currency = Currency(), credited] {
        GamesparksCommonRequests::CreditCurrency(currency, 1, "TIME_REWARD", credited);
    });
}

// ---- Energy ----

int64_t EnergyTimeReward::DueTime() const {
    return PlayerData.EnergyTimer;
}
bool EnergyTimeReward::CanRefill() const {
    return PlayerData.Energy <= GameSettingsGS.MaximumEnergyAmount;
}

const std::string& EnergyTimeReward::TimeLeft() {
    static const std::string none;
    int seconds = _timer ? int(_timer->Seconds) + 60 * int(_timer->Minutes) : 0;
    return seconds > 0 ? StringBuffers::Instance()->Buffer20000[seconds] : none;
}

// ---- Tickets ----

int64_t TicketTimeReward::DueTime() const {
    return PlayerData.TicketTimer;
}
bool TicketTimeReward::CanRefill() const {
    return PlayerData.Tickets <= GameSettingsGS.MaximumTicketAmount;
}

std::string TicketTimeReward::TimeLeft() {
    // The countdown runs on when tickets are bought or won.
    bool isFull = PlayerData.Tickets >= GameSettingsGS.MaximumTicketAmount;
    return _timer && !isFull ? _timer->LargestUnits() : "";
}

// Below the tickets on the menu's pages. The top bar's TicketTimeReward does the counting.
class TicketTimeText : public Component {
    void OnFrame() override { object->Get<Label>()->SetText(TicketTimeReward::TimeLeft()); }
};
DESCRIBE(TicketTimeText, Component)
