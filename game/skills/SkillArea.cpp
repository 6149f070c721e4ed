#include "game/skills/SkillArea.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/skills/FlyingIcon.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillDescriptionScreen.h"

DESCRIBE(SkillArea, Component, _reel, OffsetBetweenImages, MovementSpeed, ChangeNameTextInterval,
         _recoilAmount, _recoilSpeedDown, _recoilSpeedUp, SkillName, _description, _card, OnClick)
DESCRIBE(RegularLevelUpSkillArea, SkillArea)
DESCRIBE(MultipleLevelUpSkillArea, SkillArea, _icon, _delay)

void SkillArea::CheckContent(ContentReport& report) const {
    report.Check(_reel && !_reel->object->Children().empty(), "_reel needs at least one icon");
}

void SkillArea::OnCreate() {
    for (SceneObject* icon : _reel->object->Children()) ImagesInRow.push_back(icon->Get<Image>());
}

void SkillArea::StartSlotMove() {
    const std::vector<SkillToIcon>& decoys = EnumToSkillConverter::Instance->AllSkills;
    for (auto& icon : ImagesInRow)
        icon->sprite =
            icon == ImagesInRow.back() || decoys.empty() ? _offer.Icon : Chance().Pick(decoys).Icon;
    _reel->SetOffset({});
    _card->color = Color::FromHex(0x4A62C0);
    SkillName->SetText("");
    if (_description) _description->SetText("");
    _untilNextName = 0;
    IsSlotAnimationFinished = false;
    StartSlot = true;
}

void SkillArea::OnFrame() {
    if (!StartSlot) return;
    float end = -float(OffsetBetweenImages) * float(ImagesInRow.size() - 1);
    float offset = MoveTowards(_reel->Offset().y, end, MovementSpeed * FrameTime());
    _reel->SetOffset({0, offset});
    if (std::abs(offset - end) < 0.5f) return Stop();
    _untilNextName -= FrameTime();
    if (_untilNextName > 0) return;
    _untilNextName = ChangeNameTextInterval;
    Sound::Play("Skill_Shuffle");
    const std::vector<SkillToIcon>& names = EnumToSkillConverter::Instance->AllSkills;
    if (!names.empty()) ShowName(Chance().Pick(names).SkillEnum);
}

void SkillArea::Stop() {
    Sound::Play("Skill_Big_Icon");
    StartSlot = false;
    ShowName(_offer.SkillEnum);
    static constexpr int colors[] = {0xD9603A, 0x35A45A, 0x3F74DE};  // by SkillType
    _card->color = Color::FromHex(colors[int(_offer.SkillType)]);
    auto skill = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, _offer.SkillEnum);
    if (skill && _description) _description->SetText(SkillDescriptionScreen::Describe(*skill));
    IsSlotAnimationFinished = true;
    object->GetInParents<NewLevelUpScreen>()->SetCanClick();
    StartRoutine(Recoil());
}

void SkillArea::ShowName(Skills skill) {
    auto named = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill);
    if (named) SkillName->SetText(SkillDescriptionScreen::NameOf(*named));
}

Routine SkillArea::Recoil() {
    float home = _reel->Offset().y, low = home - _recoilAmount;
    for (float progress = 0; progress < 1; progress += _recoilSpeedDown * FrameTime()) {
        _reel->SetOffset({0, Lerp(home, low, progress)});
        co_await NextFrame();
    }
    for (float progress = 0; progress < 1; progress += _recoilSpeedUp * FrameTime()) {
        _reel->SetOffset({0, Lerp(low, home, progress)});
        co_await NextFrame();
    }
    _reel->SetOffset({0, home});
}

void SkillArea::Darken() {
    _card->color = Color::FromHex(0x2A3668);
}

void RegularLevelUpSkillArea::OnClick() {
    NewLevelUpScreenRegular::Instance->Select(SkillToGet());
}

void MultipleLevelUpSkillArea::StartSlotMove() {
    SkillArea::StartSlotMove();
    _icon->GoHome();
    SkillName->object->SetActive(true);
    StartRoutine(StartLater());
}

Routine MultipleLevelUpSkillArea::StartLater() {
    StartSlot = false;
    co_await Seconds(_delay);
    StartSlot = true;
}

void MultipleLevelUpSkillArea::Move(const SceneObject& target) {
    SkillName->object->SetActive(false);
    Darken();
    _icon->FlyTo(target);
}

void MultipleLevelUpSkillArea::OnClick() {
    NewLevelUpScreenMultiple::Instance->SelectSkill(*this);
}
