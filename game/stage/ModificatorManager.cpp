#include "game/stage/ModificatorManager.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/CharacterBehavior.h"
#include "game/combat/CharacterParameters.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ModificatorHUD.h"

DESCRIBE(ModificatorManager, Component, drawnForEachRun)

// In the order of the enumeration; the backend counts from 1.
static constexpr struct {
    ModificatorType type;
    float value;  // used when not signed in
} Catalogue[] = {{ModificatorType::Enemy, 0.3f}, {ModificatorType::Player, 0.3f},
                 {ModificatorType::EndGame, 5},  {ModificatorType::EndGame, 10},
                 {ModificatorType::Player, 2},   {ModificatorType::EndGame, -1},
                 {ModificatorType::Player, 1},   {ModificatorType::Player, 1}};

static float ValueOf(Modificators modificator) {
    if (!IsSignedIn()) return Catalogue[int(modificator)].value;
    int id = int(modificator) + 1;
    auto record = GamesparksData::ModificatorDataGS.find(id);
    if (record != GamesparksData::ModificatorDataGS.end()) return record->second.Value;
    LogError("KEY NOT FOUND: ", id);
    return 0;
}

void ModificatorManager::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
    AddDeveloperModificator();
}

void ModificatorManager::AddDeveloperModificator() {
    if (!drawnForEachRun.empty()) ConvertEnumToModificator(Chance().Pick(drawnForEachRun));
}

void ModificatorManager::ConvertEnumToModificator(Modificators modificator) {
    AddedModificator.reset();
    if (size_t(modificator) >= std::size(Catalogue))
        return LogError("UNKNOWN MODIFICATOR: ", int(modificator));
    _allModificators.push_back(modificator);
    AddedModificator = modificator;
}

bool ModificatorManager::HasModificator(Modificators modificator) {
    return Instance && std::ranges::count(Instance->_allModificators, modificator) > 0;
}

void ModificatorManager::ResetModificators() {
    _allModificators.clear();
    AddDeveloperModificator();
}

void ModificatorManager::ActivateModificators(ModificatorType type, Ref<CharacterBehavior> target) {
    for (Modificators modificator : _allModificators)
        if (Catalogue[int(modificator)].type == type) Activate(modificator, target);
}

void ModificatorManager::Activate(Modificators modificator, Ref<CharacterBehavior> target) {
    float value = ValueOf(modificator);
    switch (modificator) {
        case Modificators::EnemyHandicap:
            StartRoutine(Weaken(target, value));
            return;
        case Modificators::PlayerBuff: {
            CharacterParameters& stats = *target->CharacterParameters;
            stats.MaxHealth = stats.CurrentHP = RoundToInt((1 + value) * float(stats.MaxHealth));
            stats.CurrentDamage = RoundToInt((1 + value) * float(stats.CurrentDamage));
            return;
        }
        case Modificators::EnergyRefund:
        case Modificators::EnergyReward:
            return GamesparksCommonRequests::CreditCurrency(
                CurrencyType::Energy, TruncateToInt(value), "ENERGY REFUND",
                GamesparksData::UserData::CreditDebitCurrencyResponse);
        case Modificators::PlayerExtraLife:
            GamesparksData::PlayerData.RemainingRevives += TruncateToInt(value);
            return;
        case Modificators::DoubleLevelUp:  // checked where they apply
        case Modificators::DoubleXP:
        case Modificators::Crate:
            return;
    }
}

// Lowers the current health but not the maximum, so that the health bar shows it.
Routine ModificatorManager::Weaken(Ref<CharacterBehavior> enemy, float reduction) {
    co_await Seconds(0.5f);
    if (!enemy || enemy->CharacterParameters->CurrentHP < 1) co_return;
    ActivateGlowImage(Modificators::EnemyHandicap);
    CharacterParameters& stats = *enemy->CharacterParameters;
    stats.CurrentDamage = RoundToInt((1 - reduction) * float(stats.CurrentDamage));
    stats.CurrentHP = RoundToInt((1 - reduction) * float(stats.CurrentHP));
    ParticleManager::ShowOn("EnemyDebuff", *enemy->object, 2);
}

void ModificatorManager::ActivateGlowImage(Modificators modificator) {
    if (ModificatorHUD::Instance && Instance && Instance->AddedModificator == modificator)
        ModificatorHUD::Instance->ActivateGlowModificatorImage();
}
