#include "game/backend/PlayerPrefsManager.h"

#include "engine/Preferences.h"
#include "engine/StartOver.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"

STARTS_OVER(PlayerPrefsManager, loadedScene, LoadedFlag)

PlayerPrefsManager PlayerPrefsManager::Instance;

void PlayerPrefsManager::SetLastActiveChapter(int activeChapter) {
    Preferences::SetInt("ActiveChapter", activeChapter);
}
int PlayerPrefsManager::GetLastActiveChapterIndex() const {
    return Preferences::GetInt("ActiveChapter", -1);
}

void PlayerPrefsManager::SaveSelectedCharacter(const std::string& characterName) {
    Preferences::SetText("SelectedCharacter", characterName);
}
std::string PlayerPrefsManager::GetSelectedCharacter() const {
    return Preferences::GetText("SelectedCharacter", "Zid");
}

bool PlayerPrefsManager::GetCanLoadFlag() const {
    return Preferences::GetInt("CanLoadProgress") == 1;
}

bool PlayerPrefsManager::ContainsReward(const std::string& rewardId) const {
    auto& taken = GamesparksData::PlayerData.TakenMapRewards;
    return IsSignedIn() && std::ranges::find(taken, rewardId) != taken.end();
}
void PlayerPrefsManager::AddReward(const std::string& rewardId) {
    if (IsSignedIn()) GamesparksData::PlayerData.TakenMapRewards.push_back(rewardId);
}
