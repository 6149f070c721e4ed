// Starts a single room without the run that leads there: for developers, tests and the training
// room. The fight begins in the first frame. Story scenes work too, and lead to their fight.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"

class RoomTrial : public Component {
public:
    // Loads the room in the next frame. Its enemies are `enemies`, or else the room's own enemy set
    // number `enemySet`.
    static void Start(const std::string& room, std::optional<std::vector<Template<>>> enemies = {},
                      int enemySet = 0);
    // Several rooms in a row, together with the next player who asks for the same ones.
    static void StartTogether(std::vector<std::string> rooms,
                              std::optional<std::vector<Template<>>> enemies = {});
    // Several rooms in a row, together with a bot.
    static void StartWithBot(std::vector<std::string> rooms,
                             std::optional<std::vector<Template<>>> enemies = {});
    static bool IsRoom(const std::string& scene);  // has a fight, or leads to one
    static inline std::string weather;  // for all rooms; if empty, the first one's usual weather

protected:
    void OnFirstFrame() override;

private:
    static RoomTrial* New(std::vector<std::string> rooms,
                          std::optional<std::vector<Template<>>> enemies);
    void Prepare(const std::string& scene);
    void FindPartner();
    void AddStoryFight();

    bool isShared = false;
    std::vector<std::string> rooms;
    std::optional<std::vector<Template<>>> enemies;
    int enemySet = 0;
};
