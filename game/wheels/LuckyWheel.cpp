#include "game/wheels/LuckyWheel.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/rewards/GenericRewardManager.h"

DESCRIBE(Reward, void, RewardType, Texture, Ammount, Chance)
DESCRIBE(WheelField, Component, Icon, Background, Outline, amount)
DESCRIBE(LuckyWheel, Component, SpinWheel, ArrowAnim, ImagesOfRewards, FullCirlces)

static constexpr int Fields = 6;
static constexpr float FieldAngle = 360.0f / Fields;

// ---- Rewards ----

std::vector<Reward> RewardsOf(SpinningWheelType type, int multiplier) {
    std::vector<Reward> rewards;
    auto table = GamesparksData::SpinningWheelDataGS.find(type);
    if (table == GamesparksData::SpinningWheelDataGS.end()) return rewards;
    for (const GamesparksData::SpinningWheelRewardData& entry : table->second)
        rewards.push_back({entry.RewardType, {}, multiplier * entry.Amount, entry.Chance, {}});
    return rewards;
}

int PickReward(const std::vector<Reward>& rewards, int fallback) {
    float drawn = Chance().Range(0.0f, 100.0f), sum = 0;
    for (size_t i = 0; i < rewards.size(); ++i)
        if ((sum += rewards[i].Chance) >= drawn) return int(i);
    return fallback;
}

// ---- A field ----

static bool HasAmount(GenericRewardType type) {
    switch (type) {
        case GenericRewardType::Skill:
        case GenericRewardType::AngelSkill:
        case GenericRewardType::Heal:
        case GenericRewardType::BadPortal:
        case GenericRewardType::EpicBadPortal:
        case GenericRewardType::GoodPortal:
        case GenericRewardType::Item:
            return false;
        default:
            return true;
    }
}

void WheelField::Show(const Reward& reward, bool showText) {
    showText = showText && HasAmount(reward.RewardType);
    amount->SetText(showText ? Text("x", reward.Ammount) : "");
    Icon->sprite =
        reward.Texture ? reward.Texture : GenericRewardManager::IconOf(reward.RewardType);
    float size = showText ? 112.0f : 150.0f;
    Rect& slot = *Rect::Of(*Icon->object);
    slot.SetSize({size, size});
    slot.SetOffset({0, showText ? -56.0f : -92.0f});
    Background->object->SetActive(reward.RewardType == GenericRewardType::Blueprint);
    Outline->color.a = 0;
}

Routine WheelField::Flash() {
    CanvasMotion::Pop(*Icon->object, 0.35f);
    for (float elapsed = 0; elapsed < 0.5f; elapsed += UnscaledFrameTime()) {
        Outline->color.a = 0.8f * std::abs(std::sin(2 * Pi * elapsed / 0.5f));
        co_await NextFrame();
    }
    Outline->color.a = 0;
}

// ---- The wheel ----

static constexpr float SpinTime = 3.5f;
static constexpr float PullTime = 0.3f, PullAngle = 18;
static constexpr float PegAngle = 30;
static constexpr float PegHold = 7, PegBend = 24;  // how long a peg pushes the pointer, and how far

void LuckyWheel::CheckContent(ContentReport& report) const {
    report.Check(ImagesOfRewards.size() == Fields, "ImagesOfRewards needs exactly six entries");
    report.Check(FullCirlces > 0, "FullCirlces must be above 0");
}

void LuckyWheel::OnCreate() {
    for (auto& field : ImagesOfRewards) colors.push_back(field->object->Get<Image>()->color);
}

void LuckyWheel::SetReawards(const std::vector<Reward>& rewards, int winningIndex, bool showText) {
    _rewards.clear();
    for (size_t i = 0; i < rewards.size() && i < Fields; ++i) {
        size_t slot = (size_t(winningIndex) + i) % rewards.size();
        _rewards.push_back(rewards[slot]);
        ImagesOfRewards[i]->Show(rewards[slot], showText);
        ImagesOfRewards[i]->object->Get<Image>()->color = colors[slot % Fields];
    }
    spin = {};
    angle = -FieldAngle * (float(Chance().Range(0, Fields)) + 0.5f);
    // Somewhere within the first field, but not on its edge.
    finalAngle = -360.0f * float(FullCirlces) + FieldAngle / 2 + Chance().Range(-21.0f, 21.0f);
    WheelSpin::Turn(*SpinWheel->object, angle);
}

int LuckyWheel::FieldOnTop() const {
    return int((angle - 360 * std::floor(angle / 360)) / FieldAngle) % Fields;
}

const Reward* LuckyWheel::Won() const {
    auto field = size_t(FieldOnTop());
    return field < _rewards.size() ? &_rewards[field] : nullptr;
}

void LuckyWheel::Spin() {
    isPulledBack = false;
    spin.Start(angle, angle + PullAngle, PullTime);
    Sound::Play("WheelSpinSound");
}

void LuckyWheel::OnFrame() {
    bend *= 0.8f;
    if (spin.IsRunning()) Turn();
    ArrowAnim->object->SetLocalRotation(Quaternion::Euler(0, 0, bend));
}

void LuckyWheel::Turn() {
    auto pegsPassed = [this] { return std::floor((-angle - PegHold) / PegAngle); };
    float before = pegsPassed();
    bool isTurning = spin.Advance(UnscaledFrameTime());
    angle = spin.Angle();
    WheelSpin::Turn(*SpinWheel->object, angle);
    if (pegsPassed() > before) {
        bend = PegBend;
        Sound::Play("WheelSpin");
    }
    float sincePeg = -angle - PegAngle * std::floor(-angle / PegAngle);
    if (sincePeg < PegHold) bend = std::max(bend, PegBend * sincePeg / PegHold);
    if (isTurning) return;
    if (!std::exchange(isPulledBack, true)) return spin.Start(angle, finalAngle, SpinTime);
    Sound::Play("SpinStop");
    CanvasMotion::Pop(*object, 0.06f);
    StartRoutine(ImagesOfRewards[size_t(FieldOnTop())]->Flash());
}
