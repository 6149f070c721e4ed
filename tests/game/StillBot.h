// A bot partner that only stands there.
#pragma once

#include "engine/Describe.h"
#include "game/multiplayer/BotPartner.h"

namespace {
struct StillBot : BotPartner {
    void Move() override {}
    void Attack() override {}

protected:
    void OnCreate() override {}
    void OnFirstFrame() override {}
    void OnFrame() override {}
};
}  // namespace

DESCRIBE(StillBot, Component)
