// The angel offers a heal and a skill. The hero takes one of them by walking into it.
#pragma once

#include <memory>

#include "engine/canvas/Sprites.h"
#include "game/skills/encounters/Encounter.h"

class Animator;
class Collider;
class Skill;
class Sprite;

class AngelItem : public Encounter {
public:
    // The gift can't be taken before this.
    void Initialize(const SpriteName& icon, std::shared_ptr<Skill> skill);
    void SetColliderState(bool isOn);
    bool HasSkill() const { return bool(_skill); }

protected:
    void OnCreate() override { SetColliderState(false); }
    void OnTouched() override;

private:
    Ref<Sprite> _skillIcon;
    Ref<Collider> _collider;

    std::shared_ptr<Skill> _skill;
};

// An arrow on the ground that points to one of the gifts.
class Pointer : public Component {
public:
    void Disable();  // fades it out

protected:
    void OnFrame() override;

private:
    Ref<Sprite> _pointerBasic, _pointerGlow;
    int _disabledTransparency = 60;  // opacity, of 255

    bool _disable = false;
};

class Angel : public Component {
public:
    static inline Ref<Angel> Instance;

    void AssignItems();                      // draws a skill for both players
    void AssignItemsMultiplayer(int skill);  // receives the skill that the master client has drawn
    void Disable();                          // called once one of the gifts is taken

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<AngelItem> _healItem, _skillItem;
    Ref<Animator> _anim;
};
