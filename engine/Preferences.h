// Small settings and flags for this device, kept in one file that is written at the end of the
// frame.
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

    static void Save();  // writes any changes
    // Rereads the file after a change of data folder. Throws a FileError if it can't be read.
    static void Reload();
};
