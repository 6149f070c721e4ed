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

static void Keep(const RunProgress& run) {
    RunReport::SaveOpenRun(
        {{"Stand", WriteRecord(run)}, {"Result", EndScreen::DefeatResult(run.Room)}});
}

static RunProgress LoadSavedRun() {
    RunProgress run;
    const Json kept = RunReport::Open();
    if (!kept.IsNull() && !ReadRecord(run, kept["Stand"])) run.Chapter = 0;
    return run;
}

// Found items are stored only in the result. Throws a JsonError if that is damaged.
static std::vector<std::shared_ptr<Item>> LoadFoundItems() {
    const Json data = RunReport::Open()["Result"]["Data"];
    std::vector<std::shared_ptr<Item>> finds;
    for (auto& record : ReadList<GamesparksData::InventoryItem>(Json::Parse(data["LOOT"].Text())))
        if (auto item = ItemManager::ItemFromRecord(record)) finds.push_back(item);
    for (auto& record : ReadList<GamesparksData::ScrollItemGS>(Json::Parse(data["SCROLLS"].Text())))
        finds.push_back(ItemManager::ScrollsFromRecord(record));
    return finds;
}

static bool CanContinue(const RunProgress& run) {
    auto chapter = GamesparksData::ChapterDataGS.find(run.Chapter);
    auto [least, most] = std::minmax({run.MaxHealth, run.Damage, run.Revives, run.LevelUps,
                                      run.SharedOutCoins, run.BeatenBosses});
    constexpr int much = 1'000'000;
    if (!run.IsPlausible() || least < 0 || most > much || run.LevelUps > run.Level ||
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
    Keep(run);
    return run.PaymentID;
}

void SavedRun::ConfirmPayment() {
    RunProgress run = LoadSavedRun();
    run.PaymentID.clear();
    Keep(run);
}

void SavedRun::Forget() {
    RunReport::SaveOpenRun({});
}

void SavedRun::BeginOtherMode() {
    RunReport::SaveOpenRun({{"Entry", true}});
}

void SavedRun::End() {
    const Json result = RunReport::Open()["Result"];
    if (result["Data"].IsNull()) return Forget();
    RunReport::Send(result);
    RunReport::CreditPendingCoins();
}

static void GiveBackEntry() {
    GamesparksManager::Instance.LogEventRequest("GIVE_BACK_ENTRY", [](const BackendReply& reply) {
        SavedRun::Forget();
        if (IsError(reply, "Give back entry response: ", LogLevel::Info)) return;
        GamesparksData::UserData::Replace(ResponseOf(reply), Need(reply.ScriptData, "CURRENCIES"));
        RunReport::OnRewardsReceived.Raise();
    });
}

std::optional<RunProgress> SavedRun::Waiting() {
    if (RunReport::Open().IsNull()) return {};
    if (RunReport::Open().Has("Entry")) return GiveBackEntry(), std::nullopt;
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

// Loot drops in the first fight from its level on. If the game was closed before it was picked up,
// it drops again.
static bool HasDropped(const LootItemData& loot, int levelsPast) {
    if (!IsFound(*loot.itemToDrop)) return false;
    auto from = SceneControl::LevelsToLoad.begin();
    return std::any_of(from + std::clamp(loot.stageToDrop, 0, levelsPast), from + levelsPast,
                       [](const auto& level) { return level.EnemyConfiguration >= 0; });
}

bool SavedRun::GoOn() {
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
           !RunReport::Open().Has("Stand");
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
        kept = {};
        interrupted.reset();
    }
    if (!interrupted || !Player::Instance || !GameControl::Instance) return;
    interrupted->HeroProgress::GiveBack(*Player::Instance);
    CoinsPerLevelControl::GoOnAfter(interrupted->SharedOutCoins);
    InfoTexts::BeatenBosses = interrupted->BeatenBosses;
    GameControl::Instance->BeginsWithSkill &= interrupted->Room == 1;
    if (interrupted->ExperienceDue > 0) GameControl::Instance->Owe(interrupted->ExperienceDue);
    if (interrupted->IsCleared)
        for (auto* flight : Scenes::FindAll<CinematicCameraControl>()) flight->object->Destroy();
}

void SavedRun::GiveBack(Player& hero) {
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
    run.TakeFrom(hero);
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

// Before the run's first choice of a skill opens, because its cards depend on the hero's skills.
void SavedRun::OnFrame() {
    if (interrupted && IsRecording()) GiveBack(*Player::Instance);
}

void SavedRun::OnLateFrame() {
    if (!interrupted && IsRecording()) Note(*Player::Instance);
    const Player* hero = IsInOtherMode() ? Player::Instance.Get() : nullptr;
    if (!hero || std::exchange(wasDown, hero->PlayerDied) == hero->PlayerDied) return;
    if (!hero->PlayerDied) return BeginOtherMode();
    // The entry fee isn't refunded after a loss.
    RunReport::SaveOpenRun({{"Result", EndScreen::DefeatResult(SceneControl::CurrentScene)}});
}

// True once the hero keeps what he gains, because he can't gain it twice. Never in the first room,
// where the run simply restarts, nor in the last one, which leads to the result.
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

void SavedRun::Note(const Player& hero) {
    bool isFirstFrame = std::exchange(isNewRoom, false), isWon = IsRoomWon();
    // A safe room's encounter appears only after the first frame.
    if (SceneControl::IsInBonusRoom() || (isWon && !isFirstFrame && IsRoomDone())) isDone = true;
    if (isFirstFrame || (isWon && !hero.PlayerDied)) {
        stand = CaptureProgress(hero, isDone);
        stand.IsCleared = isWon && !isDone;
        stand.ExperienceDue = GameControl::Instance->ExperienceDue();
        stand.Luck = isDone ? RunRandom::Luck : luck;
        if (isDone) stand.Luck.IsHeroHurt = IsHurt(hero);
        stand.Luck.WheelSpins = isDone ? 0 : RunRandom::Luck.WheelSpins;
    }
    if (std::exchange(wasDown, hero.PlayerDied) && !hero.PlayerDied) stand.Health = stand.MaxHealth;
    stand.Revives = PlayerData.RemainingRevives - (hero.PlayerDied ? 1 : 0);
    if (stand != kept) Keep(kept = stand);
}
