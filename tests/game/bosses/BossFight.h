// A whole fight against a boss, played by somebody who is ready for its chapter, shoots and steps
// aside. The hero is healed all the time, so that it ends with the boss.
#pragma once

#include "tests/game/Chapters.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

class BossFight : public Room {
public:
    explicit BossFight(const char* boss, Vector3 place = {5.5f, 0, 4}) : Room({}, "Arena_Boss") {
        enemy = Create(TemplateNamed<EnemyBehavior>(boss), place, Quaternion::Euler(0, 180, 0));
        enemy->object->layer = Parameters::BossLayer;
        MakeHeroReadyFor(ChapterOfBoss(boss));
        Hero().Stats()->Level = 100;  // no level-ups
        Stage().EndStageFlag = false;
        Stage().InitializeLevelParameters();
        Stage().StartRoutine(Stage().CheckForEndStage());
        AdvanceFrame();
    }
    // How many seconds it took; infinity when it does not end.
    template <class Watch>
    float Play(Watch watch, float mostSeconds = 120) {
        for (int frame = 0; frame < int(mostSeconds * 60); ++frame) {
            if (Stage().EndStageFlag) return float(frame) / 60;
            Hero().Stats()->CurrentHP = Hero().Stats()->MaxHealth;
            player.AdvanceFrame();
            watch();
        }
        return std::numeric_limits<float>::infinity();
    }

    Ref<EnemyBehavior> enemy;
    ScriptedPlayer player;
};
