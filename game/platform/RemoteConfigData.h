// Settings that the developer can change for all players. 0 or off until they have been loaded.
#pragma once

class RemoteConfigData {
public:
    static inline int AbTestDataID = 0;            // this player's group in the balance test
    static inline int CollectionParametersID = 0;  // which list of table variants to use
    static inline bool IsDynamicDifficultyEnabled = false;
    static inline bool RandomModificators = false;
    static inline bool HasEmptyFields = false;
    static inline bool UseReviveRunes = false;

    static void SetDefaultValues();
    static void GetValues();
};
