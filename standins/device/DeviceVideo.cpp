#include "standins/device/DeviceVideo.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"

DESCRIBE(DeviceVideo, Component, length, bar, ring, countdown, check, closeMotion, Close)

DeviceVideo* DeviceVideo::Play(Ended ended) {
    DeviceVideo* video = Create(TemplateNamed<DeviceVideo>("DeviceVideo"));
    if (video) video->ended = std::move(ended);
    return video;
}

void DeviceVideo::OnCreate() {
    object->KeepAcrossScenes();
    HoldGameTime(true);
    ShowTime();
}

void DeviceVideo::OnFrame() {
    watched = std::min(watched + UnscaledFrameTime(), length);
    ShowTime();
    if (Input::Take(Key::Escape)) Close();
}

void DeviceVideo::ShowTime() {
    float left = length - watched;
    bar->fill = watched / length;
    ring->fill = left / length;
    countdown->SetText(left > 0 ? Text(int(std::ceil(left))) : "");
    check->SetActive(left <= 0);
    closeMotion->pulse = left > 0 ? 0 : 0.12f;
}

void DeviceVideo::Close() {
    object->Destroy();
}

void DeviceVideo::AutoClose(bool wasWatched, float seconds) {
    StartRoutine(CloseLater(wasWatched, seconds));
}

Routine DeviceVideo::CloseLater(bool wasWatched, float seconds) {
    co_await RealSeconds(seconds);
    watched = wasWatched ? length : 0;
    Close();
}

// Reports the result however the video ends, even if the whole game ends with it.
void DeviceVideo::OnDestroy() {
    HoldGameTime(false);
    if (ended) ended(watched >= length);
}
