// How runs are called. The player counts the chapters differently: the first lesson has the order
// number 1, and what is called chapter 1 comes after it.
#pragma once

#include <string>

inline constexpr int FirstPlayableChapter = 2;

// The worlds through which the chapters lead, as weathers begin with them: "SNOW_NIGHT".
inline constexpr const char* Worlds[] = {"JUNGLE", "DESERT", "SNOW", "CITY"};
int WorldOf(const std::string& weather);  // its place among them; 0 also for an unknown one

int ChapterNumber(int orderNumber);
std::string ChapterTitle(int orderNumber);  // "Chapter 1"
const std::string& EventName(int eventID);
const std::string& ChallengeName(int challengeID);
inline constexpr int ChaptersPerChallenge = 100;  // challenge 3 is played as chapter 300
int PlayedChallenge();                            // if the present run is one

int RoomCount(size_t levels);                          // without the one where runs start
std::string BestRoomText(int orderNumber, int rooms);  // "Best room: 3/9"
