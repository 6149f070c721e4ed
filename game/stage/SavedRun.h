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
    int Room = 1;               // where the run resumes; room 1 has no fight
    bool HasComeThere = false;  // the hero has already entered that room and seen its cinematic
    bool IsCleared = false;     // its fight is won, but something in the room still awaits him
    float ExperienceDue = 0;    // of that fight, if it hasn't paid yet; its coins are due as well
    RunLuck Luck;               // as it was, or will be, when he enters the room
    std::string PaymentID;      // of the energy payment, until the backend has confirmed it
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
    // Call before requesting another run: refunds one that the backend hasn't confirmed yet.
    static void GiveBackEntry();

    // Returns the run that can be resumed. A saved run that can't be resumed is ended here, and
    // pays what it has earned.
    static std::optional<RunProgress> FindResumable();
    // Call once the run's levels are prepared: makes the room where the run resumes the next one to
    // load. Returns false if that is the first room, where the run still has to request its loot.
    static bool Resume();
    static void End();  // as if the hero had died in that room

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void Restore(Player& hero);
    Routine OfferLevelUps();
    void Record(const Player& hero);

    static inline std::optional<RunProgress> interrupted;  // until restored to the hero
    RunProgress current, saved;  // the current state, and the last one saved
    RunLuck luck;                // at the start of this room
    bool isNewRoom = false, isDone = false;
    bool wasDown = false;
};
