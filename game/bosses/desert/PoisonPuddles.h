// Bubbling puddles of acid that last a while, then sink into the ground.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/animation/Curve.h"
#include "game/stage/sound/SoundLoop.h"

class GameObjectPoolManager;

// Visuals and sound only; the damage comes from a separate component.
class PoisonPuddle : public Component {
public:
    PoisonPuddle();
    ~PoisonPuddle() override;

    Template<> _BubblePrefab;
    bool BubblesEnabled = true;
    int MinBubblesAtOneTime = 1, MaxBubblesAtOneTime = 2;
    float MinBubbleSize = 0.7f, MaxBubbleSize = 1.3f;
    float MinWaitTime = 0.15f, MaxWaitTime = 0.4f;  // seconds between bubbles
    float Radius = 0.7f;                            // of the area where they rise
    float BubbleHeight = 0;      // extra height of a bubble per unit from the centre
    float Duration = 4;          // seconds until it sinks
    float LowerSpeed = 1;        // sinking takes 1 / LowerSpeed seconds
    float LowerHeight = 0.002f;  // units per frame at the end of the sinking

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

    virtual bool IsGrowing() const { return false; }
    void SetHarmful(bool hurts);  // turns its colliders on or off

private:
    Routine Bubble();
    Routine DryUp();

    std::unique_ptr<GameObjectPoolManager> _bubblePool;
    SoundLoop bubblingSound;
};

// Spreads out first. Its colliders are off in the template and turn on once it has spread.
class PoisonPuddleNew : public PoisonPuddle {
public:
    Ref<SceneObject> _puddle;  // the part that spreads
    float _puddleRadius = 1;
    float _puddleScaleSpeed = 6;  // fraction of the remaining growth, per second

protected:
    void OnFrame() override;
    bool IsGrowing() const override { return _isPuddleScaling; }

private:
    bool _isPuddleScaling = true;
};
