// A chapter's run outlives the game. It is noted whenever the hero comes into a room, and all the
// time once its fight is won; whoever's game ends meanwhile goes on from that note.
#pragma once

#include <optional>
#include <string>

#include "engine/Component.h"
#include "game/stage/HeroProgress.h"
#include "game/stage/RunLuck.h"

struct RunProgress : HeroProgress {
    int Chapter = 0;
    int Room = 1;                   // where he goes on; 1 is the one without a fight
    bool HasComeThere = false;      // and heard what its boss says before
    bool IsCleared = false;         // but something still waits there for him ...
    float ExperienceDue = 0;        // ... as well as this, and its coins
    RunLuck Luck;                   // as it was when he came, or will be
    std::string PaymentID;          // of the energy, as long as nobody knows whether it was paid
    int MaxHealth = 0, Damage = 0;  // none: he has not set foot in the first room
    int Revives = 1;                // below 0: he has fallen for good
    bool HadLastChance = false;     // the one rescue from a deadly hit
    int LevelUps = 0;               // still to be chosen
    int SharedOutCoins = 0;         // of the run's budget
    int Finds = 0;                  // which stand in the run's result
    int BeatenBosses = 0;

    bool operator==(const RunProgress&) const = default;
};

class SavedRun : public Component {
public:
    // Before its energy is asked for. What the payment is called: asked for again, it is paid once.
    static std::string Begin(int chapter);
    static void HasBegun();  // it is paid
    static void Forget();    // it was left, or could not be paid
    // Before another game is paid for. Nobody goes on there, but has back what he has paid.
    static void BeginOther();

    // The one that can be gone on with. One that cannot ends, and brings what it has brought.
    static std::optional<RunProgress> Waiting();
    // Its levels are prepared: the next one to load is where he goes on. False when that is the
    // first one, where a run finds out what it will drop.
    static bool GoOn();
    static void End();  // as if he had fallen there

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

    static inline std::optional<RunProgress> interrupted;  // until the hero has it back
    RunProgress stand, kept;                               // how he would go on, and how he can
    RunLuck luck;                                          // when this room began
    bool isNewRoom = false, isDone = false;
    bool wasDown = false;
};
