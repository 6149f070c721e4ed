#include <doctest/doctest.h>

#include "engine/Preferences.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerParameters.h"
#include "game/onboarding/TutorialManager.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

// Hit all the time, also between the moments in which the tutorial looks after him.
static void HitHero() {
    if (Player* hero = Player::Instance.Get(); hero && TutorialManager::Instance)
        hero->Stats()->DamageControl->AddDamage(std::make_shared<RangedDamage>(60, nullptr),
                                                nullptr);
}

TEST_CASE("A new player goes through the boot camp into the menu, however badly he plays") {
    TestSession session(true);
    ScriptedPlayer player;
    int frames = 0;
    while (!IsSignedIn() || Scenes::ActiveName() != "MenuScene") {
        REQUIRE(++frames < 60 * 60 * 8);
        player.AdvanceFrame();
        HitHero();
        REQUIRE_FALSE((Player::Instance && Player::Instance->PlayerDied));
    }
    CHECK(Preferences::GetInt("TUTORIAL_FINISH_KEY") == 1);
    CHECK(GamesparksData::PlayerData.DisplayName.starts_with("Guest"));
    CHECK(GamesparksData::PlayerData.Coins == 100);  // which its victory has shown
}
