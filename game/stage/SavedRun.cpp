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
#include "game/skills/encounters/Encounter.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/EndScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/InfoTexts.h"
#include "game/stage/LootDropController.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(RunProgress, HeroProgress, Chapter, Room, HasComeThere, Luck, PaymentID, MaxHealth, Damage,
         Revives, HadLastChance, LevelUps, SharedOutCoins, Finds, BeatenBosses)
DESCRIBE(SavedRun, Component)
STARTS_OVER(SavedRun, interrupted)

using GamesparksData::PlayerData;

static void Keep(const RunProgress& run) {
    RunReport::KeepOpen(
        {{"Stand", WriteRecord(run)}, {"Result", EndScreen::ResultOfFall(run.Room)}});
}

static RunProgress Kept() {
    RunProgress run;
    const Json kept = RunReport::Open();
    if (!kept.IsNull() && !ReadRecord(run, kept["Stand"])) run.Chapter = 0;
    return run;
}

// What was found stands in the result alone. Throws a JsonError when that is damaged.
static std::vector<std::shared_ptr<Item>> KeptFinds() {
    const Json data = RunReport::Open()["Result"]["Data"];
    std::vector<std::shared_ptr<Item>> finds;
    for (auto& record : ReadList<GamesparksData::InventoryItem>(Json::Parse(data["LOOT"].Text())))
        if (auto item = ItemManager::ItemOf(record)) finds.push_back(item);
    for (auto& record : ReadList<GamesparksData::ScrollItemGS>(Json::Parse(data["SCROLLS"].Text())))
        finds.push_back(ItemManager::ScrollsOf(record));
    return finds;
}

static bool CanGoOn(const RunProgress& run) {
    auto chapter = GamesparksData::ChapterDataGS.find(run.Chapter);
    if (!run.IsPossible() || run.MaxHealth < 0 || run.Revives < 0 || run.LevelUps > run.Level ||
        chapter == GamesparksData::ChapterDataGS.end())
        return false;
    const auto& levels = chapter->second.Levels;
    return run.Room >= 1 && run.Room <= int(levels.size()) && SceneControl::AreThere(levels);
}

// ---- Its beginning and its end ----

std::string SavedRun::Begin(int chapter) {
    RunProgress run;
    run.Chapter = chapter;
    run.PaymentID = Kept().PaymentID;
    if (run.PaymentID.empty()) run.PaymentID = NewID();
    Keep(run);
    return run.PaymentID;
}

void SavedRun::HasBegun() {
    RunProgress run = Kept();
    run.PaymentID.clear();
    Keep(run);
}

void SavedRun::Forget() {
    RunReport::KeepOpen({});
}

void SavedRun::End() {
    const Json result = RunReport::Open()["Result"];
    if (result["Data"].IsNull()) return Forget();
    RunReport::Send(result);
    RunReport::PayCoins();
}

std::optional<RunProgress> SavedRun::Waiting() {
    if (RunReport::Open().IsNull()) return {};
    try {
        RunProgress run = Kept();
        KeptFinds();
        if (CanGoOn(run)) return run;
    } catch (const JsonError& error) {
        LogWarning("A run cannot go on: ", error.what());
    }
    End();
    return {};
}

// ---- Going on ----

// In the first fight from its level on.
static bool HasDropped(const LootItemData& loot, int room) {
    const auto& levels = SceneControl::LevelsToLoad;
    auto past = levels.begin() + room - 1;
    return std::any_of(levels.begin() + std::clamp(loot.stageToDrop, 0, room - 1), past,
                       [](const auto& level) { return level.EnemyConfiguration >= 0; });
}

bool SavedRun::GoOn() {
    RunProgress run = Kept();
    if (run.MaxHealth == 0) return false;
    interrupted = run;
    RunDraw::Luck = run.Luck;
    ItemManager::playthroughPickedUpLoot = KeptFinds();
    LootDropController::ConfigureLootDropList();
    std::erase_if(LootDropController::LootToDrop,
                  [&](const LootItemData& loot) { return HasDropped(loot, run.Room); });
    SceneControl::Instance->GoOnIn(run.Room, run.HasComeThere);
    return run.Room > 1;
}

void SavedRun::OnEnable() {
    Scenes::loaded.Add(this, &SavedRun::OnSceneLoaded);
}
void SavedRun::OnDisable() {
    Scenes::loaded.Remove(this, &SavedRun::OnSceneLoaded);
}

