#include "game/onboarding/TutorialProgress.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"

DESCRIBE(TutorialProgress, void, Room, Level, Experience, Skills, Health, PartnersHealth, Coins,
         Hits)

static constexpr const char* Key = "TutorialProgress";

static bool IsPossible(const TutorialProgress& progress) {
    constexpr int much = 10000;  // far more than the tutorial brings
    auto isWithin = [](auto value, auto least) { return value >= least && value < much; };
    return isWithin(progress.Level, 1) && isWithin(progress.Experience, 0) &&
           isWithin(progress.Health, 1) && isWithin(progress.PartnersHealth, -1) &&
           isWithin(progress.Coins, 0) && isWithin(progress.Hits, 0) && progress.Skills.size() < 20;
}

TutorialProgress TutorialProgress::Stored() {
    if (!Preferences::Has(Key)) return {};
    try {
        TutorialProgress stored;
        if (ReadRecord(stored, Json::Parse(Preferences::GetText(Key), Key)) && IsPossible(stored))
            return stored;
        LogWarning("The tutorial begins anew: ", Key, " is damaged");
    } catch (const JsonError& error) {
        LogWarning("The tutorial begins anew: ", error.what());
    }
    return {};
}

void TutorialProgress::Store() const {
    Preferences::SetText(Key, WriteRecord(*this).Write());
}

void TutorialProgress::Forget() {
    Preferences::Remove(Key);
}
