#include "game/skills/Talents.h"

#include "engine/Math.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/LocalizationController.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/SkillDescriptionScreen.h"

using GamesparksData::PlayerData;

static float ValueOf(int id) {
    auto& owned = PlayerData.AcquiredTalents;
    auto talent = std::ranges::find(owned, id, &GamesparksData::AcquiredTalents::TalentID);
    auto row = GamesparksData::TalentDataGS.find(id);
    if (talent == owned.end() || row == GamesparksData::TalentDataGS.end()) return 0;
    return row->second.BaseValue + row->second.IncreasePerLevel * float(talent->Level);
}

Talent::Talent(int id) : ID(id), IncreaseStatValue(ValueOf(id)) {}

const std::string& Talent::Name() const {
    return LocalizationController::GetSingleText(Text("Talent_", ID, "_Name"));
}
const std::string& Talent::Description() const {
    return LocalizationController::GetSingleText(Text("Talent_", ID));
}

static PlayerParameters& Stats() {
    return *Player::Instance->Stats();
}

void RecoverTalent::Activate() {
    Stats().HeartHealIncrease = IncreaseStatValue;
}
void AttackTalent::Activate() {
    Stats().CurrentDamage += TruncateToInt(IncreaseStatValue);
}
void MaxHPTalent::Activate() {
    Stats().MaxHealth += TruncateToInt(IncreaseStatValue);
}
void CollisionResistanceTalent::Activate() {
    Player::Instance->CollisionDamageResistance += TruncateToInt(IncreaseStatValue);
}
void AttackSpeedTalent::Activate() {
    Stats().AttackSpeed += Stats().AttackSpeed * IncreaseStatValue / 100;
    Player::Instance->UpdateAttackSpeed();
}
void LevelUpHealTalent::Activate() {
    Player::Instance->LevelUpHeal += TruncateToInt(IncreaseStatValue);
}
void MovementSpeedTalent::Activate() {
    Stats().MovementSpeed += Stats().MovementSpeed * IncreaseStatValue / 100;
}
void SecondaryAttackPowerTalent::Activate() {
    Stats().SecondaryAttackDamageIncrease += RoundToInt(IncreaseStatValue);
}
void SecondaryAttackChargeTalent::Activate() {
    Stats().SecondaryAttackChargeSpeedIcrease += RoundToInt(IncreaseStatValue);
}

// Gives one more skill to choose, like a level-up.
void GloryTalent::Activate() {
    ExperienceLevelController* levelUps = ExperienceLevelController::Instance.Get();
    if (!levelUps) return;
    if (SkillDescriptionScreen::Instance) SkillDescriptionScreen::Instance->Disable();
    ++levelUps->LevelUpCounter;
    levelUps->LevelUpScreenInitialization();
}

// ---- Boosts for the partner, even one who joins later ----

static void BoostPartner(const char* call, float value) {
    GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get();
    if (GameSettings::GameState == GameState::Multiplayer && coordinator)
        PhotonNetworkExtension::RPC(call, RpcTarget::OthersBuffered, {TruncateToInt(value)},
                                    coordinator->photonView);
}

void MaxHPAuraTalent::Activate() {
    BoostPartner("MaxHPAuraTalent", IncreaseStatValue);
}
void AttackAuraTalent::Activate() {
    BoostPartner("AttackAuraTalent", IncreaseStatValue);
}
