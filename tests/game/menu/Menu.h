// The menu of a new player, with every feature unlocked.
#pragma once

#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

class Menu : public TestSession {
public:
    Menu() {
        Preferences::SetInt("FINISH_TUTORIAL_ALL", 1);  // with power-ups before each run
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
    }
    static void Tap(const char* path) {
        Input::PostTap(path);
        AdvanceFrames(3);
    }
    static void OpenPowerUps() {
        Tap("WorldScreen/PlayButton");
        AdvanceFrames(15);
    }
    static void PressPlay() {
        OpenPowerUps();
        if (Popup() == "PowerUpPopup") Tap("PowerUpPopup/Play");
    }
    void AddGems(int gems) {
        backend->Connect("Preview", "");  // which allows cheats
        GenericRewardManager::Instance->GiveReward(GenericRewardType::Diamond, gems, "CHEAT");
        AdvanceFrames(2);
    }
    static bool IsDark() {
        return Scenes::Find("Fade")->FindChild("Black")->Get<CanvasGroup>()->opacity > 0.9f;
    }
    static std::string Popup() {
        if (!PopupManager::Instance) return "";  // a run has begun
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        return popup ? popup->object->name : "";
    }
    std::vector<Json> Sent(const std::string& event) const {
        std::vector<Json> sent;
        for (auto& exchange : backend->exchanges)
            if (exchange.event == event) sent.push_back(exchange.attribute);
        return sent;
    }
};
