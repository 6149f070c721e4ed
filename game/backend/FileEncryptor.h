// Larger things that the game keeps on this device: the backend's tables, the loadout, counters.
// Each entry has a file of its own, encrypted with keys that the backend hands out at each start.
#pragma once

#include <string>

class FileEncryptor {
public:
    // The key material: text, a salt of 8 letters or more, 16 letters.
    static inline std::string PasswordHash, SaltKey, ViKey;

    static void ReadEncFile();  // everything that is stored encrypted, once

    // An entry keeps the kind of its first value. Setting writes no file.
    static void SetString(const std::string& name, const std::string& value);
    static void SetInt(const std::string& name, int value);
    static void SetFloat(const std::string& name, float value);
    static std::string GetString(const std::string& name, const std::string& fallback = "");
    static int GetInt(const std::string& name, int fallback = 0);
    static float GetFloat(const std::string& name, float fallback = 0);

    static void Save(const std::string& name, bool encrypted);
    // Only the file: the entry itself stays until the game ends.
    static void DeleteFile(const std::string& name, bool encrypted);
    static bool FileExists(const std::string& name, bool encrypted);
};
