#include <cstdio>
#include <random>

#include "app/Options.h"
#include "app/Play.h"
#include "engine/Content.h"
#include "engine/Developer.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/Steps.h"
#include "engine/TemplateCopier.h"
#include "engine/picture/Window.h"
#include "game/services/GenericPopup.h"
#include "standins/Standins.h"

static void Run(const Options& options) {
    SetLogLevel(options.log);
    if (options.isRelay) return RunRelay(options.relay, options.endsWhenEmpty);
    Developer::isOn = options.isDeveloper;
    if (!options.data.empty()) SetDataFolder(options.data);
    ClaimDataFolder();
    Preferences::Reload();
    Chance().Seed(options.seed.value_or(std::random_device()()));
    if (!options.input.empty()) Input::PlayScript(options.input);
    if (!FindScene(options.scene))
        throw std::runtime_error("there is no scene \"" + options.scene + "\", or it is broken");

    bool isAlone = options.isHeadless || !Window::HasDisplay();
    StartStandins(options.relay, {.isAlone = isAlone, .answers = options.answers});
    Scenes::Load(options.scene);
    Play(options);
    Steps::TellQuit();
    Preferences::Save();
    StartOver();
}

// Whoever started the game by a click sees no terminal.
static void ShowFailure(const Options& options, const std::string& why) {
    if (options.isRelay || (options.isHeadless && options.screenshot.empty())) return;
    try {
        StartOver();
        Scenes::Load("CannotStart");
        AdvanceFrame();
        if (!GenericPopup::Instance) return;
        GenericPopup::Instance->InitializePopup("Vextarion cannot start", why, QuitGame);
        Play(options);
    } catch (const std::exception&) {  // there is no way to draw: the terminal has to do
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
