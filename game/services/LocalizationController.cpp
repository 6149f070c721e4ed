#include "game/services/LocalizationController.h"

#include <unordered_map>

#include "engine/Content.h"
#include "game/backend/GamesparksData.h"

static const std::unordered_map<std::string, const Json*>& Texts() {
    static std::unordered_map<std::string, const Json*> texts;
    static int version = 0;
    if (std::exchange(version, Content::Version()) == Content::Version()) return texts;
    texts.clear();
    if (const Json* table = Content::Read("texts", "Localization"))
        for (const Json& entry : (*table)["result"].Items())
            texts.emplace(entry["KEY"].Text(), &entry);
    return texts;
}

const std::string& LocalizationController::GetSingleText(const std::string& key) {
    auto found = Texts().find(key);
    if (found == Texts().end()) {
        static std::string missing;
        return missing = "There's no entry for " + key;
    }
    const std::string& own = (*found->second)[GamesparksData::PlayerData.Language].Text();
    return own.empty() ? (*found->second)["EN"].Text() : own;
}
