// The players in the current run: everyone whom enemies may target.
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
    std::vector<Ref<FakePlayer>> FakePlayers;  // the other human player
    std::vector<Ref<FakeCoopPlayer>> FakeCoopPlayers;
    Ref<class MPMatch> MPMatch;  // multiplayer only

    SpriteName DiamondsIcon, DiamondsBackground, HealIcon;  // for rewards
    Template<> PlayerMine;                                  // shows the partner's mines

    static bool IsPartnerDead();  // the other human player, until revived
    Rect* HealthBarParent();      // the layer of bars and floating texts

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine FindPlayers();
    Ref<Rect> _healthBarParent;
};
