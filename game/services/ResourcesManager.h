// Who plays in the present run: everybody whom enemies may choose as their target.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class FakeCoopPlayer;
class FakePlayer;
class PlayerObservable;
class Rect;

class ResourcesManager : public Component {
public:
    static inline Ref<ResourcesManager> Instance;

    std::vector<Ref<PlayerObservable>> AllPlayers;
    std::vector<Ref<FakePlayer>> FakePlayers;  // of the other human player
    std::vector<Ref<FakeCoopPlayer>> FakeCoopPlayers;

    Rect* HealthBarParent();  // the layer of bars and floating texts

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine FindPlayers();
    Ref<Rect> _healthBarParent;
};
