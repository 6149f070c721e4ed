// A bot partner that only stands there.
#pragma once

#include "engine/Describe.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"

namespace {
struct StillBot : FakeCoopPlayer {
    void Move() override {}
    void Attack() override {}

protected:
    void OnCreate() override {}
    void OnFirstFrame() override {}
    void OnFrame() override {}
};
}  // namespace

DESCRIBE(StillBot, Component)
