// A whole fight against a boss, played by a hero who is equipped for its chapter, shoots and
// dodges. The hero is healed constantly, so that only the boss can die.
#pragma once

#include "tests/game/Chapters.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

class BossFight : public Room {
public:
    explicit BossFight(const char* boss, Vector3 position = {5.5f, 0, 4}) : Room({}, "Arena_Boss") {
        enemy = Create(TemplateNamed<EnemyBehavior>(boss), position, Quaternion::Euler(0, 180, 0));
        enemy->object->layer = Parameters::BossLayer;
        ScaleHeroForChapter(ChapterOfBoss(boss));
        Hero().Stats()->Level = 100;  // no level-ups
        Stage().EndStageFlag = false;
        Stage().InitializeLevelParameters();
        Stage().StartRoutine(Stage().CheckForEndStage());
        AdvanceFrame();
    }
    // Returns the seconds it took, or infinity if the fight didn't end.
    template <class Watch>
    float Play(Watch watch, float maxSeconds = 120) {
        for (int frame = 0; frame < int(maxSeconds * 60); ++frame) {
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
