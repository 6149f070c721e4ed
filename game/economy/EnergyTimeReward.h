// Energy comes back by itself, point by point. The backend knows when the next one is due; this
// counts down to that moment and then asks for it.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "game/services/Timer.h"

class Label;
struct BackendReply;

class EnergyTimeReward : public Component {
public:
    static const std::string& TimeLeft();  // "04 : 12"; empty while nothing refills

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

private:
    Routine AskAfterPause();
    void AskForTimers();
    void TakeTimers(const BackendReply& reply, const char* failure);
    void End();
    static int SecondsLeft();

    std::vector<Ref<Label>> TimerText;
    bool _valuesReseted = true;  // no countdown of this component runs
    static inline std::optional<Timer> _timer;
};
