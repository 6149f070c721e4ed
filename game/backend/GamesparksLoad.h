// Loads what the backend knows, strictly one thing after the other: the settings, the list of table
// variants, the player, and then each table of Collections.h. A table that is stored here is only
// compared. Errors are asked again; nothing is given up.
#pragma once

#include "engine/Event.h"
#include "game/backend/GamesparksManager.h"

class GamesparksLoad {
public:
    static inline Event<std::string_view> OnTableLoaded;  // by its name

    static void LoadGameSettings();
    static void LoadPlayer();
    static void LoadTables();  // from the first one on, and then the menu
    static void FinishLoadingData();
    static void LoadRooms() { LoadAgain("MapData"); }  // of the next run
    // One table, which the backend changes from time to time.
    static void LoadAgain(
        std::string_view name, std::function<void()> then = [] {});
    static float LoadedPart();  // of all tables, 0 to 1

    // Like an event of GamesparksManager, but never dropped: it leaves as soon as it can.
    static void Request(const std::string& scriptShortCode, const std::string& eventAttributeKey,
                        Json data, GamesparksManager::ResponseHandler responseHandler);
};
