#include "game/stage/DialogData.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/GameSettings.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/FlashTexts.h"

DESCRIBE_ENUM(DialogSide, FIRST, SECOND)
DESCRIBE(DialogStruct, void, characterIndex, dialogSide, onTextShowEvent)
DESCRIBE(DialogData, Component, DialogLines, OnDialogFinish, LoadLevel, ActivateFightCountdown)
DESCRIBE(CharacterInfo, void, CharacterName, CharacterSprite)
DESCRIBE(CharacterInfoHolder, Component, DialogInfo, Speak)

void DialogData::LoadLevel() {
    if (CinematicScene::Instance) CinematicScene::Instance->End();
}

void DialogData::ActivateFightCountdown() {
    if (GameSettings::IsSinglePlayer() && FightCountdownScreen::Instance)
        FightCountdownScreen::Instance->StartCountdown(0);
}

void DialogData::CheckContent(ContentReport& report) const {
    report.Check(!OnDialogFinish.empty(), "OnDialogFinish needs at least one entry");
}

void CharacterInfoHolder::Speak() {
    if (Animator* animator = object->Get<Animator>()) animator->SetTrigger("Speak");
}
