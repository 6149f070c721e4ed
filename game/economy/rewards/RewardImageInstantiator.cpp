#include "game/economy/rewards/RewardImageInstantiator.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"

DESCRIBE(RewardImageMoving, Component, ImageCommponent)
DESCRIBE(RewardImageInstantiator, Component, RewardImageGO, Destination, TimeToInstantiate)

static Vector2 Flat(Vector3 place) {
    return {place.x, place.y};
}

void RewardImageMoving::SetImage(const SpriteName& image) {
    ImageCommponent->sprite = image;
}

void RewardImageMoving::OnFirstFrame() {
    _downDest = Flat(object->LocalPosition()) - Vector2{0, 50};
}

void RewardImageMoving::OnFrame() {
    if (!Destination) return object->Destroy();
    _moveUp ? Rise() : Drop();
}

void RewardImageMoving::Drop() {
    Vector2 place = Lerp(Flat(object->LocalPosition()), _downDest, 3 * FrameTime());
    object->SetLocalPosition({place.x, place.y, 0});
    _moveUp = Distance(place, _downDest) <= 5;
}

void RewardImageMoving::Rise() {
    _speedIncrese += 350;
    Vector3 end = object->Parent()->ToLocal(Destination->Position());
    end.z = 0;
    object->SetLocalPosition(
        MoveTowards(object->LocalPosition(), end, _speedIncrese * FrameTime()));
    if (Distance(object->LocalPosition(), end) <= 2) object->Destroy();
}

void RewardImageInstantiator::StartInstantiate(const SpriteName& image, int number) {
    _imageOfReward = image;
    _numberToInstantiate = number;
}

void RewardImageInstantiator::OnFrame() {
    if (_numberToInstantiate <= 0) return;
    if (_currentTime <= 0) Spray();
    _currentTime -= FrameTime();
}

void RewardImageInstantiator::Spray() {
    RewardImageMoving* image = Create(RewardImageGO, object->Parent());
    Vector2 place = Flat(object->LocalPosition());
    place.x += float(Chance().Range(-50, 50));
    place.y += float(Chance().Range(-50, 50));
    image->object->SetLocalPosition({place.x, place.y, 0});
    image->SetImage(_imageOfReward);
    image->Destination = Destination;
    _currentTime = TimeToInstantiate;
    --_numberToInstantiate;
}
