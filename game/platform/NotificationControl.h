// Whenever the game goes to the background, cancels the earlier reminders and schedules new ones of
// what awaits the player.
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
