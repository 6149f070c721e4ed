// This machine in the place of a phone: it knows the build, shows the dialogs and opens pages.
#pragma once

#include <vector>

#include "engine/services/DeviceService.h"

class LocalDevice : public DeviceService {
public:
    struct Options {
        bool isAlone = false;  // nobody is there: dialogs answer themselves, and no page opens
        std::vector<std::string>
            answers;           // for the first dialogs, "NO"; afterwards the main choice
        float answerTime = 1;  // seconds that such a dialog can be seen
    };
    LocalDevice() = default;
    explicit LocalDevice(Options options) : options(std::move(options)) {}

    Value Query(const std::string& className, const std::string& method,
                const Values& arguments) override;
    void Start(const std::string& className, const std::string& method, const Values& arguments,
               Ref<SceneObject> receiver) override;
    void OpenLink(const std::string& link) override;
    DeviceDescription Describe() const override;

private:
    using Method = Value (*)(LocalDevice&, const Values& arguments, Ref<SceneObject> receiver);
    static Method Find(const std::string& name);
    Value ShowDialog(const Values& texts, std::vector<std::string> answers,
                     Ref<SceneObject> receiver, const char* operation);

    Options options;
};
