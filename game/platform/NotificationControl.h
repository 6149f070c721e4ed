// Reminds the player of what waits for him, whenever he leaves the game in the background. What the
// device holds is always what he left behind last.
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
