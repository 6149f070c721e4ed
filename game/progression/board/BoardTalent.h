// No scene of the game uses this: a tile of the older talent boards. What is acquired there is
// shown, and never bought.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class CanvasGroup;
class Image;
class Label;

class BoardTalent : public Component {
public:
    bool IsTalentAcquired = false;

    Talents GetTalentEnum() const { return _talentEnum; }
    const SpriteName& GetTalentIcon() const;
    void SetTalentData(Talents talent);
    void SelectTalent() { _isTalentSelected = true; }
    void DeselectTalent() { _isTalentSelected = false; }

    // The next value of a fade: quick at first, and there once it is near. Speeds are parts of the
    // way a second.
    static float Fade(float value, float goal, float speed = 10);

protected:
    void OnFirstFrame() override { SetTalentData(_talentEnum); }
    void OnFrame() override;
    int OwnedLevel() const;  // 0 as long as the player has not bought it

    Talents _talentEnum{};
    bool _isTalentSelected = false;
    float deselectSpeed = 10;
    Ref<Image> _icon;
    Ref<Label> _talentNameText, _talentLevelText;
    Ref<CanvasGroup> _selectedTalentIndicator, _acquiredTalentImage;
};
