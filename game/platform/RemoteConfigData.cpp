#include "game/platform/RemoteConfigData.h"

#include "engine/StartOver.h"
#include "engine/services/RemoteConfigService.h"

STARTS_OVER(RemoteConfigData, AbTestDataID, CollectionParametersID, IsDynamicDifficultyEnabled,
            RandomModificators, HasEmptyFields, UseReviveRunes)

static constexpr const char* _abTestData = "ABTestDataID";
static constexpr const char* _collectionABTestParameters = "CollectionABTestParametersID";
static constexpr const char* _dynamicDifficultyEnabled = "DynamicDifficultyEnabled";
static constexpr const char* _randomModificators = "RandomModificators";
static constexpr const char* _hasEmptyFields = "HasEmptyFields";
static constexpr const char* _useReviveRunes = "UseReviveRunes";

void RemoteConfigData::SetDefaultValues() {
    RemoteConfigService::Instance->SetDefaults({{_abTestData, 1},
                                                {_collectionABTestParameters, 1},
                                                {_dynamicDifficultyEnabled, true},
                                                {_randomModificators, false},
                                                {_hasEmptyFields, false},
                                                {_useReviveRunes, true}});
}

void RemoteConfigData::GetValues() {
    const RemoteConfigService& service = *RemoteConfigService::Instance;
    AbTestDataID = int(service.GetInt(_abTestData));
    CollectionParametersID = int(service.GetInt(_collectionABTestParameters));
    IsDynamicDifficultyEnabled = service.GetBool(_dynamicDifficultyEnabled);
    RandomModificators = service.GetBool(_randomModificators);
    HasEmptyFields = service.GetBool(_hasEmptyFields);
    UseReviveRunes = service.GetBool(_useReviveRunes);
}
