// Who plays in the present run: everybody whom enemies may choose as their target.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"

class FakeCoopPlayer;
class FakePlayer;
class MPMatch;
class PlayerObservable;
class Rect;

class ResourcesManager : public Component {
public:
    static inline Ref<ResourcesManager> Instance;

    std::vector<Ref<PlayerObservable>> AllPlayers;
    std::vector<Ref<FakePlayer>> FakePlayers;  // of the other human player
    std::vector<Ref<FakeCoopPlayer>> FakeCoopPlayers;
    Ref<class MPMatch> MPMatch;  // while two play

    SpriteName DiamondsIcon, DiamondsBackground, HealIcon;  // of rewards
    Template<> PlayerMine;                                  // shows the partner's mines

    static bool IsPartnerDead();  // the other human player, until somebody revives him
    Rect* HealthBarParent();      // the layer of bars and floating texts

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine FindPlayers();
    Ref<Rect> _healthBarParent;
};
