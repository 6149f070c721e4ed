#include "game/CharacterInfoData.h"

#include "engine/Describe.h"
#include "game/services/LocalizationController.h"

DESCRIBE(CharacterInfoData, void, CharacterName, CharacterSprite, MapCharacterSprite, PlayerPrefab,
         EquipmentPrefab, CharacterHead, FakePlayerResourceLocation, RealPlayerResourceLocation)

const std::string& CharacterInfoData::Description() const {
    return LocalizationController::GetSingleText("Character_" + CharacterName + "_Description");
}
const std::string& CharacterInfoData::SecondaryAttack() const {
    return LocalizationController::GetSingleText("Character_" + CharacterName + "_Secondary");
}
