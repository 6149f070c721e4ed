// Signs on the ground that warn the player.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"

// Shows where something comes down: fades in as it comes closer and is gone when it is.
class LandingMarker : public Component {
public:
    float EndsAt = 0;  // part of the way left at which it goes; thrown things end it themselves

    void Follow(SceneObject* coming);

protected:
    void OnFrame() override;

private:
    float WayLeft() const;
    Ref<SceneObject> coming;
    float start = 0;
};
LandingMarker* MarkLanding(const Template<>& marker, Vector3 place, SceneObject* coming);

// On a line that lies forward: it ends where the arena does, however it turns.
class EndsAtWall : public Component {
    void OnFrame() override;
};

// On what an animator moves: it stands still while the stage is paused.
class WaitsInPauses : public Component {
protected:
    void OnFrame() override;
};

// A circle under an enemy, whichever it is told to follow.
class RedCircle : public Component {
public:
    static inline Ref<RedCircle> Instance;
    void SetEnemyTransform(SceneObject* enemy);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<SceneObject> _enemyTransformPosition;
};
