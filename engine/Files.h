// Files of the player. What is written is whole on the disk before it takes the old file's place:
// neither a crash nor a power cut leaves half of one, or none.
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

struct FileError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Nothing where there is no such file. One that is there and cannot be read throws a FileError:
// whoever took it for missing would write over it.
std::optional<std::string> ReadFile(const std::string& path);
// Makes missing folders. When it fails, the old file stays; the log tells why, once until it works
// again.
bool WriteFile(const std::string& path, std::string_view text);
bool DeleteFile(const std::string& path);
void SetAside(const std::string& path);  // as NAME.damaged

// Where this game keeps what the player has reached; each running game has its own.
const std::string& DataFolder();
void SetDataFolder(std::string folder);
// Makes the folder and keeps every other game out of it until this one ends. Throws a FileError
// where that cannot be, after some seconds: one that was killed may still be on its way out.
void ClaimDataFolder(float patience = 5);
