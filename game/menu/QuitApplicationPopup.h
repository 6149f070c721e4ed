// Escape, or the phone's back key, asks whether to leave the game.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class QuitApplicationPopup : public Component {
public:
    void QuitApplicationPopupHide();
    void OnApplicationQuitClick();  // brings the menu to silence, for who quits by another way

protected:
    void OnFrame() override { QuitApplicationPopupShow(); }

private:
    int Order() const override { return 100; }  // dialogs and text fields take the key first

    void QuitApplicationPopupShow();
    static void ShowDialogResponse(MessageResponse response);
    Routine FallSilent();
};
