// The choice of a hero, in the place of the equipment page. Whoever is chosen goes into the runs,
// tries on the items and stands on the map.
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
    void SelectDefaultCharacter();  // whom this device remembers
    void Button_Select();           // back to the items

    // Also where the page is not there, or still to be opened.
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

    std::vector<CharacterInfoData> _characterInfoList;  // empty ones are still to come
    Ref<SceneObject> _screen, _modelMovePoint, _container;
    Template<> portraitsPrefab;
    Ref<SceneObject> portraits;  // who are pictured, as long as the screen is open
    Ref<Label> _nameText, _descriptionText;
    Template<CharacterSelectButton> _characterButtonPrefab, _comingSoonCharacterButtonPrefab;
};
