// Counts down to the next free key of a chest, and asks for it once the time is up. The menu has
// one for each kind: every one of them would get a key.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/services/Timer.h"

class Label;

class CrateRewardTimer : public Component {
public:
    void InitializeTimer();  // from what the backend has told

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { InitializeTimer(); }
    void OnFrame() override;

private:
    void AskForKey();

    CrateType _crateType{};
    Ref<Label> _timerText;
    Ref<SceneObject> _topBar;  // shown along with it

    std::optional<Timer> _timer;
    int64_t intervalStart = 0;  // of the hours that are counted down
    int64_t askedFor = 0;       // the last ones whose key was asked for: once for each
};
