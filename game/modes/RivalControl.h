// What last man standing and the duel have in common: a player who falls has lost at once, and the
// last one standing wins. Equipment doesn't count, and nobody waits for a player who leaves the
// game.
#pragma once

#include "game/stage/GameControl.h"

class RivalControl : public GameControl {
public:
    static constexpr int Health = 1000;  // the same for all players

    int RivalsLeft() const;              // still standing, including the bot
    void BeginFight(float secondsLate);  // behind the other players

    void SetMultiplayerPlayerPosition() override;
    void DoOnDeath() override;
    bool IsStageFinished() const override;
    void OnStageEnd() override;
    int FinalPlace(bool) const override { return place; }
    bool IsEquipmentEnabled() const override { return false; }
    bool AreRivals() const override { return true; }
    bool OffersSkills() const override { return false; }
    bool HasRevives() const override { return false; }
    bool AskBotForHelp() override { return false; }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;
    EndScreen* PendingResultScreen() const override;

    void Lose();

    bool isShared = false;  // with another human player
    RoutineHandle defeat;   // shows the death screen a moment later

private:
    Routine ShowDefeat();
    Routine ShowVictory();

    std::vector<Ref<SceneObject>> playerStartPoints;  // in the order of the room's players
    bool hasRival = false;
    int place = 0;  // 0 for the winner
};