void SavedRun::OnSceneLoaded(const std::string&) {
    isNewRoom = true;
    isDone = wasDown = false;
    luck = RunDraw::Luck;
    if (SceneControl::CurrentScene == 0) {
        kept = {};
        interrupted.reset();
    }
    if (!interrupted || !Player::Instance || !GameControl::Instance) return;
    interrupted->HeroProgress::GiveBack(*Player::Instance);
    CoinsPerLevelControl::GoOnAfter(interrupted->SharedOutCoins);
    InfoTexts::BeatenBosses = interrupted->BeatenBosses;
    GameControl::Instance->BeginsWithSkill &= interrupted->Room == 1;
}

void SavedRun::GiveBack(Player& hero) {
    const RunProgress run = *std::exchange(interrupted, {});
    run.GiveBackSkills(hero);
    PlayerParameters& stats = *hero.Stats();
    stats.MaxHealth = run.MaxHealth;
    stats.CurrentHP = std::clamp(run.Health, 1, stats.MaxHealth);
    stats.CurrentDamage = run.Damage;
    hero.LastChance = run.HadLastChance;
    PlayerData.RemainingRevives = run.Revives;
    ExperienceLevelController::Instance->LevelUpCounter = run.LevelUps;
    StartRoutine(OfferLevelUps());
}

Routine SavedRun::OfferLevelUps() {
    do co_await Seconds(1);
    while (IsStagePaused());
    if (auto& levelUps = ExperienceLevelController::Instance)
        levelUps->LevelUpScreenInitialization();
}

// ---- Taking notes ----

static RunProgress StandOf(const Player& hero, bool isRoomDone) {
    RunProgress run;
    run.TakeFrom(hero);
    run.Chapter = GameSettings::ChapterToPlayID;
    run.Room = SceneControl::CurrentScene + (isRoomDone ? 1 : 0);
    run.HasComeThere = !isRoomDone;
    run.MaxHealth = hero.Stats()->MaxHealth;
    run.Damage = hero.Stats()->LastingDamage();
    run.HadLastChance = hero.LastChance;
    run.LevelUps = ExperienceLevelController::Instance->LevelUpCounter;
    run.SharedOutCoins = CoinsPerLevelControl::SharedOut();
    run.Finds = int(ItemManager::playthroughPickedUpLoot.size());
    run.BeatenBosses = InfoTexts::BeatenBosses;
    return run;
}

static bool IsNoted() {
    return GameSettings::SaveProgressEnabled && SceneControl::CurrentScene > 0 && IsSignedIn() &&
           !IsInTutorial() && !ScreenControl::DefeatOrVictory && !CinematicScene::Instance;
}

void SavedRun::OnLateFrame() {
    const Player* hero = Player::Instance.Get();
    bool isReady = hero && hero->HasStarted() && ExperienceLevelController::Instance;
    if (!isReady || !IsNoted()) return;
    if (interrupted) GiveBack(*Player::Instance);
    Note(*hero);
}

// Whatever waits there for the hero still does. A fight's level-ups go along, and the last room is
// followed by the run's result.
bool SavedRun::IsRoomDone() const {
    if (SceneControl::CurrentScene == 1 || SceneControl::IsLastLevel()) return false;
    if (SceneControl::IsInBonusRoom()) return true;
    if (!GameControl::Instance->EndStageFlag) return false;
    auto encounters = Scenes::FindAll<Encounter>();
    return encounters.empty() || std::ranges::any_of(encounters, &Encounter::IsDone);
}

void SavedRun::Note(const Player& hero) {
    bool isFirstFrame = std::exchange(isNewRoom, false);  // what waits there may come after it
    isDone = isDone || (!isFirstFrame && IsRoomDone());
    bool isFighting = !GameControl::Instance->EndStageFlag;
    if (isFirstFrame || (isDone && !isFighting && !hero.PlayerDied))
        stand = StandOf(hero, isDone), stand.Luck = isDone ? RunDraw::Luck : luck;
    if (std::exchange(wasDown, hero.PlayerDied) && !hero.PlayerDied) stand.Health = stand.MaxHealth;
    stand.Revives = PlayerData.RemainingRevives - (hero.PlayerDied ? 1 : 0);
    if (stand != kept) Keep(kept = stand);
}
