// Loads everything from the backend, strictly in sequence: the settings, the list of table
// variants, the player, and then each table in Collections.h. For a table that is already stored
// locally, only the checksum is compared. Failed requests are repeated until they succeed.
#pragma once

#include "engine/Event.h"
#include "game/backend/GamesparksManager.h"

class GamesparksLoad {
public:
    static inline Event<std::string_view> OnTableLoaded;  // with the table's name

    static void LoadGameSettings();
    static void LoadPlayer();
    static void LoadTables();  // loads all tables, then opens the menu
    static void FinishLoadingData();
    static void LoadRooms() { LoadAgain("MapData"); }  // for the next run
    // Reloads one table that the backend changes from time to time.
    static void LoadAgain(
        std::string_view name, std::function<void()> then = [] {});
    // Reloads a table that the backend changes daily, if it was loaded on an earlier day.
    static void LoadNewDay(std::string_view name, std::function<void()> then);
    static float LoadingProgress();  // the fraction of tables loaded, 0 to 1

    // Like GamesparksManager::LogEventRequest, but never dropped: it is sent as soon as possible.
    static void Request(const std::string& scriptShortCode, const std::string& eventAttributeKey,
                        Json data, GamesparksManager::ResponseHandler responseHandler);
};
