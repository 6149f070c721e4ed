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
    Vector3 heroPosition = hero->object->Position();
    if (Distance(heroPosition, restPosition) > step) {
        restPosition = heroPosition;
        restTime = 0;
    }
    EnemyBehavior* owner = AnyEnemy();
    if (!owner || (restTime += FrameTime()) < patience) return;
    restTime = patience / 2;  // the next ember comes sooner
    Throw(*owner, heroPosition);
}

// Throws from the farthest torch, so that the player sees it coming.
void Watchfires::Throw(EnemyBehavior& owner, Vector3 heroPosition) const {
    auto distance = [&](const SceneObject* torch) {
        return Distance(torch->Position(), heroPosition);
    };
    const SceneObject& torch = **std::ranges::max_element(object->Children(), {}, distance);
    LobbedShot* ember = Create(Ember, torch.Position());
    ember->SetOwner(&owner);
    ember->SetDestination(heroPosition);
    Sound::Play("TornadoRider_Fireball");
}
