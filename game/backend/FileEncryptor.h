// Local storage for larger data: the backend's tables, the loadout, counters. Each entry has its
// own file, encrypted with keys that the backend sends at each start.
#pragma once

#include <string>

class FileEncryptor {
public:
    // Key material: a password, a salt of at least 8 characters, and an IV of 16 characters.
    static inline std::string PasswordHash, SaltKey, ViKey;

    static void ReadEncFile();  // loads all encrypted entries; again only after a failure

    // An entry keeps the type of its first value. Setters don't write to disk; call Save().
    static void SetString(const std::string& name, const std::string& value);
    static void SetInt(const std::string& name, int value);
    static void SetFloat(const std::string& name, float value);
    static std::string GetString(const std::string& name, const std::string& fallback = "");
    static int GetInt(const std::string& name, int fallback = 0);
    static float GetFloat(const std::string& name, float fallback = 0);

    static void Save(const std::string& name, bool encrypted);
    // Deletes only the file: the entry stays in memory until the game exits.
    static void DeleteFile(const std::string& name, bool encrypted);
    static bool FileExists(const std::string& name, bool encrypted);
};
