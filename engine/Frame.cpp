#include "engine/Frame.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Mailbox.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Routines.h"
#include "engine/Saves.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/Steps.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Touches.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Physics.h"
#include "engine/services/RealtimeService.h"
#include "engine/sound/Sound.h"
#include "engine/trees/BehaviourTree.h"

void AdvanceFrame() {
    ClockControl::BeginFrame();
    Input::Poll();
    Mailbox::Deliver();
    if (RealtimeService::Instance) RealtimeService::Instance->Dispatch();
    Steps::RunFirstFrames();
    Touches::Route();  // everything that can be touched has had its first frame
    while (ClockControl::TakePhysicsStep()) {
        Steps::RunPhysicsSteps();
        Physics::Step();
    }
    Steps::RunFirstFrames();
    Steps::RunFrames();
    Routines::Resume();
    Scenes::RunTimedRemovals();
    BehaviourTree::TickAll();
    Animator::AdvanceAll();
    Navigation::RebuildIfChanged();
    Agent::AdvanceAll();
    Steps::RunLateFrames();
    Canvas::FollowScreen();
    Sound::Advance();
    Scenes::RemoveDestroyed();
    Scenes::LoadRequested();
    if (RealtimeService::Instance) RealtimeService::Instance->SendOutgoing();
    WritePendingSaves();
    Preferences::Save();
}

void AdvanceFrames(int count) {
    while (count-- > 0) AdvanceFrame();
}

static bool isQuitting = false;

void QuitGame() {
    isQuitting = true;
}
bool IsQuitting() {
    return isQuitting;
}

static std::vector<void (*)()>& Resets() {
    static std::vector<void (*)()> resets;
    return resets;
}

bool AtStartOver(void (*reset)()) {
    return Resets().push_back(reset), true;
}

void StartOver() {
    isQuitting = false;
    Input::Reset();
    Touches::Reset();
    Scenes::Clear();
    Mailbox::Clear();  // destroyed objects may have posted a last message
    Physics::Reset();
    Sound::Reset();
    ClockControl::Reset();
    Chance().Seed(1);
    for (auto reset : Resets()) reset();
}
