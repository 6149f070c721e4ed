#include "game/stage/SavedRun.h"

#include "engine/Crypto.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/items/ItemManager.h"
#include "game/services/InTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/encounters/Encounter.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/EndScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/InfoTexts.h"
#include "game/stage/LootDropController.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(RunProgress, HeroProgress, Chapter, Room, HasComeThere, IsCleared, ExperienceDue, Luck,
         PaymentID, MaxHealth, Damage, Revives, HadLastChance, LevelUps, SharedOutCoins, Finds,
         BeatenBosses)
DESCRIBE(SavedRun, Component)
STARTS_OVER(SavedRun, interrupted)

using GamesparksData::PlayerData;

static void Save(const RunProgress& run) {
    RunReport::SaveOpenRun(
        {{"Stand", WriteRecord(run)}, {"Result", EndScreen::DefeatResult(run.Room)}});
}

static RunProgress LoadSavedRun() {
    RunProgress run;
    const Json saved = RunReport::LoadOpenRun();
    if (!saved.IsNull() && !ReadRecord(run, saved["Stand"])) run.Chapter = 0;
    return run;
}

// Found items are stored only in the result. Throws a JsonError if that is damaged.
static std::vector<std::shared_ptr<Item>> LoadFoundItems() {
    const Json data = RunReport::LoadOpenRun()["Result"]["Data"];
    std::vector<std::shared_ptr<Item>> finds;
    for (auto& record : ReadList<GamesparksData::InventoryItem>(Json::Parse(data["LOOT"].Text())))
        if (auto item = ItemManager::ItemFromRecord(record)) finds.push_back(item);
    for (auto& record : ReadList<GamesparksData::ScrollItemGS>(Json::Parse(data["SCROLLS"].Text())))
        finds.push_back(ItemManager::ScrollsFromRecord(record));
    return finds;
}

static bool CanContinue(const RunProgress& run) {
    auto chapter = GamesparksData::ChapterDataGS.find(run.Chapter);
    auto [minimum, maximum] = std::minmax({run.MaxHealth, run.Damage, run.Revives, run.LevelUps,
                                           run.SharedOutCoins, run.BeatenBosses});
    constexpr int limit = 1'000'000;
    if (!run.IsPlausible() || minimum < 0 || maximum > limit || run.LevelUps > run.Level ||
        chapter == GamesparksData::ChapterDataGS.end())
        return false;
    const auto& levels = chapter->second.Levels;
    return run.Room >= 1 && run.Room <= int(levels.size()) && SceneControl::DoLevelsExist(levels);
}

// ---- Beginning and ending a run ----

std::string SavedRun::Begin(int chapter) {
    RunProgress run;
    run.Chapter = chapter;
    run.PaymentID = LoadSavedRun().PaymentID;
    if (run.PaymentID.empty()) run.PaymentID = NewID();
    Save(run);
    return run.PaymentID;
}

void SavedRun::ConfirmPayment() {
    RunProgress run = LoadSavedRun();
    run.PaymentID.clear();
    Save(run);
}

void SavedRun::Forget() {
    RunReport::SaveOpenRun({});
}

void SavedRun::BeginOtherMode() {
    RunReport::SaveOpenRun({{"Entry", NewID()}});  // tells it apart from one being refunded
}

void SavedRun::End() {
    const Json result = RunReport::LoadOpenRun()["Result"];
    if (result["Data"].IsNull()) return Forget();
    RunReport::Send(result);
    RunReport::CreditPendingCoins();
}

static void RefundEntryFee() {
    auto onRefunded = [refunded = RunReport::LoadOpenRun()](const BackendReply& reply) {
        // The player may have chosen another run while waiting for the reply.
        bool isLast = RunReport::LoadOpenRun() == refunded;
        if (isLast) SavedRun::Forget();
        if (IsError(reply, "Give back entry response: ", LogLevel::Info)) return;
        GamesparksData::UserData::Replace(ResponseOf(reply),
                                          GetRequired(reply.ScriptData, "CURRENCIES"));
        if (isLast) RunReport::OnRewardsReceived.Raise();
    };
    GamesparksManager::Instance.LogEventRequest("GIVE_BACK_ENTRY", onRefunded);
}

void SavedRun::GiveBackEntry() {
    if (RunReport::LoadOpenRun().Has("Entry")) RefundEntryFee();
}

std::optional<RunProgress> SavedRun::FindResumable() {
    if (RunReport::LoadOpenRun().IsNull()) return {};
    if (RunReport::LoadOpenRun().Has("Entry")) return RefundEntryFee(), std::nullopt;
    try {
        RunProgress run = LoadSavedRun();
        LoadFoundItems();
        if (CanContinue(run)) return run;
    } catch (const JsonError& error) {
        LogWarning("Cannot resume the saved run: ", error.what());
    }
    End();
    return {};
}

