// What the command line asks for.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Log.h"
#include "engine/picture/Window.h"
#include "standins/relay/RelayProcess.h"

struct Options {
    bool isHeadless = false, isDeveloper = false, hasLessons = false;
    std::string scene = "Start";
    std::optional<std::vector<std::string>> enemies;  // in place of the room's own
    std::string weather;                              // "SNOW_NIGHT", of the room
    int frames = 0;                                   // 0: until the window is closed
    std::optional<unsigned long long> seed;
    std::string data, input, screenshot;
    std::vector<std::string> answers;  // to the device's first dialogs
    std::vector<int> atFrames;         // of which a picture is wanted
    Window::Size size{540, 960};
    bool hasBars = true;  // a size that was asked for is the picture's own
    std::string page, player;
    LogLevel log = LogLevel::Warning;
    bool isRelay = false, endsWhenEmpty = false;
    bool hasBot = false;
    bool isTogether = false;
    RelayPlace relay;

    // Nothing when the options are wrong, with the reason in `error`, or only ask for help.
    static std::optional<Options> Read(int count, char** words, std::string& error);
    static const char* Help();
};
