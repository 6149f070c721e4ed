// The player's first choice: a hero. Opens by itself in the tutorial's first room, which waits for
// it; then the player enters a name, and the game begins. The other hero becomes the mentor.
#pragma once

#include "game/onboarding/Tutorial.h"

class ShowCharacterSelectTutorial : public Component {
public:
    void OpenScreen();
    void CloseScreen();

protected:
    void OnCreate() override;
    void OnFirstFrame() override { StartRoutine(OpenSoon()); }

private:
    friend class TutorialCharacterSelect;
    Routine OpenSoon();

    Ref<SceneObject> PathLineGM;  // arrows to the gate, hidden until a hero is chosen
};

class TutorialCharacterSelect : public Component {  // on the selection screen itself
public:
    void CharacterSelection(int value);  // 1 Zid, 2 Derov

private:
    Routine Choose(int value);
    void BecomeDerov();
    void Begin();

    std::vector<Ref<SceneObject>> cards;
    bool isChosen = false;
};
