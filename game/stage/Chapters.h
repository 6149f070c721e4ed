// How the player counts the chapters: the first lesson has the order number 1, and what is called
// chapter 1 comes after it.
#pragma once

#include <string>

inline constexpr int FirstPlayableChapter = 2;

int ChapterNumber(int orderNumber);
std::string ChapterTitle(int orderNumber);  // "Chapter 1"

int RoomCount(size_t levels);                          // without the one where runs start
std::string BestRoomText(int orderNumber, int rooms);  // "Best room: 3/9"
