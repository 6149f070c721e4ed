// Sprays pictures of a reward, one after another, around its place; they drop a little and then
// rush to where the reward is counted.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"

class Image;

class RewardImageMoving : public Component {
public:
    Ref<SceneObject> Destination;

    void SetImage(const SpriteName& image);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Drop();
    void Rise();

    Ref<Image> ImageCommponent;
    bool _moveUp = false;
    Vector2 _downDest;
    float _speedIncrese = 0;  // points a second
};

class RewardImageInstantiator : public Component {
public:
    void StartInstantiate(const SpriteName& image, int number);

protected:
    void OnFrame() override;

private:
    void Spray();

    Template<RewardImageMoving> RewardImageGO;
    Ref<SceneObject> Destination;
    float TimeToInstantiate = 0.05f;  // seconds

    SpriteName _imageOfReward;
    int _numberToInstantiate = 0;  // that are still to come
    float _currentTime = 0;
};
