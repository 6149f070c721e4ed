// A hero in the selection row. A tap opens his description.
#pragma once

#include "engine/Component.h"
#include "game/CharacterInfoData.h"

class Image;
class Label;

class CharacterSelectButton : public Component {
public:
    void Init(const CharacterInfoData& hero);
    void SelectCharacter();

protected:
    void OnFrame() override;

private:
    Ref<SceneObject> edge;  // around the selected hero
    Ref<Image> _iconImage;
    Ref<Label> _nameText;
    CharacterInfoData _characterInfo;
};

// The popup "CharacterSelectPopup": describes the hero, and has the button that selects him.
class CharacterInfoPopup : public Component {
public:
    static inline Ref<CharacterInfoPopup> Instance;

    void InitializePopup(const CharacterInfoData& hero);
    void OnCharacterSelectButtonClick();

protected:
    void OnCreate() override;

private:
    Ref<Label> _nameText, _descriptionText, _secondaryAttackDescription;
    Ref<Image> _characterIconImage;
    CharacterInfoData _characterInfo;
};
