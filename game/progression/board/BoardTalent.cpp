#include "game/progression/board/BoardTalent.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"

DESCRIBE(BoardTalent, Component, _talentEnum, _icon, _talentNameText, _talentLevelText,
         _selectedTalentIndicator, _acquiredTalentImage, SelectTalent, DeselectTalent)

using GamesparksData::PlayerData;

float BoardTalent::Fade(float value, float goal, float speed) {
    value = Lerp(value, goal, Clamp01(speed * FrameTime()));
    return std::abs(goal - value) <= 0.1f ? goal : value;
}

void BoardTalent::SetTalentData(Talents talent) {
    _talentEnum = talent;
    _icon->sprite = Text("Talent", NameOf(talent));
}

const SpriteName& BoardTalent::GetTalentIcon() const {
    return _icon->sprite;
}

int BoardTalent::OwnedLevel() const {
    auto& talents = PlayerData.AcquiredTalents;
    auto owned =
        std::ranges::find(talents, _talentEnum, &GamesparksData::AcquiredTalents::TalentEnum);
    return owned == talents.end() ? 0 : owned->Level;
}

void BoardTalent::OnFrame() {
    _talentNameText->SetText(TalentManager::ConvertEnumToTalent(_talentEnum)->Name());
    Opacity& indicator = _selectedTalentIndicator->opacity;
    indicator = _isTalentSelected ? Fade(indicator, 1) : Fade(indicator, 0, deselectSpeed);
    Opacity& acquired = _acquiredTalentImage->opacity;
    acquired = Fade(acquired, IsTalentAcquired ? 1 : 0);
}
