#include "game/modes/BossHuntButton.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/modes/BossHuntUnlock.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/InGameEvents.h"
#include "game/services/Timer.h"

DESCRIBE(BossHuntButton, Component, _freeButton, _pricedButton, _disabledButton, _priceText,
         _timerText)

using GamesparksData::PlayerData;

void BossHuntButton::OnEnable() {
    InGameEvents::OnBossHuntChanged.Add(this, &BossHuntButton::InitializeButton);
}
void BossHuntButton::OnDisable() {
    InGameEvents::OnBossHuntChanged.Remove(this, &BossHuntButton::InitializeButton);
}

void BossHuntButton::OnFirstFrame() {
    InitializeButton();
}

int64_t BossHuntButton::TimeLeft() const {
    int64_t last = PlayerData.BossHuntData.LastPlayedTimestamp;
    return last < 0 ? 0 : ExtensionMethods::EndOfLocalDay(last) - GamesparksData::ServerTime;
}

std::string BossHuntButton::GetRemainingTime() const {
    return TimeLeft() > 0 ? Timer(int(TimeLeft() / 1000)).LargestUnits() : "";
}

void BossHuntButton::InitializeButton() {
    if (!IsSignedIn()) return;
    int plays = TimeLeft() > 0 ? PlayerData.BossHuntData.PlayCount : 0;
    bool isOpen = BossHuntUnlock::IsUnlocked;
    _freeButton->SetActive(isOpen && plays < 1);
    _pricedButton->SetActive(isOpen && plays == 1);
    _disabledButton->SetActive(isOpen && plays > 1);
    _priceText->SetText(Text("x", GamesparksData::GameSettingsGS.BossHuntPrice));
    _timerText->SetText(GetRemainingTime());
}

void BossHuntButton::OnFrame() {
    if (!IsSignedIn() || PlayerData.BossHuntData.PlayCount < 1) return;
    if (TimeLeft() > 0) return _timerText->SetText(GetRemainingTime());
    if ((untilNextRequest -= FrameTime()) > 0) return;
    InitializeButton();
    untilNextRequest = 5;  // retry: the backend's day may end later, or the request may fail
    GamesparksManager::Instance.LogEventRequest("RESET_BOSS_HUNT",
                                                BossHuntInitializer::BossHuntResetResponse);
}
