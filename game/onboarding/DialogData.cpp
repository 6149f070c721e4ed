#include "game/onboarding/DialogData.h"

#include "engine/Describe.h"

DESCRIBE(DialogLine, void, Speaker, Text)
DESCRIBE(DialogData, void, DialogLines)
DESCRIBE(CharacterInfo, void, CharacterName, CharacterSprite)
DESCRIBE(CharacterInfoHolder, Component, DialogInfo)
