// A talent on the talents page. Tapping its tile flips it to a description.
#pragma once

#include <string>

#include "engine/Component.h"
#include "game/Enumerations.h"

class CanvasGroup;
class Image;
class Label;

// Covers the tile: with the description, or empty as long as the player doesn't own the talent.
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

    void SetLevelText();  // from the player's profile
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
