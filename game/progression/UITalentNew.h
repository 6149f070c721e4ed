// A talent on its page. A tap turns its tile to the sentence that says what it does.
#pragma once

#include <string>

#include "engine/Component.h"
#include "game/Enumerations.h"

class CanvasGroup;
class Image;
class Label;

// Lies over the tile: with that sentence, or empty as long as nobody owns the talent.
class TalentBackground : public Component {
public:
    void TurnOn(const std::string& text);
    void TurnOff();

private:
    Ref<CanvasGroup> _thisCanvasGroup;
    Ref<Label> _text;
};

class UITalentNew : public Component {
public:
    Talents TalentEnum() const { return _talentEnum; }

    void SetLevelText();  // as the profile says
    void ShowDescription(bool isShown);
    void OnTalentClick();
    void AcquireTalent();  // the roulette has stopped here

protected:
    void OnFirstFrame() override { SetLevelText(); }

private:
    void ShowSide();

    Talents _talentEnum{};
    Ref<Label> _talentLevelText;
    Ref<Image> _icon;
    Ref<TalentBackground> TalentBackgroud;
    Ref<SceneObject> lock;
    bool isDescribed = false;
};
