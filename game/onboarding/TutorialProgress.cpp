#include "game/onboarding/TutorialProgress.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"

DESCRIBE(TutorialProgress, HeroProgress, Room, PartnersHealth, Hits)

static constexpr const char* Key = "TutorialProgress";

static bool IsWellFormed(const TutorialProgress& progress) {
    return progress.IsPlausible() && progress.Health > 0 && progress.PartnersHealth >= -1 &&
           progress.Hits >= 0;
}

TutorialProgress TutorialProgress::Stored() {
    if (!Preferences::Has(Key)) return {};
    try {
        TutorialProgress stored;
        if (ReadRecord(stored, Json::Parse(Preferences::GetText(Key), Key)) && IsWellFormed(stored))
            return stored;
        LogWarning("Restarting the tutorial: ", Key, " is damaged");
    } catch (const JsonError& error) {
        LogWarning("Restarting the tutorial: ", error.what());
    }
    return {};
}

void TutorialProgress::Store() const {
    Preferences::SetText(Key, WriteRecord(*this).Write());
}

void TutorialProgress::Forget() {
    Preferences::Remove(Key);
}
