#include "game/skills/LevelUp.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/WaitPlayerAbsence.h"
#include "game/services/InTutorial.h"
#include "game/services/LocalizationController.h"
#include "game/services/ParticleManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/DescriptionController.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/skills/SkillInfoPanel.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"
#include "game/stage/UITextControl.h"

DESCRIBE(LevelUp, Component, PlayerButtons, SkillButtons, SkillButtonNames, _levelUpText,
         ChoseTimerText, SkillInfoPanel, SkillButtonsControll, descriptions, defaultTimerSkill,
         SelectSkillButton)
DESCRIBE(OlderLevelUp, Component, screen)
DESCRIBE(ChoseTimerTick, Component, TimeToWait, _choseTimerText)
DESCRIBE(ChangeOutlineLevelUpSkillButton, Component, _isActiveOnStart, _image, activeSprite,
         disabledSprite, skillIndex)
STARTS_OVER(LevelUp, AvailableSkills)

void LevelUp::CheckContent(ContentReport& report) const {
    report.Check(
        PlayerButtons.size() == 3 && SkillButtons.size() == 3 && SkillButtonNames.size() == 3 &&
            defaultTimerSkill >= 0 && defaultTimerSkill < 3,
        "needs 3 PlayerButtons, SkillButtons and SkillButtonNames, defaultTimerSkill 0 to 2");
}

void LevelUp::OnCreate() {
    if (!Instance) Instance = this;
    object->Get<CustomScreen>()->shown.Add(this, &LevelUp::OnScreenOpen);
}

void LevelUp::OnFirstFrame() {
    ChoseTimerText->object->SetActive(false);
}

void LevelUp::OnEnable() {
    Scenes::loaded.Add(this, &LevelUp::OnSceneLoaded);
}
void LevelUp::OnDisable() {
    Scenes::loaded.Remove(this, &LevelUp::OnSceneLoaded);
}
void LevelUp::OnSceneLoaded(const std::string&) {
    PlayerClicked = OtherPlayerClicked = false;
}

// ---- Opening ----

bool LevelUp::IsOpen() const {
    return object->Get<CustomScreen>()->IsOpen();
}

void LevelUp::OnScreenOpen() {
    PlayerFlash::Enabled = false;
    CanTap = SkillSelectedFlag = false;
    ScreenControl::Instance->HideScreen("GameHUD");
    SkillButtonsControll->InitAnimation();
    SetLevelText();
    SetButtonsInteractable(true);
    UpdateButtonText();
    GameControl::Instance->DestroyMinesInRadius();
    Sound::Play("LevelUpPanel");
    ChoseTimerText->object->SetActive(false);
}

void LevelUp::SetLevelText() {
    _levelUpText->SetText(Text(LocalizationController::GetSingleText("Equipment_Level"), " ",
                               Player::Instance->Stats()->Level, " ",
                               LocalizationController::GetSingleText("Level_Up_Screen_Top")));
}

void LevelUp::SetButtonsInteractable(bool isInteractable) {
    for (auto& button : PlayerButtons) button->isInteractable = isInteractable;
}

void LevelUp::UpdateButtonText() {
    if (TutorialRun* tutorial = TutorialRun::Present.Get()) {
        AvailableSkills.clear();
        for (const SkillToIcon& offer : tutorial->SetTutorialSkills())
            AvailableSkills.push_back(offer.SkillEnum);
    }
    if (AvailableSkills.empty())
        AvailableSkills = EnumToSkillConverter::Instance->GetSkillsToSelect();
    SkillText texts[3];
    for (int i = 0; i < 3; ++i) {
        Skills value = AvailableSkills[size_t(i)];
        auto skill = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, value);
        SetSkill(i, *skill, value);
        texts[i] = {SkillDescriptionScreen::NameOf(*skill),
                    SkillDescriptionScreen::Describe(*skill), Color::FromHex(0xAE54FB)};
    }
    descriptions->SetTextsData(texts[0], texts[1], texts[2]);
    PlayerPrefsManager::Instance.UpdateProgressLevelUpSkills();
}

