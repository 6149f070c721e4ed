// The steps in which the mentor shows the player what to do.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/onboarding/Tutorial.h"

class MentorBullet;

class TutorialMentorMove : public Tutorial {
public:
    void DoTutorial() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector2 Destination;  // x and z
    Vector3 target;
    bool isMoving = false;
};

class TutorialMentorRotate : public Tutorial {
public:
    void DoTutorial() override;

protected:
    void OnFrame() override;

private:
    Vector2 LookAt;  // x and z
    Quaternion target;
    bool isTurning = false;
};

// Until the enemy whom he faces is beaten. Or the next step begins at once, and he shoots on until
// nobody is left.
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
    bool isShooting = false;
    float untilShot = 0;  // seconds
};

class TutorialMentorFixedShoot : public Tutorial {
public:
    void DoTutorial() override { isShooting = true; }

protected:
    void OnFrame() override;

private:
    Template<MentorBullet> Bullet;
    int NumberOfShoots = 0;
    bool isShooting = false;
    float untilShot = 0;  // seconds
};
