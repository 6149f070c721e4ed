// The devil, who sells a strong skill for a fifth of the hero's maximum health. The game clock
// stops while his offer is open.
#pragma once

#include <memory>
#include <optional>

#include "game/Enumerations.h"
#include "game/skills/encounters/Encounter.h"

class Image;
class Label;
class Skill;

class Devil : public Encounter {
public:
    static inline Ref<Devil> Instance;
    bool Move = false;  // flies away

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnTouched() override;

private:
    float MovementSpeed = 9;  // units a second
};

class DevilScreen : public Component {
public:
    void OnAcceptButtonClick();
    void OnDeclineButtonClick();

protected:
    void OnCreate() override;

private:
    void ShowOffer();
    bool Close();

    Ref<Label> OfferedSkillText, LoseHPText, _description;
    Ref<Image> _icon;

    std::optional<DevilSkills> _offeredSkill;  // the same for every devil of a run
};
