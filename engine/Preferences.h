// Small settings and flags of this device, kept in one file. They reach the disk at the frame's
// end.
#pragma once

#include <string>
#include <string_view>

class Preferences {
public:
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = "");
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static bool Has(std::string_view key);
    static void Remove(std::string_view key);
    static void RemoveAll();

    static void Save();  // writes what has changed
    // Reads the file again, for another data folder. Throws a FileError where that is not allowed.
    static void Reload();
};
