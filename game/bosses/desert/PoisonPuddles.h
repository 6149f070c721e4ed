// Bubbling acid: puddles that last a while and sink into the ground, and two ways to bring some.
#pragma once

#include <memory>

#include "engine/Template.h"
#include "engine/animation/Curve.h"
#include "game/stage/sound/SoundLoop.h"

class GameObjectPoolManager;

// Only to be seen and heard; whatever hurts in it stands beside this.
class PoisonPuddle : public Component {
public:
    PoisonPuddle();
    ~PoisonPuddle() override;

    Template<> _BubblePrefab;
    bool BubblesEnabled = true;
    int MinBubblesAtOneTime = 1, MaxBubblesAtOneTime = 2;
    float MinBubbleSize = 0.7f, MaxBubbleSize = 1.3f;
    float MinWaitTime = 0.15f, MaxWaitTime = 0.4f;  // seconds between bubbles
    float Radius = 0.7f;                            // within which they rise ...
    float BubbleHeight = 0;      // ... and how much higher they do so farther out
    float Duration = 4;          // seconds, until it sinks
    float LowerSpeed = 1;        // of its sinking; 1: for a second
    float LowerHeight = 0.002f;  // units a frame, in the end

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

    virtual bool IsGrowing() const { return false; }
    void LetHurt(bool hurts);  // by its colliders

private:
    Routine Bubble();
    Routine DryUp();

    std::unique_ptr<GameObjectPoolManager> _bubblePool;
    SoundLoop bubbling;
};

// Spreads first. Its colliders are off in its template, and wake when it has.
class PoisonPuddleNew : public PoisonPuddle {
public:
    Ref<SceneObject> _puddle;  // what spreads
    float _puddleRadius = 1;
    float _puddleScaleSpeed = 6;  // part of what is missing, a second

protected:
    void OnFrame() override;
    bool IsGrowing() const override { return _isPuddleScaling; }

private:
    bool _isPuddleScaling = true;
};
