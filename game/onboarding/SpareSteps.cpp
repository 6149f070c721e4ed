// No scene of the game uses these: two more steps for tutorial rooms.
#include "engine/Clock.h"
#include "game/onboarding/HeroSelect.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/MentorBullet.h"
#include "game/onboarding/MentorSteps.h"
#include "game/stage/StagePause.h"

class TutorialShowCharacterSelect : public Tutorial {  // opens the hero selection again
protected:
    void OnFrame() override;

private:
    Ref<ShowCharacterSelectTutorial> CharacterSelectGM;
};

class TutorialMentorFixedShoot : public Tutorial {
protected:
    void OnFrame() override;

private:
    Template<MentorBullet> Bullet;
    int NumberOfShoots = 0;
    float untilShot = 0;  // seconds
};

DESCRIBE(TutorialShowCharacterSelect, Tutorial, CharacterSelectGM)
DESCRIBE(TutorialMentorFixedShoot, Tutorial, Bullet, NumberOfShoots)

void TutorialShowCharacterSelect::OnFrame() {
    if (!isOn) return;
    CharacterSelectGM->OpenScreen();
    FinishStep();
}

void TutorialMentorFixedShoot::OnFrame() {
    if (!isOn || IsStagePaused()) return;
    if (NumberOfShoots <= 0) return FinishStep();
    if ((untilShot -= FrameTime()) > 0) return;
    FireMentorBullet(Bullet);
    --NumberOfShoots;
    untilShot = Mentor::Instance->FireRate;
}
