// One room by itself, without the way that leads there: for the game's makers and for tests. The
// fight is on from its first frame.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"

class RoomTrial : public Component {
public:
    // Loads the room with the next frame. Without a list come the enemies that it has.
    static void Start(const std::string& room, std::optional<std::vector<Template<>>> enemies = {});
    static bool IsRoom(const std::string& scene);  // somebody can fight there

protected:
    void OnFirstFrame() override;

private:
    void Prepare(const std::string& scene);

    std::string room;
    std::optional<std::vector<Template<>>> enemies;
};
