#include "game/wheels/SpinnerWheel.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Player.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/onboarding/TutorialManager.h"
#include "game/services/ParticleManager.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/stage/GameControl.h"
#include "game/stage/RunLuck.h"
#include "game/stage/SceneControl.h"
#include "game/wheels/SpinnerWheelScreen.h"

DESCRIBE(SpinnerWheel, Encounter, SpinningWheelType, ListOfRewards, figures)
DESCRIBE(SpinnerWheelInstantiator, Component, AdSpinnerWheel, SingleplayerSpinnerWheel,
         MultiplayerSpinnerWheel, PortalAndSkillSpinnerWheel)

// ---- Rewards ----

void SpinnerWheel::CheckContent(ContentReport& report) const {
    report.Check(ListOfRewards.size() == 6, "ListOfRewards needs six rewards");
}

static void SetSkill(Reward& reward, Skills skill) {
    reward.Texture = EnumToSkillConverter::IconOf(skill);
    reward.SkillReward = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill);
}

static std::vector<Reward> TutorialRewards() {
    const WheelReward& wheel = TutorialManager::Instance->TutorialWheelSkills;
    std::vector<Reward> rewards;
    for (auto* list : {&wheel.MainSkill, &wheel.OtherSkills}) {
        for (const WheelSkills& entry : *list) {
            Reward& reward = rewards.emplace_back();
            reward.RewardType = entry.RewardType;
            reward.Ammount = entry.RewardValue;
            if (entry.RewardType == GenericRewardType::Skill) SetSkill(reward, entry.SkillEnum);
        }
    }
    return rewards;
}

// On the first spin, coins stand for experience; only the second spin pays real ones.
static void ShowExperience(std::vector<Reward>& rewards) {
    for (Reward& reward : rewards)
        if (reward.RewardType == GenericRewardType::Coin)
            reward.Texture = GenericRewardManager::IconOf(GenericRewardType::Experience);
}

void SpinnerWheel::OnCreate() {
    constexpr int firstColdWorld = 4;
    bool isCold = GameSettings::FrameConfigurationID >= firstColdWorld;
    Type = isCold ? ChapterSpinnerWheelType::Chapter_2 : ChapterSpinnerWheelType::Chapter_1;
    Fill(SpinningWheelType);
}

void SpinnerWheel::Fill(Enumerations::SpinningWheelType type) {
    std::vector<Reward> newRewards;
    if (TutorialManager::Instance)
        newRewards = TutorialRewards();
    else if (IsSignedIn())
        newRewards = RewardsOf(type);
    if (!newRewards.empty()) ListOfRewards = std::move(newRewards);
    if (!ForAd) ShowExperience(ListOfRewards);
    RunRandom draw(ForAd ? "VideoWheel" : "Wheel");
    RewardIndexToGive = TutorialManager::Instance ? 0 : PickReward(ListOfRewards);
}

void SpinnerWheel::FillForAd() {
    ForAd = true;
    RunRandom::Luck.WheelSpins = std::max(RunRandom::Luck.WheelSpins, 1);
    Fill(SpinningWheelType::CoinAndDiamond);
}

void SpinnerWheel::OnFirstFrame() {
    if (!GameSettings::IsSinglePlayer() && PhotonNetworkExtension::IsMasterClient())
        PhotonNetworkExtension::RPC("SyncSpinnerWheel", RpcTarget::Others, {RewardIndexToGive},
                                    GameManagerForMultiplayer::Instance->photonView);
}

void SpinnerWheel::SetRewardIndex(int index) {
    if (index >= 0 && index < int(ListOfRewards.size())) RewardIndexToGive = index;
}

void SpinnerWheel::ChooseSkills() {
    const EnumToSkillConverter& catalogue = *EnumToSkillConverter::Instance;
    RunRandom draw("WheelSkills");
    std::vector<SkillToIcon> skills = catalogue.DrawLevelUpSkills(ListOfRewards.size());
    for (Reward& reward : ListOfRewards) {
        if (reward.SkillReward) continue;
        if (reward.RewardType == GenericRewardType::AngelSkill)
            SetSkill(reward, catalogue.DrawAngelSkill().SkillEnum);
        if (reward.RewardType != GenericRewardType::Skill) continue;
        SetSkill(reward, skills.back().SkillEnum);
        skills.pop_back();
    }
}

// ---- In the level ----

bool SpinnerWheel::HasAppeared() const {
    return figures[size_t(Type)]->IsActiveSelf();
}

// Appears once the fight is over, and never under the hero.
void SpinnerWheel::OnFrame() {
    constexpr float size = 1.6f;
    Player* hero = Player::Instance.Get();
    if (!hero || !GameControl::Instance->EndStageFlag) return;
    if (!HasAppeared() && Distance(hero->object->Position(), object->Position()) > size)
        StartRoutine(AnimateAppearance());
    if (isScreenRequested && !isOpened && IsPlayerAvailable()) {
        isOpened = true;
        SpinnerWheelRightShower::Show(ForAd ? "AdSpinnerWheel" : "SpinningWheelScreen", *this);
    }
}

Routine SpinnerWheel::AnimateAppearance() {
    Ref<SceneObject> figure = figures[size_t(Type)];
    figure->SetActive(true);
    Sound::Play("WheelAssembly");
    ParticleManager::ShowAt("JumpLandPuff", object->Position());
    for (float progress = 0; progress < 1; progress += FrameTime() / 0.4f) {
        float overshoot = 0.5f * progress * (1 - progress);
        figure->SetLocalScale(Vector3::One() * (progress + overshoot));
        co_await NextFrame();
    }
    figure->SetLocalScale(Vector3::One());
}

bool SpinnerWheel::CanBeTouchedBy(const Collider& other) const {
    bool isBot = other.object->tag == "PlayerCoopFake";
    return HasAppeared() && (isBot || IsHero(other));
}

void SpinnerWheel::OnTouched() {
    ShowSpinningWheel();
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC("SyncShowSpinnerWheel", RpcTarget::Others, {},
                                    GameManagerForMultiplayer::Instance->photonView);
}

void SpinnerWheel::ShowSpinningWheel() {
    isScreenRequested = true;
}

// ---- Choice of the wheel ----

void SpinnerWheelInstantiator::OnFirstFrame() {
    if (!GameControl::Instance->InstantiateSpinnerWheel) return;
    SpinnerWheel* wheel = Create(Choose(), object->Position());
    wheel->AdSpinnerWheel = AdSpinnerWheel;
    if (RunRandom::Luck.WheelSpins > 0) wheel->FillForAd();  // spun before the game was closed
}

// A portal in the last level would lead back to its boss.
const Template<SpinnerWheel>& SpinnerWheelInstantiator::Choose() const {
    if (!GameSettings::IsSinglePlayer() || SceneControl::IsLastLevel())
        return MultiplayerSpinnerWheel;
    return RunRandom::Luck.IsHeroHurt ? SingleplayerSpinnerWheel : PortalAndSkillSpinnerWheel;
}
