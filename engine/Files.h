// The player's files. A new version is completely on the disk before it replaces the old file, so
// neither a crash nor a power cut leaves a partial file or none at all.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

struct FileError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Returns nothing if there is no such file. Throws a FileError if it exists but can't be read: a
// caller that took it for missing would overwrite it.
std::optional<std::string> ReadFile(const std::string& path);
// Creates missing folders. On failure, the old file stays, and the reason is logged once until a
// write succeeds.
bool WriteFile(const std::string& path, std::string_view text);
bool DeleteFile(const std::string& path);
void SetAside(const std::string& path);  // renames it to NAME.damaged

// Where this game keeps the player's progress; each running instance needs its own.
const std::string& DataFolder();
void SetDataFolder(std::string folder);
// Creates the folder and locks out other instances until this one ends. Throws a FileError if that
// still fails after `timeout` seconds: an instance that was killed may take a moment to exit.
void ClaimDataFolder(float timeout = 5);
