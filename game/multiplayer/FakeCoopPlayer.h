// The bot partner that stands in when nobody joins.
#pragma once

#include "game/combat/PlayerBehavior.h"

class FakeCoopBrain;

class FakeCoopPlayer : public PlayerBehavior {
public:
    static inline Ref<FakeCoopPlayer> Instance;

    bool FakeCoopPlayerDied = false;
    int NumberOfLifes = 0;
    bool RevivingPlayer = false;
    bool LevelingUp = false;  // may choose a skill
    int IndexInList = 0;      // in ResourcesManager::FakeCoopPlayers
    Ref<FakeCoopBrain> Brain;

    void AddThreatToDictionary(SceneObject*, const char*, SceneObject*, Vector3) {}
    void SetHPAndDamage() {}
    void ReviveCoopFakePlayer() {}
    void SelectSkill(int) {}  // so many for itself
};
