// Guidance in the tutorial's first rooms, in addition to their steps.
#pragma once

#include "engine/Component.h"
#include "engine/SceneObject.h"

class Animator;
class Sprite;

// Reveals experience, room number and coins at the top of the screen after the first kill.
class TutoriaIsEnemyKilled : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(WaitForFirst()); }

private:
    Routine WaitForFirst();
};

class FingerDescription : public Component {  // shows how to move, until the first touch
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
};

// Hides the pause button until the player has learned to move and shoot.
class TutorialPauseButtonHide : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void ShowImages(bool areShown);
    bool isHidden = false;
};

// A ring on the floor that the player has to walk to.
class TutorialPathLevel02 : public Component {
public:
    void CheckForDistance();  // called by an animation event at the end of each loop

protected:
    void OnFrame() override;

private:
    Ref<Sprite> TutorialCircle;
    Ref<Animator> animator;
    bool isFading = false;
};

// Arrows to the gate, shown once no enemies are left.
class TutorialPathLevelEnd : public Component {
protected:
    void OnFrame() override;

private:
    std::vector<Ref<SceneObject>> arrows;
    Ref<Animator> animator;
};
