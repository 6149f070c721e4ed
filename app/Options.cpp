#include "app/Options.h"

#include <charconv>
#include <functional>
#include <map>
#include <sstream>

const char* Options::Help() {
    return "vextarion [options]\n"
           "  --data DIR            keep the player's progress in DIR\n"
           "  --size 1080x2400      size of the picture in pixels\n"
           "  --log LEVEL           info, warning (default), error or silent\n"
           "\n"
           "Play together\n"
           "  --together HOST:PORT  fight in a room with the next player who connects there\n"
           "  --meet-at HOST:PORT   relay where players meet for events (default: this machine)\n"
           "  --relay               run only that relay, without a game ...\n"
           "  --until-empty         ... until the last player has left\n"
           "\n"
           "Try things out\n"
           "  --room NAME           start in this room ...\n"
           "  --enemies A,B,B       ... against these enemies\n"
           "  --weather SNOW_NIGHT  ... in this world, at this time of day\n"
           "  --bot                 ... with the bot partner\n"
           "  --page NAME           open this menu page or popup\n"
           "  --scene NAME          start in this scene\n"
           "  --player FILE         play with a copy of this player; progress is not saved\n"
           "  --lessons             ... and with the menu's lessons for new players\n"
           "  --developer           enable developer keys and cheats; F5 reloads the content\n"
           "\n"
           "Run without a window\n"
           "  --headless            run without a window, as fast as possible\n"
           "  --frames N            stop after N frames (default: 1)\n"
           "  --seed N              random seed; the same seed gives the same run\n"
           "  --input FILE          play back the keys and touches in FILE\n"
           "  --answers NO,OK       how to answer the first dialogs and videos\n"
           "  --screenshot FILE     save a PNG of the last frame ...\n"
           "  --at-frame N,M        ... or of these frames, side by side\n";
}

template <class Number>
static bool ReadNumber(const std::string& text, Number& number) {
    auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    return read.ec == std::errc() && read.ptr == text.data() + text.size();
}

static std::vector<std::string> Split(const std::string& text) {
    std::vector<std::string> words;
    std::istringstream stream(text);
    for (std::string word; std::getline(stream, word, ',');) words.push_back(word);
    return words;
}

static bool ReadFrames(const std::string& text, std::vector<int>& frames) {
    for (const std::string& word : Split(text))
        if (!ReadNumber(word, frames.emplace_back()) || frames.back() <= 0) return false;
    return true;
}

static bool ReadSize(const std::string& text, Window::Size& size) {
    size_t cross = std::min(text.find('x'), text.size());
    auto& [width, height] = size;
    return ReadNumber(text.substr(0, cross), width) && cross < text.size() &&
           ReadNumber(text.substr(cross + 1), height) && width >= 180 && height >= 180 &&
           std::max(width, height) <= 8192;
}

static bool ReadAddress(const std::string& text, RelayAddress& endpoint) {
    size_t colon = text.find(':');
    endpoint.address = text.substr(0, colon);
    if (colon == text.npos) return !endpoint.address.empty();
    return !endpoint.address.empty() && ReadNumber(text.substr(colon + 1), endpoint.port) &&
           endpoint.port > 0 && endpoint.port < 65536;
}

static bool ReadLevel(const std::string& text, LogLevel& level) {
    static const std::map<std::string, LogLevel> levels{{"info", LogLevel::Info},
                                                        {"warning", LogLevel::Warning},
                                                        {"error", LogLevel::Error},
                                                        {"silent", LogLevel::Silent}};
    auto found = levels.find(text);
    if (found == levels.end()) return false;
    level = found->second;
    return true;
}

std::optional<Options> Options::Read(int count, char** words, std::string& error) {
    Options options;
    const std::map<std::string, std::function<bool(const std::string&)>> parsers{
        {"--scene", [&](auto& word) { return options.scene = word, true; }},
        {"--room", [&](auto& word) { return options.scene = word, true; }},
        {"--enemies", [&](auto& word) { return options.enemies = Split(word), true; }},
        {"--weather", [&](auto& word) { return options.weather = word, true; }},
        {"--frames",
         [&](auto& word) { return ReadNumber(word, options.frames) && options.frames > 0; }},
        {"--seed", [&](auto& word) { return ReadNumber(word, options.seed.emplace()); }},
        {"--data", [&](auto& word) { return options.data = word, true; }},
        {"--input", [&](auto& word) { return options.input = word, true; }},
        {"--answers", [&](auto& word) { return options.answers = Split(word), true; }},
        {"--screenshot", [&](auto& word) { return options.screenshot = word, true; }},
        {"--at-frame", [&](auto& word) { return ReadFrames(word, options.atFrames); }},
        {"--size",
         [&](auto& word) {
             options.hasBars = false;
             return ReadSize(word, options.size);
         }},
        {"--page", [&](auto& word) { return options.page = word, true; }},
        {"--player", [&](auto& word) { return options.player = word, true; }},
        {"--log", [&](auto& word) { return ReadLevel(word, options.log); }},
        {"--meet-at", [&](auto& word) { return ReadAddress(word, options.relay); }},
        {"--together",
         [&](auto& word) { return options.isTogether = ReadAddress(word, options.relay); }},
    };
    const std::map<std::string, bool*> flags{
        {"--headless", &options.isHeadless}, {"--developer", &options.isDeveloper},
        {"--lessons", &options.hasLessons},  {"--bot", &options.hasBot},
        {"--relay", &options.isRelay},       {"--until-empty", &options.endsWhenEmpty}};
    for (int i = 1; i < count; ++i) {
        std::string name = words[i];
        if (auto flag = flags.find(name); flag != flags.end()) {
            *flag->second = true;
            continue;
        }
        if (name == "--help") return std::nullopt;
        auto parser = parsers.find(name);
        if (parser == parsers.end()) return error = "unknown option " + name, std::nullopt;
        if (++i == count || !*words[i]) return error = name + " needs a value", std::nullopt;
        if (!parser->second(words[i]))
            return error = name + " does not accept " + words[i], std::nullopt;
    }
    if (!options.player.empty() && !options.data.empty())
        return error = "--player does not save progress, so it cannot be combined with --data",
               std::nullopt;
    return options;
}
