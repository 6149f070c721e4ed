// The first choice of all: who one is. It opens by itself in the tutorial's first room, which waits
// for it; the name follows, and then the game begins. The other hero is the mentor.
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

    Ref<SceneObject> PathLineGM;  // shows the way, once somebody is there to go it
};

class TutorialCharacterSelect : public Component {  // on the screen itself
public:
    void CharacterSelection(int value);  // 1 Zid, 2 Derov

private:
    Routine Choose(int value);
    void BecomeDerov();
    void Begin();

    std::vector<Ref<SceneObject>> cards;
    bool isChosen = false;
};
