#include "game/platform/RewardedAds.h"

#include "engine/StartOver.h"
#include "engine/services/RewardedVideoService.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/platform/AdLimits.h"
#include "game/services/GenericPopup.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

STARTS_OVER(RewardedAds, IsWatching)

// Needs a connection: the backend grants most rewards, and no screen can be reached without it.
bool RewardedAds::IsAvailable(const std::string& placement) {
    return RewardedVideoService::Instance && InternetConnectionCheck::HasInternet &&
           RewardedVideoService::Instance->IsAvailable(placement);
}

bool RewardedAds::Show(const std::string& placement) {
    if (!IsAvailable(placement)) return ShowNoVideoMessage(), false;
    // A second press has no effect while a video is on.
    if (!std::exchange(IsWatching, true)) RewardedVideoService::Instance->Show(placement);
    return true;
}

bool RewardedAds::Show(const std::string& placement, AdLimit& limit) {
    if (limit.GetRemainingAds() < 1) return ShowNoVideoMessage(), false;
    return Show(placement);
}

void RewardedAds::ShowNoVideoMessage() {
    constexpr const char* key = "Ad_Not_Available";
    if (!PopupManager::Instance) return InsufficientTextInGame::ShowMessage(key);
    PopupManager::Instance->ShowTextNotification(LocalizationController::GetSingleText(key));
}
