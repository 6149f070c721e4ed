// Facts about the run that accompany every analytics event.
#include <cmath>

#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/InTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/GameControl.h"

static std::string BattleMode() {
    if (IsInTutorial()) return "tutorial";
    const ClassInfo* mode = ClassOf(*GameControl::Instance);
    if (!mode) return "regular";
    if (mode->name == "CartDefenceGameControl") return "cart_defence";
    if (mode->name == "TowerDefenceGameControl") return "tower_defence";
    if (mode->name == "QuarnRunnerGameControl") return "gantlet";
    return "regular";
}

static std::string SkillsOn(const NewLevelUpScreen* levelUp) {
    const CustomScreen* screen = levelUp ? levelUp->object->Get<CustomScreen>() : nullptr;
    bool isShown = screen && screen->IsScreenActive();
    return isShown ? WriteField(levelUp->GetActiveSkills()).Write() : "";
}

static std::string BattleSkillset() {
    std::string shared = SkillsOn(NewLevelUpScreenMultiple::Instance.Get());
    return shared.empty() ? SkillsOn(NewLevelUpScreenRegular::Instance.Get()) : shared;
}

static void AddRunProperties(Json& properties) {
    if (const GameControl* stage = GameControl::Instance.Get()) {
        properties["battle_mode"] = BattleMode();
        properties["battle_timer"] = int(std::nearbyint(stage->BattleTimer));
    }
    if (Player::Instance) properties["battle_player_level"] = Player::Instance->Stats()->Level;
    properties["battle_skillset"] = BattleSkillset();
}
static const bool isListening = (AnalyticsManager::OnUserProperties.Add(AddRunProperties), true);
