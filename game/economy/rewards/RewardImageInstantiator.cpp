#include "game/economy/rewards/RewardImageInstantiator.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"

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
    if (Distance(object->LocalPosition(), end) <= 2) Arrive();
}

void RewardImageMoving::Arrive() {
    CanvasMotion::Pop(*Destination);
    Sound::Play("TopBarCollectCoins");
    if (sender) sender->arrived.Raise();
    object->Destroy();
}

void RewardImageInstantiator::StartInstantiate(const SpriteName& image, int number) {
    for (int i = 0; i < number; ++i) {
        Vector3 offset{float(Chance().Range(-50, 50)), float(Chance().Range(-50, 50)), 0};
        waiting.push_back({image, object->LocalPosition() + offset});
    }
}

void RewardImageInstantiator::StartFrom(const SceneObject& place, const SpriteName& image) {
    waiting.push_back({image, object->Parent()->ToLocal(place.Position())});
}

void RewardImageInstantiator::OnFrame() {
    if (waiting.empty()) return;
    if (_currentTime <= 0) {
        Spray(waiting.front());
        waiting.pop_front();
        _currentTime = TimeToInstantiate;
    }
    _currentTime -= FrameTime();
}

void RewardImageInstantiator::Spray(const QueuedImage& queued) {
    RewardImageMoving* image = Create(RewardImageGO, object->Parent());
    image->object->SetLocalPosition({queued.place.x, queued.place.y, 0});
    image->SetImage(queued.sprite);
    image->Destination = Destination;
    image->sender = this;
}
