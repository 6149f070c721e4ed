// A hero that the player can choose.
#pragma once

#include <string>

#include "engine/Template.h"

class SceneObject;

struct CharacterInfoData {
    std::string CharacterName;      // also saved as the player's choice, and part of his text keys
    std::string CharacterSprite;    // his portrait
    Template<> MapCharacterSprite;  // his figure on the stage map
    Template<> PlayerPrefab;        // the hero in runs
    Template<> EquipmentPrefab;     // his model in the menu, which wears the equipment
    Template<> CharacterHead;       // his head, for vehicles
    std::string FakePlayerResourceLocation, RealPlayerResourceLocation;  // for runs with a partner

    bool IsComingSoon() const { return CharacterName.empty(); }
    const std::string& Description() const;
    const std::string& SecondaryAttack() const;
};
