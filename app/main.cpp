#include <cstdio>
#include <random>

#include "app/Options.h"
#include "app/Play.h"
#include "engine/Developer.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/Steps.h"
#include "standins/Standins.h"

static int Fail(const std::string& why) {
    std::fprintf(stderr, "vextarion: %s\n", why.c_str());
    return 2;
}

int main(int count, char** words) {
    std::string error;
    std::optional<Options> options = Options::Read(count, words, error);
    if (!options && error.empty()) return std::puts(Options::Help()), 0;
    if (!options) return Fail(error + "; --help lists the options");

    SetLogLevel(options->log);
    if (options->isRelay) return RunRelay(options->relay, options->endsWhenEmpty) ? 0 : 1;
    Developer::isOn = options->isDeveloper;
    if (!options->data.empty()) SetDataFolder(options->data);
    Chance().Seed(options->seed.value_or(std::random_device()()));
    if (!options->input.empty() && !Input::PlayScript(options->input)) return 2;
    if (!Scenes::Exists(options->scene))
        return Fail("there is no scene \"" + options->scene + "\"");

    StartStandins(options->relay);
    Scenes::Load(options->scene);
    try {
        Play(*options);
    } catch (const std::exception& failure) {
        return Fail(failure.what());
    }
    Steps::TellQuit();
    StartOver();
    return 0;
}
