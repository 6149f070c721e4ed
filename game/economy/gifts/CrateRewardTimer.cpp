#include "game/economy/gifts/CrateRewardTimer.h"

#include <cmath>

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"

DESCRIBE(CrateRewardTimer, Component, _crateType, _timerText, _topBar)

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;

void CrateRewardTimer::OnEnable() {
    InGameEvents::OnCrateTimesChanged.Add(this, &CrateRewardTimer::InitializeTimer);
}
void CrateRewardTimer::OnDisable() {
    InGameEvents::OnCrateTimesChanged.Remove(this, &CrateRewardTimer::InitializeTimer);
}

void CrateRewardTimer::InitializeTimer() {
    if (!IsSignedIn()) return;
    bool isCommon = _crateType == CrateType::Common;
    int64_t start = isCommon ? PlayerData.CommonCrateRewardTimerStarted
                             : PlayerData.EpicCrateRewardTimerStarted;
    int hours =
        isCommon ? GameSettingsGS.CommonCrateRewardInHours : GameSettingsGS.EpicCrateRewardInHours;
    bool isRunning = start != -1;
    _timerText->SetEnabled(isRunning);
    if (_topBar) _topBar->SetActive(isRunning);
    if (!isRunning) return;
    intervalStart = start;
    auto elapsed = int64_t(std::nearbyint(double(GamesparksData::ServerTime - start) / 1000));
    int64_t left = hours * int64_t(3600) - elapsed;
    if (left <= 0) return RequestKey();
    _timer = Timer(float(left / 86400), float(left / 3600 % 24), float(left / 60 % 60),
                   float(left % 60));
}

void CrateRewardTimer::OnFrame() {
    if (!_timer) return;
    if (_timer->IsFinished) return RequestKey();
    _timer->Tick();
    std::string time = _timer->LargestUnits();
    if (!time.empty())
        _timerText->SetText(Text(LocalizationController::GetSingleText("Get_Free"), " ", time));
}

void CrateRewardTimer::RequestKey() {
    if (intervalStart <= lastRequestedStart) return;
    lastRequestedStart = intervalStart;
    GamesparksManager::RunWhenOnline([self = Ref(this)] {
        if (!self) return;  // the menu has closed: the next one's timer requests the key
        GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_CREDIT_CRATE_KEY,
                                                    GamesparksShortCodes::E_CRATE_TYPE,
                                                    int(self->_crateType), CreditKeyResponse);
    });
}
