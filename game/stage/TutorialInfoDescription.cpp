#include "game/stage/TutorialInfoDescription.h"

#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/services/LocalizationController.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(TutorialInfoDescription, Component, _tutorialInfo, _backgroundRect, _anim,
         _heroTraitInfoText, _heroTraitInfoSize)

void TutorialInfoDescription::OnCreate() {
    MonoAwakeSingleton::OnCreate();
    _canvasGroup = object->Get<CanvasGroup>();
}

void TutorialInfoDescription::ShowTutorialInfo(const std::string& info, float scaleSize,
                                               TutorialDescriptionType type) {
    StopAllRoutines();
    _tutorialInfo->SetText(info);
    _anim->speed = 1;
    _anim->ResetTrigger("Close");  // may still be pending from an earlier hint
    _anim->ResetTrigger("Reset");
    _anim->SetTrigger("Open");
    SceneObject& background = *_backgroundRect->object;
    Vector3 scale = background.LocalScale();
    background.SetLocalScale({scale.x, scaleSize, scale.z});
    _infoType = type;
}

void TutorialInfoDescription::BeginRun() {
    if (Preferences::GetInt(HeroTraitState) < 3) Preferences::SetInt(HeroTraitState, 0);
}

void TutorialInfoDescription::HeroTraitInfoShowText() {
    StartRoutine(ShowHeroTrait());
}

Routine TutorialInfoDescription::ShowHeroTrait() {
    co_await StageSeconds(0.5f);
    ShowTutorialInfo(LocalizationController::GetSingleText(_heroTraitInfoText), _heroTraitInfoSize,
                     TutorialDescriptionType::SpecialAttackUse);
    StartRoutine(HideAfterDelay());
}

// Matches against rivals have no later level that would close the hint, so it disappears after a
// while. `_infoType` stays, because the player may still learn the trait.
Routine TutorialInfoDescription::HideAfterDelay() {
    co_await StageSeconds(40);
    if (SceneControl::IsLastLevel()) _anim->SetTrigger("Close");
}

void TutorialInfoDescription::Disable() {
    StopAllRoutines();
    _anim->ResetTrigger("Open");
    _anim->SetTrigger("Reset");
    _canvasGroup->Hide();
    _infoType = TutorialDescriptionType::None;
}

void TutorialInfoDescription::Close() {
    _infoType = TutorialDescriptionType::None;
    _anim->SetTrigger("Close");
}

void TutorialInfoDescription::OnFrame() {
    const GameControl* stage = GameControl::Instance.Get();
    if (!stage || !stage->EnemyParametersAssignedFlag) return;  // the enemies aren't registered yet
    if (_infoType == TutorialDescriptionType::AllEnemiesDefeat && stage->EnemyDictionary.IsEmpty())
        Close();
    if (_infoType == TutorialDescriptionType::SpecialAttackUse) CheckHeroTrait();
}

// Learnt for good with the first special attack, or once the second fight of a run is won. Levels
// with waves have no second fight.
void TutorialInfoDescription::CheckHeroTrait() {
    bool isLastFightWithHint = Preferences::GetInt(HeroTraitState) == 2 || WaveControl::Instance;
    if (!HeroTraitSkillUse && !(isLastFightWithHint && GameControl::Instance->EndStageFlag)) return;
    Preferences::SetInt(HeroTraitState, 3);
    HeroTraitSkillUse = false;
    Close();
}
