// One hero that the player can choose.
#pragma once

#include <string>

#include "engine/Template.h"

class SceneObject;

struct CharacterInfoData {
    std::string CharacterName;      // also what is remembered, and a part of the keys of his texts
    std::string CharacterSprite;    // the camera picture of his face
    Template<> MapCharacterSprite;  // his figure on the stage map
    Template<> PlayerPrefab;        // who goes into the runs
    Template<> EquipmentPrefab;     // who tries on items in the menu
    Template<> CharacterHead;       // for vehicles
    std::string FakePlayerResourceLocation, RealPlayerResourceLocation;  // for runs with a partner

    bool IsToCome() const { return CharacterName.empty(); }
    const std::string& Description() const;
    const std::string& SecondaryAttack() const;
};
