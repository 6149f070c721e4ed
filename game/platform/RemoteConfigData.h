// Settings that the maker can change for everybody, with their defaults.
#pragma once

class RemoteConfigData {
public:
    static inline bool UseReviveRunes = true;
    static inline bool IsDynamicDifficultyEnabled = true;
};
