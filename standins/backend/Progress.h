// The player's progress through account levels and chapters.
#pragma once

#include "standins/backend/Call.h"

namespace backend {

int LevelAfter(const Call& call, int gain);  // account level after gaining this much experience
void AddExperience(Call& call, int amount);
// Unlocks the next chapter, if there is one, once the newest has been beaten.
void UnlockNextChapter(Call& call);
void BeginLaunch(Call& call, Launch launch, HeldPayment entry);  // of a run; ends the previous one
void BeginHuntDay(Call& call);  // resets the hunts on each new local date
BestLevel* FindBestLevel(Profile& profile, int chapter);

}  // namespace backend
