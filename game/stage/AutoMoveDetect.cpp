#include "game/stage/AutoMoveDetect.h"

#include "engine/physics/Collider.h"
#include "game/GameSettings.h"
#include "game/combat/DamageControl.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/sound/SoundNotDestructible.h"

DESCRIBE(AutoMoveDetect, Component, volume)
DESCRIBE(EndAutoMove, Component)

void AutoMoveDetect::OnEnable() {
    Scenes::loaded.Add(this, &AutoMoveDetect::OnSceneLoaded);
}
void AutoMoveDetect::OnDisable() {
    Scenes::loaded.Remove(this, &AutoMoveDetect::OnSceneLoaded);
}

void AutoMoveDetect::OnSceneLoaded(const std::string&) {
    volume->SetEnabled(false);
    isFirstPassage = true;
    hasHeroPassed = false;
    if (Player::Instance) Player::Instance->TriggerAutoMoveCollider = false;
}

void AutoMoveDetect::OnFrame() {
    bool isHeld = !GameSettings::IsSinglePlayer() && ExperienceLevelController::IsLevelUpPending();
    if (isFirstPassage && !volume->IsEnabled() && !isHeld && GameControl::Instance &&
        GameControl::Instance->EndStageFlag)
        volume->SetEnabled(true);
    // A partner who went ahead and then left has already started the fade to black: undo it.
    GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get();
    bool isAbandoned = coordinator && GameSettings::IsSinglePlayer() &&
                       coordinator->FakePlayerTriggerAutoMove && coordinator->OtherPlayerLeftRoom;
    if (!hasHeroPassed && isAbandoned) SceneControl::Instance->StartFadeOutAnim();
}

void AutoMoveDetect::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "FakePlayer" && isFirstPassage) {
        isFirstPassage = false;
        if (SoundNotDestructible::Instance) SoundNotDestructible::Instance->PassingGateSound();
        if (GameManagerForMultiplayer::Instance)
            GameManagerForMultiplayer::Instance->FakePlayerTriggerAutoMove = true;
    }
    Player* hero = Player::Instance.Get();
    if (!hero || other->object->tag != "Player") return;
    hasHeroPassed = true;
    if (isFirstPassage) {
        isFirstPassage = false;
        if (SoundNotDestructible::Instance) SoundNotDestructible::Instance->PassingGateSound();
        hero->TriggerAutoMoveCollider = true;
        volume->SetEnabled(false);
    }
    if (EndAutoMove* end = Scenes::FindFirst<EndAutoMove>())
        hero->StartAutoMove(end->object->Position(), false);
    hero->CharacterParameters->DamageControl->ClearAllDamages();
}

void EndAutoMove::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Player" && Player::Instance) Player::Instance->StopAutoMove();
}
