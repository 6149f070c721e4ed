// This machine standing in for a phone: it describes the build, shows dialogs and opens pages.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/services/DeviceService.h"

class LocalDevice : public DeviceService {
public:
    struct Options {
        bool isUnattended = false;  // no player: dialogs answer themselves, and no page opens
        // For the first dialogs, such as "NO"; later ones get their main choice. For a video, "OK"
        // means watched, "CLOSED" closed early, and "NO" that none is available.
        std::vector<std::string> answers;
        float answerTime = 1;  // seconds that such a dialog or video stays open
    };
    Options options;

    LocalDevice() = default;
    explicit LocalDevice(Options options) : options(std::move(options)) {}

    Value Query(const std::string& className, const std::string& method,
                const Values& arguments) override;
    void Start(const std::string& className, const std::string& method, const Values& arguments,
               Ref<SceneObject> receiver) override;
    void OpenLink(const std::string& link) override;
    DeviceDescription Describe() const override;
    std::optional<std::string> ScriptedAnswer(const std::string& usual);  // none: a player is there

private:
    using Method = Value (*)(LocalDevice&, const Values& arguments, Ref<SceneObject> receiver);
    static Method FindMethod(const std::string& name);
    Value ShowDialog(const Values& texts, std::vector<std::string> answers,
                     Ref<SceneObject> receiver, const char* operation);
    void Ask(const char* templateName, const Values& texts, std::vector<std::string> answers,
             std::function<void(const std::string&)> onAnswer);
    Value SignIn(const std::string& network, Ref<SceneObject> receiver);
};
