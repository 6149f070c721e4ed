// Keeps a chapter's run when the game is closed. The run is saved whenever the hero enters a room,
// and continuously once the room's fight is won; the player can resume from the last save.
#pragma once

#include <optional>
#include <string>

#include "engine/Component.h"
#include "game/stage/HeroProgress.h"
#include "game/stage/RunLuck.h"

struct RunProgress : HeroProgress {
    int Chapter = 0;
    int Room = 1;                   // where the run resumes; room 1 has no fight
    bool HasComeThere = false;      // has already entered it and seen its cinematic
    bool IsCleared = false;         // but something still awaits him there ...
    float ExperienceDue = 0;        // ... as do this experience and its coins
    RunLuck Luck;                   // as it was when he entered the room, or will be
    std::string PaymentID;          // of the energy, until it is known to be paid
    int MaxHealth = 0, Damage = 0;  // 0: he hasn't entered the first room yet
    int Revives = 1;                // below 0: he is dead for good
    bool HadLastChance = false;     // has used his one rescue from a deadly hit
    int LevelUps = 0;               // skills still to be chosen
    int SharedOutCoins = 0;         // already paid from the run's budget
    int Finds = 0;                  // number of items found, which the result stores
    int BeatenBosses = 0;

    bool operator==(const RunProgress&) const = default;
};

class SavedRun : public Component {
public:
    // Call before paying the energy. Returns the payment's ID, which prevents paying twice.
    static std::string Begin(int chapter);
    static void ConfirmPayment();  // the energy is paid
    static void Forget();          // the run was abandoned, or couldn't be paid
    // Call before paying for another mode: it can't be resumed, so its price is refunded instead.
    static void BeginOtherMode();

    // Returns the run that can be resumed. One that can't be ends here and pays what it has earned.
    static std::optional<RunProgress> Waiting();
    // Call when the run's levels are prepared: the next level to load will be the one where it
    // resumes. False if that is the first one, where a run still has to request its loot.
    static bool GoOn();
    static void End();  // as if he had died there

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void GiveBack(Player& hero);
    Routine OfferLevelUps();
    void Note(const Player& hero);

    static inline std::optional<RunProgress> interrupted;  // until restored to the hero
    RunProgress stand, kept;  // the current state, and the last one saved
    RunLuck luck;             // at the start of this room
    bool isNewRoom = false, isDone = false;
    bool wasDown = false;
};
