// A device with a player in front of it: tests press the buttons of its dialogs, and see what the
// game asks of it.
#pragma once

#include <doctest/doctest.h>

#include <map>

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "standins/device/DeviceDialog.h"
#include "standins/device/LocalServices.h"

class RecordingDevice : public LocalDevice {
public:
    RecordingDevice() { DeviceService::Instance = this; }

    std::map<std::string, std::string> configuration;  // overrides the device's own
    std::vector<std::string> calls, links;

    Value Query(const std::string& className, const std::string& method,
                const Values& arguments) override {
        if (method == "GetString")
            if (auto configured = configuration.find(*arguments[0].As<std::string>());
                configured != configuration.end())
                return configured->second;
        return LocalDevice::Query(className, method, arguments);
    }
    void Start(const std::string& className, const std::string& method, const Values& arguments,
               Ref<SceneObject> receiver) override {
        calls.push_back(className + "." + method);
        for (const Value& argument : arguments) calls.back() += " " + *argument.As<std::string>();
        LocalDevice::Start(className, method, arguments, receiver);
    }
    void OpenLink(const std::string& link) override { links.push_back(link); }

    static size_t Dialogs() { return Scenes::FindAll<DeviceDialog>().size(); }

    // Touches the screen, so that only the topmost dialog is hit.
    static void Press(const std::string& caption) {
        for (Button* button : Scenes::FindAll<Button>()) {
            auto* label = button->object->GetInChildren<Label>();
            if (!label || label->GetText() != caption) continue;
            Vector2 position = Rect::Of(*button->object)->ToScreen({});
            position = {position.x / Screen::Size().x, position.y / Screen::Size().y};
            for (bool isDown : {true, false}) {
                Input::PostTouch(0, position, isDown);
                AdvanceFrame();
            }
            AdvanceFrames(2);  // the answer arrives a little later
            return;
        }
        FAIL("no button says " << caption);
    }
};
