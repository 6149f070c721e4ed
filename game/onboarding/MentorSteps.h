// The tutorial steps in which the mentor shows the player what to do.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/onboarding/Tutorial.h"

class MentorBullet;

void FireMentorBullet(const Template<MentorBullet>& bullet);  // one bullet, straight ahead

class TutorialMentorMove : public Tutorial {
public:
    void DoTutorial() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector2 Destination;  // x and z
    Vector3 target;
};

class TutorialMentorRotate : public Tutorial {
public:
    void DoTutorial() override;

protected:
    void OnFrame() override;

private:
    Vector2 LookAt;  // x and z
    Quaternion target;
};

// Shoots until the enemy he faces is dead. With `ShootsOn`, the next step starts at once, and he
// keeps shooting until no enemies are left.
class TutorialMentorShoot : public Tutorial {
public:
    void DoTutorial() override;

protected:
    void OnFrame() override;

private:
    void ChooseEnemy();

    Template<MentorBullet> Bullet;
    bool ShootsOn = false;
    Ref<SceneObject> enemy;
    float untilShot = 0;  // seconds
};
