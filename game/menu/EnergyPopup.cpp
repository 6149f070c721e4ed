#include "game/menu/EnergyPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/gifts/TimeReward.h"
#include "game/menu/TopBarUiNew.h"
#include "game/platform/AdLimits.h"
#include "game/platform/RewardedAds.h"

DESCRIBE(EnergyPopup, Component, amount, timeLeft, timer, video)

void EnergyPopup::OnFrame() {
    int energy = GamesparksData::PlayerData.Energy;
    amount->SetText(Text(energy, "/", TopBarUiNew::FullEnergy));
    const std::string& time = EnergyTimeReward::TimeLeft();
    timer->SetActive(!time.empty() && energy < TopBarUiNew::FullEnergy);
    timeLeft->SetText(time);
    video->object->SetActive(RewardedAds::IsAvailable(AdPlacementIds::ENERGY_REWARD));
    video->isInteractable = EnergyAdLimit.GetRemainingAds() > 0;
}