// ---- Resuming a run ----

static bool IsFound(const Item& item) {
    return std::ranges::any_of(ItemManager::playthroughPickedUpLoot, [&](auto& found) {
        return found->ID == item.ID && found->LocalID == item.LocalID;
    });
}

// Each piece of loot drops in the first fight at or after its own level. If the game was closed
// before the hero picked it up, it drops again.
static bool HasDropped(const LootItemData& loot, int levelsPast) {
    if (!IsFound(*loot.itemToDrop)) return false;
    auto from = SceneControl::LevelsToLoad.begin();
    return std::any_of(from + std::clamp(loot.stageToDrop, 0, levelsPast), from + levelsPast,
                       [](const auto& level) { return level.EnemyConfiguration >= 0; });
}

bool SavedRun::Resume() {
    RunProgress run = LoadSavedRun();
    if (run.MaxHealth == 0) return false;
    interrupted = run;
    RunRandom::Luck = run.Luck;
    if (run.Luck.HasHadPortal) GamesparksData::SpinningWheelData::ReduceChanceForBonusLevels();
    ItemManager::playthroughPickedUpLoot = LoadFoundItems();
    LootDropController::ConfigureLootDropList();
    int levelsPast = run.Room - (run.IsCleared ? 0 : 1);
    std::erase_if(LootDropController::LootToDrop,
                  [&](const LootItemData& loot) { return HasDropped(loot, levelsPast); });
    SceneControl::CurrentScene = run.Room - 1;
    GamesparksData::LevelData& next = SceneControl::LevelsToLoad[size_t(run.Room - 1)];
    if (run.HasComeThere) next.CinematicScene.clear();
    if (run.IsCleared) next.EnemyConfiguration = -1;
    return run.Room > 1;
}

// Single player only: leaving a partner or a rival counts as a loss. Rooms started by developers
// must not replace a run that is waiting to be resumed.
static bool IsInOtherMode() {
    return SceneControl::CurrentLevel() && !GameSettings::SaveProgressEnabled &&
           GameSettings::IsSinglePlayer() && !ScreenControl::DefeatOrVictory &&
           !RunReport::LoadOpenRun().Has("Stand");
}

void SavedRun::OnEnable() {
    Scenes::loaded.Add(this, &SavedRun::OnSceneLoaded);
}
void SavedRun::OnDisable() {
    Scenes::loaded.Remove(this, &SavedRun::OnSceneLoaded);
}

static bool IsHurt(const Player& hero) {
    return hero.Stats()->CurrentHP < hero.Stats()->MaxHealth;
}

void SavedRun::OnSceneLoaded(const std::string&) {
    isNewRoom = true;
    isDone = wasDown = false;
    const Player* hero = Player::Instance.Get();
    if (!interrupted) {
        RunRandom::Luck.IsHeroHurt = hero && hero->HasStarted() && IsHurt(*hero);
        RunRandom::Luck.WheelSpins = 0;
    }
    luck = RunRandom::Luck;
    if (IsInOtherMode()) BeginOtherMode();
    if (SceneControl::CurrentScene == 0) {
        saved = {};
        interrupted.reset();
    }
    if (!interrupted || !Player::Instance || !GameControl::Instance) return;
    interrupted->HeroProgress::Restore(*Player::Instance);
    CoinsPerLevelControl::RestoreCoinsGiven(interrupted->SharedOutCoins);
    InfoTexts::BeatenBosses = interrupted->BeatenBosses;
    GameControl::Instance->BeginsWithSkill &= interrupted->Room == 1;
    if (interrupted->ExperienceDue > 0)
        GameControl::Instance->AddExperienceDue(interrupted->ExperienceDue);
    if (interrupted->IsCleared)
        for (auto* flight : Scenes::FindAll<CinematicCameraControl>()) flight->object->Destroy();
}

void SavedRun::Restore(Player& hero) {
    const RunProgress run = *std::exchange(interrupted, {});
    run.RestoreSkills(hero);
    PlayerParameters& stats = *hero.Stats();
    stats.MaxHealth = run.MaxHealth;
    stats.CurrentHP = std::clamp(run.Health, 1, stats.MaxHealth);
    stats.CurrentDamage = run.Damage;
    hero.LastChance = run.HadLastChance;
    if (run.Room > 1) NewLevelUpScreenRegular::Instance->WatchAdButtonOFF();  // first choice only
    PlayerData.RemainingRevives = run.Revives;
    ExperienceLevelController::Instance->LevelUpCounter += run.LevelUps;  // a fight may add some
    StartRoutine(OfferLevelUps());
}

