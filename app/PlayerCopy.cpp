#include "app/PlayerCopy.h"

#include <cstdlib>
#include <filesystem>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Text.h"

namespace fs = std::filesystem;

PlayerCopy::PlayerCopy(const std::string& file) {
    std::optional<std::string> player;
    if (!file.empty()) player = ReadFile(file);
    if (!file.empty() && !player) player = ReadFile(Content::Folder() + "/players/" + file);
    if (!file.empty() && !player) throw FileError("there is no player " + file);
    folder = (fs::temp_directory_path() / "vextarion-XXXXXX").string();
    if (!mkdtemp(folder.data()) || (player && !WriteFile(folder + "/backend/player.json", *player)))
        throw FileError("cannot store the player's data in " + folder);
}

PlayerCopy::~PlayerCopy() {
    std::error_code ignored;
    fs::remove_all(folder, ignored);
}
