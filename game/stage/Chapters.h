// The names of runs. The chapter numbers that players see differ from the order numbers used here:
// the tutorial has order number 1, and "Chapter 1" has order number 2.
#pragma once

#include <string>

inline constexpr int FirstPlayableChapter = 2;

// The worlds of the chapters. Weather names begin with them, as in "SNOW_NIGHT".
inline constexpr const char* Worlds[] = {"JUNGLE", "DESERT", "SNOW", "CITY"};
int WorldIndex(const std::string& weather);  // its index in Worlds; also 0 if unknown

int ChapterNumber(int orderNumber);
std::string ChapterTitle(int orderNumber);  // "Chapter 1"
const std::string& EventName(int eventID);
const std::string& ChallengeName(int challengeID);
inline constexpr int ChaptersPerChallenge = 100;  // challenge 3 is played as chapter 300
int CurrentChallengeID();                         // only valid during a challenge

int RoomCount(size_t levels);                          // without the room where runs start
std::string BestRoomText(int orderNumber, int rooms);  // "Best room: 3/9"
