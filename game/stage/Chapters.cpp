#include "game/stage/Chapters.h"

#include "engine/Text.h"
#include "game/backend/GamesparksData.h"
#include "game/services/LocalizationController.h"

int ChapterNumber(int orderNumber) {
    return orderNumber - FirstPlayableChapter + 1;
}
std::string ChapterTitle(int orderNumber) {
    return Text(LocalizationController::GetSingleText("Victory_Chapter"), " ",
                ChapterNumber(orderNumber));
}

int RoomCount(size_t levels) {
    return levels > 1 ? int(levels) - 1 : int(levels);
}
std::string BestRoomText(int orderNumber, int rooms) {
    return Text(LocalizationController::GetSingleText("World_Top_Stage"), " ",
                GamesparksData::UserData::GetTopStage(orderNumber), "/", rooms);
}
