// No scene of the game uses these: tiles of the older talent board. A tap shows a description.
#pragma once

#include "engine/canvas/Button.h"
#include "game/progression/board/BoardTalent.h"

class TalentBackground;

enum class TalentType { Regular, Special };

class TalentUINew : public BoardTalent {
public:
    int ID = 0;  // position on the board, starting at 1

    bool IsSpecial() const { return _talentType == TalentType::Special; }
    void ShowInfo();
    void HideInfo();

protected:
    void OnFrame() override;

private:
    void OnTalentClick();

    TalentType _talentType{};
    Ref<TalentBackground> _talentDescription;
};

// Covers the board, and passes its taps on to the tile below.
class TalentGroupTutorialClick : public Button {
public:
    void OnPointerClick(const PointerEvent& pointer) override;
};
