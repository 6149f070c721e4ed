// Counts down to the next free key for a chest, and requests it when the time is up. The menu must
// have only one per kind of chest, or each of them would get a key.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/services/Timer.h"

class Label;

class CrateRewardTimer : public Component {
public:
    void InitializeTimer();  // from the backend's data

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { InitializeTimer(); }
    void OnFrame() override;

private:
    void RequestKey();

    CrateType _crateType{};
    Ref<Label> _timerText;
    Ref<SceneObject> _topBar;  // only shown while the timer runs

    std::optional<Timer> _timer;
    int64_t intervalStart = 0;       // start of the current countdown
    int64_t lastRequestedStart = 0;  // start of the last countdown whose key was requested
};
