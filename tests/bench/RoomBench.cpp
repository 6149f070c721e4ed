#include <sstream>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/NewBullet.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "tests/bench/Bench.h"
#include "tests/game/ScriptedPlayer.h"

// A fight against 40 enemies that never die, with 200 shots in the air.
class FullRoom {
public:
    FullRoom() {
        StartOver();
        Scenes::Load("MenuScene");
        while (SceneControl::CurrentScene < 2 || !GameControl::Instance ||
               GameControl::Instance->IsPaused())
            player.AdvanceFrame();
        for (int i = 0; i < 40; ++i) {
            Vector3 position{Chance().Range(1.0f, 10.0f), 0, Chance().Range(-4.0f, 9.0f)};
            Create(TemplateNamed<EnemyParameters>(i % 2 ? "Beety" : "Pepper"), position)
                ->MaxHealth = 1'000'000;
        }
        GameControl::Instance->InitializeLevelParameters();
        for (int i = 0; i < 120; ++i) Frame();
    }
    ~FullRoom() { StartOver(); }

    void Frame() {
        Fill();
        ::AdvanceFrame();
    }

private:
    void Fill() {
        Player& hero = *Player::Instance;
        hero.CharacterParameters->CurrentHP = hero.CharacterParameters->MaxHealth;
        std::erase_if(shots, [](auto& shot) { return !shot; });
        while (shots.size() < 200) {
            Quaternion rotation = Quaternion::Euler(0, Chance().Range(0.0f, 360.0f), 0);
            Vector3 position{Chance().Range(1.0f, 10.0f), 0.6f, Chance().Range(-9.0f, 9.0f)};
            NewBullet* shot = Create(TemplateNamed<NewBullet>("HeroBullet"), position, rotation);
            shot->SetOwner(&hero);
            shot->Speed = 1.5f;  // or most would hit at once
            shot->TimeToLive = 60;
            shots.push_back(shot);
        }
    }

    ScriptedPlayer player;
    std::vector<Ref<NewBullet>> shots;
};

BENCH(room_speed_x, "times real time") {
    FullRoom room;
    constexpr int frames = 600;
    double time = Milliseconds(1, [&] {
        for (int i = 0; i < frames; ++i) room.Frame();
    });
    return frames * 1000.0 / 60 / time;
}

BENCH(room_worst_frame_ms, "ms") {
    FullRoom room;
    double worst = 0;
    for (int i = 0; i < 600; ++i) worst = std::max(worst, Milliseconds(1, [&] { room.Frame(); }));
    return worst;
}

// From the program's first frame to the first step in a room, with no content loaded yet.
BENCH(start_to_room_s, "s") {
    StartOver();
    Content::Reload();
    double time = Milliseconds(1, [] {
        ScriptedPlayer player;
        Scenes::Load("MenuScene");
        while (!Player::Instance) player.AdvanceFrame();
        AdvanceFrames(10);
    });
    StartOver();
    return time / 1000;
}

static double Memory() {  // in use now, in megabytes
    std::istringstream text(ReadFile("/proc/self/statm").value_or(""));
    double all = 0, resident = 0;
    text >> all >> resident;
    return resident * 4096 / 1e6;
}

// Measures the memory after an hour of runs; also prints the growth since the first run.
BENCH(memory_mb, "MB") {
    StartOver();
    ScriptedPlayer player;
    player.PlayRun(60 * 600);
    double first = Memory();
    for (int frames = 0; frames < 60 * 3600;) frames += std::max(player.PlayRun(60 * 600), 60);
    double last = Memory();
    std::printf("memory_grown_mb = %.1f MB\n", last - first);
    StartOver();
    return last;
}
