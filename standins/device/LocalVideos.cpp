#include "standins/device/LocalVideos.h"

#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "standins/device/DeviceVideo.h"
#include "standins/device/LocalDevice.h"

void LocalVideos::Start(const std::string& application, RewardedVideoListener* newListener) {
    LogInfo("Videos: started for application ", application);
    listener = newListener;
}

void LocalVideos::Show(const std::string& placement) {
    std::optional<std::string> answer = device.ScriptedAnswer("OK");
    DeviceVideo* video = answer == "NO" ? nullptr : DeviceVideo::Play([=, this](bool wasWatched) {
        Mailbox::Post([=, this] { listener->OnCompletion(placement, wasWatched); });
    });
    if (!video) return Mailbox::Post([=, this] { listener->OnShowFailure(placement); });
    Mailbox::Post([=, this] { listener->OnShow(placement, {"Rewarded", "0", "USD"}); });
    if (answer) video->AutoClose(answer == "OK", device.options.answerTime);
}
