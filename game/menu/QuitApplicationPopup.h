// Asks whether to quit the game when the player presses Escape or the phone's back button.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class QuitApplicationPopup : public Component {
public:
    void QuitApplicationPopupHide();
    void OnApplicationQuitClick();  // silences the menu, for other ways of quitting

protected:
    void OnFrame() override { QuitApplicationPopupShow(); }

private:
    int Order() const override { return 100; }  // dialogs and text fields get the key first

    void QuitApplicationPopupShow();
    static void ShowDialogResponse(MessageResponse response);
    Routine StopAllSound();
};
