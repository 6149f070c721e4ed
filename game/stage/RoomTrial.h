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
    // Loads the room in the next frame, with its own enemy set `set` unless `enemies` are given.
    static void Start(const std::string& room, std::optional<std::vector<Template<>>> enemies = {},
                      int set = 0);
    // Several rooms in a row, together with the next player who asks for the same ones.
    static void StartTogether(std::vector<std::string> rooms,
                              std::optional<std::vector<Template<>>> enemies = {});
    // The same with a bot partner.
    static void StartWithBot(std::vector<std::string> rooms,
                             std::optional<std::vector<Template<>>> enemies = {});
    static bool IsRoom(const std::string& scene);  // has a fight, or leads to one
    static inline std::string weather;  // of all rooms; if empty, the usual one of the first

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
    int set = 0;
};
