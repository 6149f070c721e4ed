// Emits reward icons one after another; they drop a little, then rush to where they are counted.
#pragma once

#include <deque>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"

class Image;
class RewardImageInstantiator;

class RewardImageMoving : public Component {
public:
    Ref<SceneObject> Destination;
    Ref<RewardImageInstantiator> sender;

    void SetImage(const SpriteName& image);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Drop();
    void Rise();
    void Arrive();

    Ref<Image> ImageCommponent;
    bool _moveUp = false;
    Vector2 _downDest;
    float _speedIncrese = 0;  // points a second
};

class RewardImageInstantiator : public Component {
public:
    Event<> arrived;  // raised for each icon

    // Both queue behind the icons that are still waiting.
    void StartInstantiate(const SpriteName& image, int number);  // around its own position
    void StartFrom(const SceneObject& place, const SpriteName& image);

protected:
    void OnFrame() override;

private:
    struct QueuedImage {
        SpriteName sprite;
        Vector3 place;  // relative to the object's parent
    };
    void Spray(const QueuedImage& queued);

    Template<RewardImageMoving> RewardImageGO;
    Ref<SceneObject> Destination;
    float TimeToInstantiate = 0.05f;  // seconds

    std::deque<QueuedImage> waiting;
    float _currentTime = 0;
};
