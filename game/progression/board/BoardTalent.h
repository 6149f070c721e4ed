// No scene of the game uses this: a tile of the older talent boards. Acquiring a talent there only
// shows it; nothing is bought.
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

    // Returns the next value of a fade, which slows down towards the goal and snaps to it at the
    // end. The speed is a fraction of the remaining distance per second.
    static float Fade(float value, float goal, float speed = 10);

protected:
    void OnFirstFrame() override { SetTalentData(_talentEnum); }
    void OnFrame() override;
    int OwnedLevel() const;  // 0 if the player doesn't own it

    Talents _talentEnum{};
    bool _isTalentSelected = false;
    float deselectSpeed = 10;
    Ref<Image> _icon;
    Ref<Label> _talentNameText, _talentLevelText;
    Ref<CanvasGroup> _selectedTalentIndicator, _acquiredTalentImage;
};
