#include <cstdio>
#include <random>

#include "app/Options.h"
#include "app/Play.h"
#include "app/PlayerCopy.h"
#include "engine/Content.h"
#include "engine/Developer.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Saves.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/Steps.h"
#include "engine/TemplateCopier.h"
#include "engine/rendering/Window.h"
#include "game/combat/EnemyBehavior.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/GenericPopup.h"
#include "game/services/PageTrial.h"
#include "game/stage/RoomTrial.h"
#include "standins/Standins.h"

static std::vector<Template<>> FindEnemies(const std::vector<std::string>& names) {
    std::vector<Template<>> enemies;
    for (const std::string& name : names) {
        const SceneObject* enemy =
            Content::FindFile("templates", name) ? Original(TemplateNamed(name)) : nullptr;
        if (!enemy || !enemy->Get<EnemyBehavior>())
            throw std::runtime_error("there is no enemy \"" + name + "\"");
        enemies.push_back(TemplateNamed(name));
    }
    return enemies;
}

static void Begin(const Options& options) {
    if (!options.page.empty()) return PageTrial::Start(options.page);
    bool isRoom = RoomTrial::IsRoom(options.scene);
    if (!isRoom && !options.isTogether && !options.hasBot) {
        if (options.enemies)
            throw std::runtime_error("--enemies needs a room, which this scene is not: \"" +
                                     options.scene + '"');
        return Scenes::Load(options.scene);
    }
    if (!options.weather.empty()) RoomTrial::weather = options.weather;
    std::optional<std::vector<Template<>>> enemies;
    if (options.enemies) enemies = FindEnemies(*options.enemies);
    std::vector<std::string> rooms{"Jungle_Clearing", "Jungle_Stones", "Jungle_Batteries"};
    if (isRoom) rooms = {options.scene};
    if (options.isTogether)
        RoomTrial::StartTogether(std::move(rooms), std::move(enemies));
    else if (options.hasBot)
        RoomTrial::StartWithBot(std::move(rooms), std::move(enemies));
    else
        RoomTrial::Start(options.scene, std::move(enemies));
}

static void Run(const Options& options) {
    SetLogLevel(options.log);
    if (options.isRelay) return RunRelay(options.relay, options.endsWhenEmpty);
    Developer::isOn = options.isDeveloper;
    std::optional<PlayerCopy> player;
    if (!options.data.empty() && options.player.empty())
        SetDataFolder(options.data);
    else if (!options.player.empty() || options.isTogether)  // the default folder may be in use
        SetDataFolder(player.emplace(options.player).folder);
    ClaimDataFolder();
    Preferences::Reload();
    if (player) {
        StoreFinishedTutorial();
        // Otherwise each new folder would start with the terms of service and a benchmark.
        for (const char* key : {"TermsOfService", "Quality"}) Preferences::SetInt(key, 1);
    }
    if (options.hasLessons) ReopenMenuLessons();
    Chance().Seed(options.seed.value_or(std::random_device()()));
    if (!options.input.empty()) Input::PlayScript(options.input);
    if (!FindScene(options.scene))
        throw std::runtime_error("there is no scene \"" + options.scene + "\", or it has errors");

    bool isUnattended = options.isHeadless || !Window::HasDisplay();
    StartStandins(options.relay, {.isUnattended = isUnattended, .answers = options.answers},
                  options.seed);
    Begin(options);
    Play(options);
    Steps::NotifyQuit();
    WritePendingSaves();
    Preferences::Save();
    StartOver();
}

// Shows the error in the game as well: players who start it with a click see no terminal.
static void ShowFailure(const Options& options, const std::string& why) {
    if (options.isRelay || (options.isHeadless && options.screenshot.empty())) return;
    try {
        StartOver();
        Scenes::Load("CannotStart");
        AdvanceFrame();
        if (!GenericPopup::Instance) return;
        GenericPopup::Instance->InitializePopup("Vextarion cannot start", why, QuitGame);
        Play(options);
    } catch (const std::exception&) {  // nothing can be drawn: the terminal message has to do
    }
}

int main(int count, char** words) {
    std::string error;
    std::optional<Options> options = Options::Read(count, words, error);
    if (!options && error.empty()) return std::puts(Options::Help()), 0;
    if (!options) {
        std::fprintf(stderr, "vextarion: %s; --help lists the options\n", error.c_str());
        return 2;
    }
    try {
        Run(*options);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "vextarion: %s\n", failure.what());
        ShowFailure(*options, failure.what());
        return 2;
    }
    return Content::HasErrors() ? 1 : 0;
}
