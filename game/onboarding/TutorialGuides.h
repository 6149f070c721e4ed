// What shows the way in the tutorial's first rooms, beside their steps.
#pragma once

#include "engine/Component.h"
#include "engine/SceneObject.h"

class Animator;
class Sprite;

// What a fight brings is shown in the head of the screen once the first enemy is beaten.
class TutoriaIsEnemyKilled : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(WaitForFirst()); }

private:
    Routine WaitForFirst();
};

class FingerDescription : public Component {  // how to walk, until the first touch
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
};

// Nobody needs a pause before he has learned to walk and to shoot.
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

// A ring on the ground, to be walked to.
class TutorialPathLevel02 : public Component {
public:
    void CheckForDistance();  // at the end of each round of its clip

protected:
    void OnFrame() override;

private:
    Ref<Sprite> TutorialCircle;
    Ref<Animator> animator;
    bool isFading = false;
};

// Arrows to the gate, once nobody is left.
class TutorialPathLevelEnd : public Component {
protected:
    void OnFrame() override;

private:
    std::vector<Ref<SceneObject>> arrows;
    Ref<Animator> animator;
};
