// The command-line options.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Log.h"
#include "engine/rendering/Window.h"
#include "standins/relay/RelayProcess.h"

struct Options {
    bool isHeadless = false, isDeveloper = false, hasLessons = false;
    std::string scene = "Start";
    std::optional<std::vector<std::string>> enemies;  // replace the room's own
    std::string weather;                              // of the room, such as "SNOW_NIGHT"
    int frames = 0;                                   // 0: until the window is closed
    std::optional<unsigned long long> seed;
    std::string data, input, screenshot;
    std::vector<std::string> answers;  // to the device's first dialogs
    std::vector<int> atFrames;         // frames to take pictures of
    Window::Size size{540, 960};
    bool hasBars = true;  // letterbox bars; none if a size is given
    std::string page, player;
    LogLevel log = LogLevel::Warning;
    bool isRelay = false, endsWhenEmpty = false;
    bool hasBot = false;
    bool isTogether = false;
    RelayAddress relay;

    // Returns nothing if the options are wrong, with the reason in `error`, or only ask for help.
    static std::optional<Options> Read(int count, char** words, std::string& error);
    static const char* Help();
};
