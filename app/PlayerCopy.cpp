#include "app/PlayerCopy.h"

#include <cstdlib>
#include <filesystem>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Text.h"

namespace fs = std::filesystem;

PlayerCopy::PlayerCopy(const std::string& file) {
    std::optional<std::string> player = ReadFile(file);
    if (!player) player = ReadFile(Content::Folder() + "/players/" + file);
    if (!player) throw FileError("there is no player " + file);
    folder = (fs::temp_directory_path() / "vextarion-XXXXXX").string();
    if (!mkdtemp(folder.data()) || !WriteFile(folder + "/backend/player.json", *player))
        throw FileError("cannot keep a player in " + folder);
}

PlayerCopy::~PlayerCopy() {
    std::error_code ignored;
    fs::remove_all(folder, ignored);
}
