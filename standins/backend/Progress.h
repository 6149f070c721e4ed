// The player's way through account levels and chapters.
#pragma once

#include "standins/backend/Call.h"

namespace backend {

int LevelAfter(const Call& call, int gain);  // the account's, with so much more experience
void AddExperience(Call& call, int amount);
// Opens the next chapter when the newest one is beaten, as far as there are chapters.
void OpenNextChapter(Call& call);
void BeginLaunch(Call& call, Launch launch, HeldPayment entry);  // of a run; the last one is over
void BeginHuntDay(Call& call);  // new hunts on each date of the player's place
BestLevel* FindBestLevel(Profile& profile, int chapter);

}  // namespace backend
