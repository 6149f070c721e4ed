// Looks for a partner for an event, on a screen of its own over the menu. If nobody comes, the bot
// does, unless the two are to fight each other.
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
    void ForgetRun();
    void ReturnToMenu(float speed);
    void ShowPartner(const std::string& who);
    std::string Status() const;

    Ref<PartnerSearch> search;
    bool isOpen = false;  // the waiting screen
    RoutineHandle _waifForCoopFake;
    std::string coopFake;  // the bot's template, once he has come
    bool isNobodyThere = false;

    Ref<Label> infoText, _numberOfPlayerText;
    Ref<Button> cancelButton;
    Ref<LocalizationText> title, cancelText;
    Ref<SceneObject> awaited, arrived;  // a silhouette, and who takes its place
    Ref<Image> partner;                 // shows what the camera of his template's name sees
    std::string shownPartner;
};
