#include "game/level/traps/Watchfires.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(Watchfires, Component, Ember, patience)

static EnemyBehavior* AnyEnemy() {
    for (auto& [object, enemy] : Roster::Present->EnemyDictionary)
        if (enemy) return enemy.Get();
    return nullptr;
}

void Watchfires::OnFrame() {
    constexpr float step = 0.8f;  // moving this far ends a rest
    Player* hero = Player::Instance.Get();
    if (IsStagePaused() || !hero || hero->PlayerDied) return;
    Vector3 place = hero->object->Position();
    if (Distance(place, restsAt) > step) {
        restsAt = place;
        rested = 0;
    }
    EnemyBehavior* master = AnyEnemy();
    if (!master || (rested += FrameTime()) < patience) return;
    rested = patience / 2;  // the next one comes sooner
    Throw(*master, place);
}

// Throws from the farthest torch, so that the player sees it coming.
void Watchfires::Throw(EnemyBehavior& master, Vector3 place) const {
    auto distance = [&](const SceneObject* torch) { return Distance(torch->Position(), place); };
    const SceneObject& torch = **std::ranges::max_element(object->Children(), {}, distance);
    LobbedShot* thrown = Create(Ember, torch.Position());
    thrown->SetOwner(&master);
    thrown->SetDestination(place);
    Sound::Play("TornadoRider_Fireball");
}
