#include "game/settings/BenchmarkQualityControll.h"

#include "engine/Preferences.h"
#include "engine/Scenes.h"

DESCRIBE(BenchmarkQualityControll, Component)

void BenchmarkQualityControll::OnFirstFrame() {
    Preferences::SetInt("SkipTorvaneSplash", 0);
    Scenes::Load("SplashScene");
}
