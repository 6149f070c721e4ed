#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Preferences.h"
#include "engine/StartOver.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/SoundLog.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/level/traps/FireTotemSC.h"
#include "game/level/traps/TrapSounds.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/MusicSettingsController.h"
#include "game/stage/BossHealthBar.h"
#include "game/stage/GameControl.h"
#include "game/stage/sound/EliasController.h"
#include "game/stage/sound/OneTimeSound.h"
#include "game/stage/sound/SoundNotDestructible.h"
#include "game/stage/waves/WaveControl.h"

namespace {
struct Sounds {  // a level with the game's sound services
    Sounds() {
        StartOver();
        Preferences::RemoveAll();
        StoreFinishedTutorial();
        kept = Create(TemplateNamed("MusicSettingsController"));
        Create(TemplateNamed("StageSounds"));
        stage = Scenes::NewObject("Stage")->Add<GameControl>();
        GameControl::Instance = stage;
        AdvanceFrame();
    }
    ~Sounds() { StartOver(); }

    MusicSettingsController& Settings() { return *MusicSettingsController::Instance; }
    float Output() { return kept->Get<AudioSource>()->volume; }

    SceneObject* kept;
    Ref<GameControl> stage;
};

Player* NewHero() {  // does nothing by himself
    SceneObject* object = Scenes::NewObject("Hero");
    object->Add<PlayerParameters>()->SetEnabled(false);
    Player* hero = object->Add<Player>();
    hero->SetEnabled(false);
    return hero;
}
}  // namespace

TEST_CASE("A shared sound loop plays only once, until its last holder releases it") {
    Sounds sounds;
    SoundLoop first = OneTimeSound::PlaySingleSound_Looped("Veze_Move");
    SoundLoop second = OneTimeSound::PlaySingleSound_Looped("Veze_Move");
    CHECK(SoundLog::Count("Veze_Move") == 1);

    Create(TemplateNamed("StageSounds"));  // a duplicate, which removes itself
    AdvanceFrames(2);
    first = std::move(second);
    second.Release();
    CHECK(Sound::IsPlaying("Veze_Move"));

    OneTimeSound::Instance->StopAllSingleSound_Looped();
    CHECK_FALSE(Sound::IsPlaying("Veze_Move"));
    second = OneTimeSound::PlaySingleSound_Looped("Veze_Move");
    first.Release();  // was stopped before, so the new loop isn't its own
    CHECK(Sound::IsPlaying("Veze_Move"));
    second = {};
    CHECK_FALSE(Sound::IsPlaying("Veze_Move"));
}

TEST_CASE("A pause silences only the fight, until the stage resumes or ends") {
    Sounds sounds;
    sounds.Settings().SetSoundVolume(0.8f);
    sounds.Settings().SetMusicVolume(0.5f);
    for (bool stageEnds : {false, true}) {
        CAPTURE(stageEnds);
        sounds.stage->GamePause = GamePause::YES;
        AdvanceFrame();
        for (bool isOn : {false, true}) {  // the player may switch them during the pause
            sounds.Settings().SwichSound(isOn);
            sounds.Settings().SwichMusic(isOn);
        }
        AdvanceFrame();
        CHECK(Sound::CategoryVolume("EnemySound") == 0);
        CHECK(Sound::CategoryVolume("Menu") == 0.8f);
        CHECK(sounds.Output() == doctest::Approx(0.15f));
        if (stageEnds)
            OneTimeSound::Instance->object->Destroy();
        else
            sounds.stage->GamePause = GamePause::NO;
        AdvanceFrame();
        CHECK(Sound::CategoryVolume("EnemySound") == 0.8f);
        CHECK(sounds.Output() == doctest::Approx(0.275f));
    }
}

TEST_CASE("Music that was off stays off through a pause, and returns at its previous volume") {
    Sounds sounds;
    sounds.Settings().SetMusicVolume(0.4f);
    sounds.Settings().SwichMusic(false);
    sounds.stage->GamePause = GamePause::YES;
    AdvanceFrame();
    sounds.stage->GamePause = GamePause::NO;
    AdvanceFrame();
    CHECK(sounds.Output() == 0);
    CHECK(Preferences::GetInt("Music", 1) == 0);
    sounds.Settings().ToggleMusic();
    CHECK(Sound::CategoryVolume("Music") == 0.4f);
    CHECK_FALSE(Preferences::Has("MusicVolume"));
}

TEST_CASE("The music fits the level: waves outrank bosses, and unknown worlds change nothing") {
    Sounds sounds;
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    GameSettings::ActivePoolTag = "W2_";
    EliasController& music = *EliasController::Instance;
    const std::string& theme = sounds.kept->Get<MusicPlayer>()->Latest().theme;
    BossHealthBar::Instance = Scenes::NewObject("Bar")->Add<BossHealthBar>();
    music.Play();
    CHECK(theme == "Jungle");
    BossHealthBar::Instance->BossStage = true;
    music.Play();
    CHECK(theme == "JungleBoss");
    WaveControl::Instance = Scenes::NewObject("Waves")->Add<WaveControl>();
    music.Play();
    CHECK(theme == "JungleWave");
    music.PlayTheme("Menu", 1);
    GameSettings::ActivePoolTag = "Nowhere";
    music.Play();
    CHECK(theme == "Menu");

    GamesparksAuthenticationManager::GamesparksInitialized = false;
    GameSettings::ActivePoolTag = "JUNGLE";
}

TEST_CASE("With multishot, many hits at once sound like two quick ones") {
    Sounds sounds;
    Player* hero = NewHero();
    hero->WeaponInHand = hero->object->Add<Weapon>();
    SoundNotDestructible& level = *SoundNotDestructible::Instance;
    auto hitsAfter = [&](int bullets) {
        SoundLog::Clear();
        while (bullets-- > 0) level.EnemyRecieveDamageSound(hero);
        AdvanceFrames(12);
        return SoundLog::Count("Enemies_recieveDamage");
    };
    CHECK(hitsAfter(3) == 3);
    hero->WeaponInHand->PlayerHasMultishot = true;
    CHECK(hitsAfter(5) == 2);
    CHECK(hitsAfter(1) == 2);
}

TEST_CASE("Burning totems share one sound loop, which ends with them") {
    Sounds sounds;
    NewHero();
    SceneObject* traps = Scenes::NewObject("Traps");
    std::vector<FireTotemSC*> totems;
    for (float x : {4.0f, 7.5f}) {
        SceneObject* totem = Scenes::NewObject("Totem", traps);
        totem->SetPosition({x, 0, 0});
        totems.push_back(totem->Add<FireTotemSC>());
        totems.back()->AllTimeFire = true;
    }
    auto* fire = traps->Add<FireSoundController>();
    AdvanceFrame();
    for (FireTotemSC* totem : totems) fire->PlayFireAllTimeSound(totem);
    CHECK(SoundLog::Count("FlameLoop") == 1);
    traps->Destroy();
    AdvanceFrame();
    CHECK_FALSE(Sound::IsPlaying("FlameLoop"));
}
