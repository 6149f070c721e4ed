#include "game/settings/BenchmarkQualityControll.h"

#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "game/settings/GraphicsSettings.h"

DESCRIBE(BenchmarkQualityControll, Component)

void BenchmarkQualityControll::OnFirstFrame() {
    GraphicsSettings::Apply();
    Preferences::SetInt("SkipTorvaneSplash", 0);
    Scenes::Load("SplashScene");
}
