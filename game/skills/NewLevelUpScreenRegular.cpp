#include "game/skills/NewLevelUpScreenRegular.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/platform/RewardedAds.h"
#include "game/services/InGameEvents.h"
#include "game/services/InTutorial.h"
#include "game/services/LocalizationController.h"
#include "game/services/ParticleManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/SkillArea.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/ModeHud.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StageQuestion.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(NewLevelUpScreenRegular, NewLevelUpScreen, _levelText, title, words, _rerolSkillButton,
         TutorialRecomendedSkills, OnRerolSkillButtonClick)
DESCRIBE(TutorialRecomendedSkill, Component, _ObjectToActivate, SkillIndex)

void TutorialRecomendedSkill::Activate() {
    TutorialRun* tutorial = TutorialRun::Present.Get();
    if (tutorial && tutorial->RecomendedSkillIndex == SkillIndex)
        _ObjectToActivate->SetActive(true);
}
void TutorialRecomendedSkill::Disable() {
    _ObjectToActivate->SetActive(false);
}

void NewLevelUpScreenRegular::CheckContent(ContentReport& report) const {
    report.Check(Areas.size() >= 2, "Areas needs at least two cards");
}

void NewLevelUpScreenRegular::OnCreate() {
    NewLevelUpScreen::OnCreate();
    if (!Instance) Instance = this;
    _rerolSkillButton->SetActive(!IsInTutorial() && !GameSettings::CurrentEvent);
}

void NewLevelUpScreenRegular::Open() {
    ScreenControl::Instance->ShowScreen("LevelUpScreen");
    Instance->InitializeScreen();
}

void NewLevelUpScreenRegular::InitializeScreen() {
    NewLevelUpScreen::InitializeScreen();
    for (auto& marker : TutorialRecomendedSkills) marker->Disable();
    int level = ExperienceLevelController::Instance->NextPendingLevel();
    bool isReward = level > 1;  // level 1 is the choice at the start of a run
    _levelText->SetText(Text(level));
    _levelText->object->Parent()->SetActive(isReward);
    title->SetKey(isReward ? "Level_Up_Title" : "Level_Up_Start");
    bool isGreeting = GameSettings::ChallengePlayed && SceneControl::CurrentScene == 1 &&
                      !Scenes::FindFirst<ModeHud>();
    words->SetKey(isGreeting ? "Mode_Party" : "Level_Up_Choose");
}

void NewLevelUpScreenRegular::SetCanClick() {
    NewLevelUpScreen::SetCanClick();
    for (auto& marker : TutorialRecomendedSkills) marker->Activate();
}

void NewLevelUpScreenRegular::Select(Skills skill) {
    if (!TakesTap()) return;
    Take(skill);
    if (!SkillSelectedByPlayer) return;
    // Only the chosen card stays bright while the player waits for the partner.
    for (auto& area : Areas)
        if (area->SkillToGet() != skill) area->Darken();
    words->SetKey("You_have_Fallen_Multiplayer");
}

void NewLevelUpScreenRegular::Take(Skills skill) {
    Sound::Play("Skill_Click");
    _skillToGet = skill;
    OnSkillSelected();
}

// A player who has chosen doesn't wait any longer: a partner with fewer level-ups may have nothing
// to choose.
void NewLevelUpScreenRegular::OnTimeUp() {
    if (SkillSelectedByPlayer) return Close();
    Take(Areas[1]->SkillToGet());
}

bool NewLevelUpScreenRegular::IsChoiceDue() const {
    return IsScreenActive || ExperienceLevelController::IsLevelUpPending();
}

void NewLevelUpScreenRegular::NotifyPartner() {
    PhotonNetworkExtension::RPC("SendSelectedLevelUp", RpcTarget::Others, {},
                                GameManagerForMultiplayer::Instance->photonView);
}

// The reroll is offered once per run, with the first choice.
void NewLevelUpScreenRegular::OnRerolSkillButtonClick() {
    RewardedAds::Show(AdPlacementIds::REROLSKILL_REWARD);
}
void NewLevelUpScreenRegular::WatchAdButtonOFF() {
    _rerolSkillButton->SetActive(false);
}

// ---- Closing ----

void NewLevelUpScreenRegular::Close() {
    if (Player::Instance) CloseLvlUpAndGetSkill(_skillToGet);  // the player may have left the run
}

void NewLevelUpScreenRegular::CloseLvlUpAndGetSkill(Skills skill) {
    EndChoice();
    WatchAdButtonOFF();
    Sound::Stop("LevelUpPanel");
    Sound::Play("LevelUp");

    Player& hero = *Player::Instance;
    std::shared_ptr<Skill> taken = hero.SkillControl->AddSkill(skill);
    if (GameSettings::IsSinglePlayer()) hero.ContinueAutoMove();
    object->Get<StageQuestion>()->Answer();

    ExperienceLevelController& levelUps = *ExperienceLevelController::Instance;
    levelUps.LevelUpCounter = std::max(levelUps.LevelUpCounter - 1, 0);
    levelUps.LevelUpScreenInitialization();  // opens the next pending choice
    if (levelUps.LevelUpCounter == 0 && taken && SkillDescriptionScreen::Instance)
        SkillDescriptionScreen::Instance->ShowSkill(*taken);

    ParticleManager::ShowOn("LevelUp", *hero.object, 3, 0);
    if (hero.LevelUpHeal > 0 && !hero.PlayerDied) {
        PlayerParameters& stats = *hero.Stats();
        stats.CurrentHP = std::clamp(stats.CurrentHP + hero.LevelUpHeal, 0, stats.MaxHealth);
        ParticleManager::ShowOn("Heal", *hero.object, 3, 0);
    }
    InGameEvents::RegularLevelUpScreenClose();
}
