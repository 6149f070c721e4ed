// Settings that the maker can change for everybody, with their defaults.
#pragma once

class RemoteConfigData {
public:
    static inline bool UseReviveRunes = true;
    static inline bool IsDynamicDifficultyEnabled = true;
    static inline int AbTestDataID = 1;            // which group of the balance test plays here
    static inline int CollectionParametersID = 1;  // which of the lists of table variants
};
