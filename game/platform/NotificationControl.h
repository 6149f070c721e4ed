// Schedules reminders of what awaits the player whenever the game goes to the background. Earlier
// reminders are cancelled first.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class NotificationControl : public Component {
protected:
    void OnCreate() override;
    void OnApplicationPause(bool isPaused) override;

private:
    void OnOpened(const std::string& channel);
    static void PlanDailyGifts();
    static void PlanCrate(CrateType type);
    static void PlanWeekly();
    static void PlanEnergy();
};
