#include "game/stage/Chapters.h"

#include <algorithm>

#include "engine/Text.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/services/LocalizationController.h"

int WorldIndex(const std::string& weather) {
    auto begins = [&](const char* world) { return weather.starts_with(world); };
    auto found = std::ranges::find_if(Worlds, begins);
    return found == std::end(Worlds) ? 0 : int(found - Worlds);
}

int ChapterNumber(int orderNumber) {
    return orderNumber - FirstPlayableChapter + 1;
}
std::string ChapterTitle(int orderNumber) {
    return Text(LocalizationController::GetSingleText("Victory_Chapter"), " ",
                ChapterNumber(orderNumber));
}
const std::string& EventName(int eventID) {
    return LocalizationController::GetSingleText(Text("Event_", eventID, "_Name"));
}
const std::string& ChallengeName(int challengeID) {
    return LocalizationController::GetSingleText(Text("Challenge_", challengeID, "_Name"));
}
int CurrentChallengeID() {
    return GameSettings::ChapterToPlayID / ChaptersPerChallenge;
}

int RoomCount(size_t levels) {
    return levels > 1 ? int(levels) - 1 : int(levels);
}
std::string BestRoomText(int orderNumber, int rooms) {
    return Text(LocalizationController::GetSingleText("World_Top_Stage"), " ",
                GamesparksData::UserData::GetTopStage(orderNumber), "/", rooms);
}