void LevelUp::SetSkill(int index, const Skill& skill, Skills value) {
    SkillIconData& button = SkillButtons.at(size_t(index));
    button.SkillIcon->sprite = EnumToSkillConverter::IconOf(value);
    if (const SkillToIcon* entry = EnumToSkillConverter::Find(value))
        button.SkillType->sprite = EnumToSkillConverter::Instance->IndicatorOf(entry->SkillType);
    SkillButtonNames.at(size_t(index))->SetText(SkillDescriptionScreen::NameOf(skill));
}

// ---- Choosing ----

void LevelUp::SelectSkillButton(int value) {
    PlayerClicked = true;
    if (!CanTap || SkillSelectedFlag) return;
    MoveToExit();
    if (PhotonNetworkExtension::PlayersInRoom() > 1) {
        PhotonNetworkExtension::RPC("ShowChoseTimer", RpcTarget::All, {},
                                    GameManagerForMultiplayer::Instance->photonView);
        NotifyPartner();
    }
    SetButtonsInteractable(false);
    SelectSkill(value);
    Sound::Play("Skill_Click");
    Sound::Stop("LevelUpPanel");
    if (Player::Instance->LevelUpHeal > 0) HealHero();
}

void LevelUp::NotifyPartner() {
    PhotonNetworkExtension::RPC("HideLevelUpPanel", RpcTarget::Others,
                                {RealtimeService::Instance->LocalActor()},
                                GameManagerForMultiplayer::Instance->photonView);
}

// A hero who was already at the exit moves on once everybody has chosen.
void LevelUp::MoveToExit() {
    if (GameSettings::IsSinglePlayer() || OtherPlayerClicked) Player::Instance->ContinueAutoMove();
}

void LevelUp::SelectSkill(int value) {
    Skills chosen = AvailableSkills.at(size_t(value));
    auto skill = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, chosen);
    if (skill->OneTimeSkill == OneTimeSkill::YES && !IsInTutorial())
        EnumToSkillConverter::Instance->RemoveSkill(chosen);
    skill->SkillEnum = chosen;
    _skillsToShowAfterClose = {skill};
    Player::Instance->SkillControl->AddSkill(skill);
    SkillSelectedFlag = true;
    ++NumberOfClicks;
    ++NumberOfMineClicks;
}

// Each pending level-up heals, but the effect is only shown for the last one.
void LevelUp::HealHero() {
    Player& hero = *Player::Instance;
    PlayerParameters& stats = *hero.Stats();
    stats.CurrentHP = std::clamp(stats.CurrentHP + hero.LevelUpHeal, 0, stats.MaxHealth);
    if (ExperienceLevelController::Instance->LevelUpCounter != 1) return;
    ParticleManager::ShowOn("Heal", *hero.object, 3, 0);
    UITextControl::ShowText(hero, Vector3::One(), UITextControl::Gain, Text("+", hero.LevelUpHeal));
    if (PlayerFlash::Instance) PlayerFlash::Instance->Flash(false);
}

// ---- The countdown after the first choice ----

void LevelUp::StartTimerCoroutine(bool) {
    if (!timerStarted && !AvailableSkills.empty()) StartRoutine(CountDown());
}

Routine LevelUp::CountDown() {
    timerStarted = true;
    ChoseTimerText->object->SetActive(true);
    Sound::Play("Countdown");
    int tick = 5;
    for (float secondsLeft = 5.99f; secondsLeft > 0; co_await NextFrame()) {
        if (WaitPlayerAbsence::IsShown()) continue;
        if (secondsLeft <= float(tick)) {
            Sound::Play("Countdown");
            --tick;
        }
        ChoseTimerText->SetText(Text(int(secondsLeft)));
        secondsLeft -= FrameTime();
    }
    if (!SkillSelectedFlag) SelectSkillTimer(defaultTimerSkill);
}

void LevelUp::SelectSkillTimer(int value) {
    if (!GameSettings::IsSinglePlayer()) {
        MoveToExit();
        SetButtonsInteractable(false);
        if (PhotonNetworkExtension::PlayersInRoom() > 1) NotifyPartner();
    }
    SelectSkill(value);
}

// ---- Closing ----

void LevelUp::OnFrame() {
    if (NumberOfMineClicks == 0) return;
    if (GameSettings::IsSinglePlayer())
        Close();
    else if (HaveAllPartnersChosen())
        CloseScreenMultiplayer();
}

