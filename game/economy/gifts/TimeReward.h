// Currencies that refill over time, one point at a time: energy and tickets. The backend knows when
// the next point is due; this counts down to that moment and then requests it.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/services/Timer.h"

class Label;
struct BackendReply;

class TimeReward : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

    // The differences between energy and tickets.
    virtual CurrencyType Currency() const = 0;
    virtual std::optional<Timer>& Countdown() const = 0;  // shared by all instances of a kind
    virtual int64_t DueTime() const = 0;                  // -1 while nothing refills
    virtual bool CanRefill() const = 0;
    virtual std::string TimeText() const = 0;  // if empty, the last text stays

    std::vector<Ref<Label>> TimerText;

private:
    void RequestTimers();
    void ApplyTimers(const BackendReply& reply, const char* failure);
    void End();
    void ShowTime(const std::string& time);

    bool _valuesReseted = true;  // this component has no countdown running
    int owned = 0;
};

class EnergyTimeReward : public TimeReward {
public:
    static const std::string& TimeLeft();  // "04 : 12"; empty while nothing refills

private:
    CurrencyType Currency() const override { return CurrencyType::Energy; }
    std::optional<Timer>& Countdown() const override { return _timer; }
    int64_t DueTime() const override;
    bool CanRefill() const override;
    std::string TimeText() const override { return TimeLeft(); }

    static inline std::optional<Timer> _timer;
};

class TicketTimeReward : public TimeReward {
public:
    static std::string TimeLeft();  // "11H 59M"; empty while nothing refills

private:
    CurrencyType Currency() const override { return CurrencyType::Ticket; }
    std::optional<Timer>& Countdown() const override { return _timer; }
    int64_t DueTime() const override;
    bool CanRefill() const override;
    std::string TimeText() const override { return TimeLeft(); }

    static inline std::optional<Timer> _timer;
};
