// One room by itself, without the way that leads there: for the game's makers and for tests. The
// fight is on from its first frame. A story can be tried too, and leads to its fight.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"

class RoomTrial : public Component {
public:
    // Loads the room with the next frame. Without a list come the enemies that it has, in that set.
    static void Start(const std::string& room, std::optional<std::vector<Template<>>> enemies = {},
                      int set = 0);
    // Some rooms, one after the other, with the next other player who wants them too.
    static void StartTogether(std::vector<std::string> rooms,
                              std::optional<std::vector<Template<>>> enemies = {});
    // The same with the bot partner.
    static void StartWithBot(std::vector<std::string> rooms,
                             std::optional<std::vector<Template<>>> enemies = {});
    static bool IsRoom(const std::string& scene);  // somebody can fight there or next
    static inline std::string weather;  // of all its rooms; else the first one's usual one

protected:
    void OnFirstFrame() override;

private:
    static RoomTrial* New(std::vector<std::string> rooms,
                          std::optional<std::vector<Template<>>> enemies);
    void Prepare(const std::string& scene);
    void FindPartner();
    void PrepareStory();

    bool isShared = false;
    std::vector<std::string> rooms;
    std::optional<std::vector<Template<>>> enemies;
    int set = 0;
};