bool LevelUp::HaveAllPartnersChosen() const {
    return std::ranges::all_of(RealtimeService::Instance->Room().Players, [&](auto& player) {
        return player.IsLocal ||
               std::ranges::find(playerClicks, player.ActorNumber) != playerClicks.end();
    });
}

void LevelUp::CloseScreenMultiplayer() {
    SetButtonsInteractable(true);
    ChoseTimerText->object->SetActive(false);
    Close();
}

void LevelUp::Close() {
    ScreenControl::Instance->OnlyShowScreen("GameHUD");
    ScreenControl::Instance->HideScreen("LevelUpScreen");
    PlayerClicked = timerStarted = false;
    GameControl::Instance->GamePause = GamePause::NO;
    NumberOfClicks = NumberOfMineClicks = 0;
    playerClicks.clear();
    StopAllRoutines();
    PlayerFlash::Enabled = true;
    ShowSkillsAfterClose();
}

void LevelUp::ShowSkillsAfterClose() {
    SkillInfoPanel->Close();
    AvailableSkills.clear();
    PlayerPrefsManager::Instance.SaveChapterProgress(true);
    ParticleManager::ShowOn("LevelUp", *Player::Instance->object, 3, 0.1f);
    for (auto& partner : ResourcesManager::Instance->FakePlayers)
        if (partner) ParticleManager::ShowOn("LevelUp", *partner->object, 3, 0.1f);
    for (auto& skill : std::exchange(_skillsToShowAfterClose, {}))
        if (SkillDescriptionScreen::Instance) SkillDescriptionScreen::Instance->ShowSkill(*skill);
    SkillButtonsControll->DisableAnimator();
    Sound::Play("LevelUp");
    if (SceneControl::CurrentScene == 1)
        ModificatorManager::ActivateGlowImage(Modificators::PlayerBuff);
    ExperienceLevelController& levelUps = *ExperienceLevelController::Instance;
    levelUps.LevelUpCounter = std::max(levelUps.LevelUpCounter - 1, 0);
    levelUps.LevelUpScreenInitialization();  // opens the next choice
}

// ---- Small components ----

void OlderLevelUp::OnFirstFrame() {
    SceneObject& usual = *NewLevelUpScreenRegular::Instance->object;
    CustomScreen* older = Create(screen, usual.Parent());
    older->object->name = usual.name;
    usual.Destroy();
    ScreenControl::Instance->AddScreen(older);
    GameControl& stage = *GameControl::Instance;
    stage.AddExperienceDue(float(stage.GetXPToLevelUp(0)));  // the last level gives no experience
}

void ChoseTimerTick::OnFirstFrame() {
    _choseTimer = TimeToWait;
    if (!_choseTimerText) _choseTimerText = object->Get<Label>();
}

void ChoseTimerTick::ShowTime() {
    _choseTimerText->SetText(Text(RoundToInt(std::max(_choseTimer, 0.0f))));
}

void ChoseTimerTick::OnFrame() {
    _choseTimer -= FrameTime();
    ShowTime();
    if (_choseTimer > 0) return;
    if (LevelUp* screen = LevelUp::Instance.Get(); screen && screen->IsOpen())
        screen->SkillSelectedFlag ? screen->CloseScreenMultiplayer() : screen->SelectSkillButton(1);
    object->SetActive(false);
}

void ChoseTimerTick::OnDisable() {
    _choseTimer = TimeToWait;
}

void ChangeOutlineLevelUpSkillButton::OnFirstFrame() {
    Deactivate();
    StartRoutine(WaitForButtons());
}

Routine ChangeOutlineLevelUpSkillButton::WaitForButtons() {
    while (!LevelUp::Instance || !LevelUp::Instance->CanTap) co_await NextFrame();
    if (_isActiveOnStart) Activate();
}

void ChangeOutlineLevelUpSkillButton::Activate() {
    if (GameSettings::IsSinglePlayer() || skillIndex < 0 || !LevelUp::Instance->CanTap ||
        !object->Get<Button>()->isInteractable)
        return;
    if (_active) _active->Deactivate();
    _image->sprite = activeSprite;
    _active = this;
}

void ChangeOutlineLevelUpSkillButton::Deactivate() {
    _image->sprite = disabledSprite;
}
