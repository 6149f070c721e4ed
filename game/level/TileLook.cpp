#include "game/level/TileLook.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/stage/SceneControl.h"

DESCRIBE(TileLook, Component, looks)

void TileLook::CheckContent(ContentReport& report) const {
    for (auto& [world, choice] : looks)
        report.Check(!choice.empty(), "looks needs a template for \"" + world + '"');
    report.Check(looks.contains(""), "looks needs an entry \"\" for all other worlds");
}

std::string TileLook::World() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    std::string world =
        level && !level->WeatherID.empty() ? level->WeatherID : Scenes::ActiveName();
    world.resize(std::min(world.find('_'), world.size()));
    for (size_t i = 1; i < world.size(); ++i) world[i] = char(std::tolower(world[i]));
    return world;
}

void TileLook::OnFirstFrame() {
    auto own = looks.find(World());
    bool hasOwn = own != looks.end() && !own->second.empty();
    const std::vector<Template<>>& choice = hasOwn ? own->second : looks[""];
    if (choice.empty()) return;
    Vector3 position = object->Position();
    int number = RoundToInt(position.x) * 5 + (RoundToInt(position.z) + 10) * 3;
    Create(choice[size_t(number) % choice.size()], object);
}
