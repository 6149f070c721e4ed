// Hero selection, in place of the equipment page. The selected hero is used in runs, on the
// equipment page and on the map.
#pragma once

#include <vector>

#include "engine/Template.h"
#include "game/CharacterInfoData.h"
#include "game/services/MonoAwakeSingleton.h"

class CharacterSelectButton;
class Label;

class CharacterSelectPopup : public MonoAwakeSingleton<CharacterSelectPopup> {
public:
    void OpenScreen();
    void ChangeCharacter(const CharacterInfoData& hero);
    void SelectDefaultCharacter();  // the one stored on this device
    void Button_Select();           // returns to the equipment page

    // These also work if the page doesn't exist, or hasn't been opened yet.
    static const std::vector<CharacterInfoData>& Heroes();
    static void PlayAsStoredHero();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    int Order() const override { return 30; }  // after the equipment page knows its hero
    void CheckContent(ContentReport& report) const override;
    void ShowModel(const CharacterInfoData& hero);

    std::vector<CharacterInfoData> _characterInfoList;  // empty entries are heroes still to come
    Ref<SceneObject> _screen, _modelMovePoint, _container;
    Template<> portraitsPrefab;
    Ref<SceneObject> portraits;  // models for the portraits, while the screen is open
    Ref<Label> _nameText, _descriptionText;
    Template<CharacterSelectButton> _characterButtonPrefab, _comingSoonCharacterButtonPrefab;
};
