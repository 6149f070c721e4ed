#include "game/skills/NewLevelUpScreen.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/WaitPlayerAbsence.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/SkillArea.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/RunLuck.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(NewLevelUpScreen, Component, Areas, _chooseTimer, ChooseTimerText, _chooseTimerFill,
         _timerForSelectingSkill)

void NewLevelUpScreen::OnCreate() {
    StopSelectSkillTimer();
}

// The tutorial's level-ups are fixed; all others are drawn at random.
std::vector<SkillToIcon> NewLevelUpScreen::Offers(bool isSecondDraw) const {
    if (TutorialRun* tutorial = TutorialRun::Present.Get())
        if (auto skills = tutorial->SetTutorialSkills(); !skills.empty()) return skills;
    int level = ExperienceLevelController::Instance->NextPendingLevel();
    int skills = int(Player::Instance->SkillControl->GetAllSkills().size());
    RunRandom draw(isSecondDraw ? "SecondDraw" : object->name, level + skills);
    return EnumToSkillConverter::Instance->DrawLevelUpSkills(Areas.size());
}

void NewLevelUpScreen::InitializeScreen() {
    bool isSecondDraw = std::exchange(IsScreenActive, true);
    _hasAnswered = false;
    GameControl::Instance->DestroyMinesInRadius();
    Sound::Play("LevelUpPanel");
    Sound::Play("Skill_Anim_Start");
    std::vector<SkillToIcon> offers = Offers(isSecondDraw);
    for (size_t i = 0; i < Areas.size(); ++i) {
        Areas[i]->InitializeSkillToGet(offers[i % offers.size()]);
        Areas[i]->StartSlotMove();
    }
}

void NewLevelUpScreen::SetCanClick() {
    if (!std::all_of(Areas.begin(), Areas.end(),
                     [](auto& area) { return area->IsSlotAnimationFinished; }))
        return;
    CanClick = true;
    _shownAt = UnscaledTime();
    if (BotPartner::Instance) BotPartner::Instance->LevelingUp = true;
}

// Players who tap quickly while the reels spin must not take a skill before they have seen it.
// Whoever taps on for a second has seen it.
bool NewLevelUpScreen::TakesTap() {
    constexpr double longestGap = 0.3, longestSeries = 1;  // seconds
    double now = UnscaledTime();
    if (CanClick && (now - _earlyTapAt > longestGap || now - _shownAt > longestSeries)) return true;
    _earlyTapAt = now;
    return false;
}

std::vector<std::string> NewLevelUpScreen::GetActiveSkills() const {
    std::vector<std::string> names;
    for (auto& area : Areas) names.emplace_back(NameOf(area->SkillToGet()));
    return names;
}

void NewLevelUpScreen::EndChoice() {
    IsScreenActive = CanClick = SkillSelectedByPlayer = _partnerHasSelected = false;
    StopSelectSkillTimer();
}

// ---- With a partner ----

bool NewLevelUpScreen::HasPartner() const {
    return GameSettings::IsSinglePlayer() ? bool(BotPartner::Instance)
                                          : PhotonNetworkExtension::HasPartner();
}

void NewLevelUpScreen::OnSkillSelected() {
    CanClick = false;
    SkillSelectedByPlayer = true;
    if (!GameSettings::IsSinglePlayer()) NotifyPartner();
    CloseWhenAllHaveSelected();
}

void NewLevelUpScreen::OnPartnerSelected() {
    if (!IsChoiceDue()) {
        // Keeps the partner from waiting for a choice that this player doesn't have.
        if (!std::exchange(_hasAnswered, true)) NotifyPartner();
        return;
    }
    _partnerHasSelected = true;
    if (IsScreenActive) CloseWhenAllHaveSelected();
}

void NewLevelUpScreen::CloseWhenAllHaveSelected() {
    if (SkillSelectedByPlayer && (_partnerHasSelected || !HasPartner())) return Close();
    _startSelectSkillTimer = true;
    _chooseTimer->SetActive(true);
}

void NewLevelUpScreen::StopSelectSkillTimer() {
    _startSelectSkillTimer = false;
    _currentSelectSkillTimer = _timerForSelectingSkill;
    _chooseTimer->SetActive(false);
}

void NewLevelUpScreen::OnFrame() {
    if (!IsScreenActive) return;
    if (SkillSelectedByPlayer && !HasPartner()) return Close();
    if (_startSelectSkillTimer && !HasPartner()) StopSelectSkillTimer();
    if (_startSelectSkillTimer && !WaitPlayerAbsence::IsShown()) RunTimer();
}

void NewLevelUpScreen::RunTimer() {
    _currentSelectSkillTimer -= FrameTime();
    ChooseTimerText->SetText(Text(RoundToInt(std::max(_currentSelectSkillTimer, 0.0f))));
    _chooseTimerFill->fill = Clamp01(_currentSelectSkillTimer / _timerForSelectingSkill);
    constexpr float gracePeriod = 1;  // seconds for the partner's last-moment choice to arrive
    if (_currentSelectSkillTimer <= (SkillSelectedByPlayer ? -gracePeriod : 0)) OnTimeUp();
}
