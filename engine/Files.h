// Files of the player: written beside and renamed, so that a crash never leaves half of one.
#pragma once

#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> ReadFile(const std::string& path);
bool WriteFile(const std::string& path, std::string_view text);  // makes missing folders
bool DeleteFile(const std::string& path);

// Where this game keeps what the player has reached; each running game can have its own.
const std::string& DataFolder();
void SetDataFolder(std::string folder);