Routine SavedRun::OfferLevelUps() {
    do co_await Seconds(1);
    while (IsStagePaused());
    if (auto& levelUps = ExperienceLevelController::Instance)
        levelUps->LevelUpScreenInitialization();
}

// ---- Saving the run ----

static RunProgress CaptureProgress(const Player& hero, bool isRoomDone) {
    RunProgress run;
    run.Capture(hero);
    run.Chapter = GameSettings::ChapterToPlayID;
    run.Room = SceneControl::CurrentScene + (isRoomDone ? 1 : 0);
    run.HasComeThere = !isRoomDone;
    run.MaxHealth = hero.Stats()->MaxHealth;
    run.Damage = hero.Stats()->DamageWithoutPowerups();
    run.HadLastChance = hero.LastChance;
    run.LevelUps = ExperienceLevelController::Instance->LevelUpCounter;
    run.SharedOutCoins = CoinsPerLevelControl::TotalCoinsGiven();
    run.Finds = int(ItemManager::playthroughPickedUpLoot.size());
    run.BeatenBosses = InfoTexts::BeatenBosses;
    return run;
}

static bool IsRecording() {
    const Player* hero = Player::Instance.Get();
    return hero && hero->HasStarted() && ExperienceLevelController::Instance &&
           GameSettings::SaveProgressEnabled && SceneControl::CurrentScene > 0 && IsSignedIn() &&
           !IsInTutorial() && !ScreenControl::DefeatOrVictory && !CinematicScene::Instance;
}

// Restores the hero before the run's first skill choice opens, because the cards it offers depend
// on his skills.
void SavedRun::OnFrame() {
    if (interrupted && IsRecording()) Restore(*Player::Instance);
}

void SavedRun::OnLateFrame() {
    if (!interrupted && IsRecording()) Record(*Player::Instance);
    const Player* hero = IsInOtherMode() ? Player::Instance.Get() : nullptr;
    if (!hero || std::exchange(wasDown, hero->PlayerDied) == hero->PlayerDied) return;
    if (!hero->PlayerDied) return BeginOtherMode();
    // The entry fee isn't refunded after a loss.
    RunReport::SaveOpenRun({{"Result", EndScreen::DefeatResult(SceneControl::CurrentScene)}});
}

// True once the fight is won: from then on the hero's gains are saved, since he can't earn them
// again after resuming. Never in the first room, where the run simply restarts, nor in the last
// one, which leads to the result.
static bool IsRoomWon() {
    const GameControl& stage = *GameControl::Instance;
    if (SceneControl::IsInBonusRoom())  // only now and then, because each save takes some disk time
        return stage.EndStageFlag || FrameNumber() % 60 == 0;
    return SceneControl::CurrentScene > 1 && !SceneControl::IsLastLevel() &&
           (stage.EndStageFlag || stage.ExperienceDue() > 0);
}

// False if something in the room still awaits the hero, or if the player is being asked something.
// Only level-up choices carry over to the next room.
static bool IsRoomDone() {
    if (!GameControl::Instance->EndStageFlag) return false;
    auto encounters = Scenes::FindAll<Encounter>();
    if (std::ranges::any_of(encounters, &Encounter::IsDone)) return true;
    bool isAsked = ScreenControl::Instance->HasOpenQuestion();
    return encounters.empty() && (!isAsked || ExperienceLevelController::IsLevelUpPending());
}

void SavedRun::Record(const Player& hero) {
    bool isFirstFrame = std::exchange(isNewRoom, false), isWon = IsRoomWon();
    // A safe room's encounter appears only after the first frame.
    if (SceneControl::IsInBonusRoom() || (isWon && !isFirstFrame && IsRoomDone())) isDone = true;
    if (isFirstFrame || (isWon && !hero.PlayerDied)) {
        current = CaptureProgress(hero, isDone);
        current.IsCleared = isWon && !isDone;
        current.ExperienceDue = GameControl::Instance->ExperienceDue();
        current.Luck = isDone ? RunRandom::Luck : luck;
        if (isDone) current.Luck.IsHeroHurt = IsHurt(hero);
        current.Luck.WheelSpins = isDone ? 0 : RunRandom::Luck.WheelSpins;
    }
    if (std::exchange(wasDown, hero.PlayerDied) && !hero.PlayerDied)
        current.Health = current.MaxHealth;
    current.Revives = PlayerData.RemainingRevives - (hero.PlayerDied ? 1 : 0);
    if (current != saved) Save(saved = current);
}
