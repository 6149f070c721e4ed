// Searches for a partner for an event, on a screen of its own over the menu. If nobody joins, a bot
// steps in, except in duels.
#pragma once

#include <string>

#include "engine/Component.h"

class Button;
class Image;
class Label;
class LocalizationText;
class PartnerSearch;

class LauncherMultiplayer : public Component {
public:
    int MaxPlayersPerRoom = 2;

    void FindMatch();  // for the run that has been prepared
    void CancelMatch();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

private:
    Routine WaitForCoopFake();
    void ResetSearch();
    void ReturnToMenu(float speed);
    void ShowPartner(const std::string& who);
    std::string Status() const;

    Ref<PartnerSearch> search;
    bool isOpen = false;  // the waiting screen is open
    RoutineHandle _waifForCoopFake;
    std::string coopFake;  // the bot's template, once it has joined
    bool isNobodyThere = false;

    Ref<Label> infoText, _numberOfPlayerText;
    Ref<Button> cancelButton;
    Ref<LocalizationText> title, cancelText;
    Ref<SceneObject> awaited, arrived;  // a silhouette, and the partner who replaces it
    Ref<Image> partner;                 // rendered by the camera named after the partner's template
    std::string shownPartner;
};
