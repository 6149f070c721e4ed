#include "engine/Frame.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Mailbox.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Routines.h"
#include "engine/Scenes.h"
#include "engine/Steps.h"
#include "engine/sound/Sound.h"

void AdvanceFrame() {
    ClockControl::BeginFrame();
    Input::Poll();
    Mailbox::Deliver();
    Steps::RunFirstFrames();
    while (ClockControl::TakePhysicsStep()) Steps::RunPhysicsSteps();
    Steps::RunFirstFrames();
    Steps::RunFrames();
    Routines::Resume();
    Scenes::RemoveTimed();
    Steps::RunLateFrames();
    Sound::Advance();
    Scenes::RemoveDestroyed();
    Scenes::LoadRequested();
    Preferences::Save();
}

void AdvanceFrames(int count) {
    while (count-- > 0) AdvanceFrame();
}

void StartOver() {
    Mailbox::Clear();
    Input::Reset();
    Scenes::Clear();
    Sound::Reset();
    ClockControl::Reset();
    Chance().Seed(1);
}
