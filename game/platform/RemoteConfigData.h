// Settings that the maker can change for everybody. Until they have been read they are 0 and off.
#pragma once

class RemoteConfigData {
public:
    static inline int AbTestDataID = 0;            // which group of the balance test plays here
    static inline int CollectionParametersID = 0;  // which of the lists of table variants
    static inline bool IsDynamicDifficultyEnabled = false;
    static inline bool RandomModificators = false;
    static inline bool HasEmptyFields = false;
    static inline bool UseReviveRunes = false;

    static void SetDefaultValues();
    static void GetValues();
};
