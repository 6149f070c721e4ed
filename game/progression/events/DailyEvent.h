// Makes an event card show another event of a sequence each day, and the time left for it.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class CustomEvent;
class Image;
class Label;

struct DailyEventImageData {
    int ID = 0;  // of the event
    SpriteName Icon;
    SpriteName sign;  // for the kind of event
};

class DailyEvent : public Component {
public:
    void SetActiveImages();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnEnable() override;

private:
    const DailyEventImageData* FindImageData(int eventID) const;
    Routine WatchForNewDay();

    std::string _eventSequenceName;  // in the backend's table
    std::vector<DailyEventImageData> _dailyEventImages;
    Ref<Image> _image, sign;
    Ref<CustomEvent> _customEvent;
    Ref<SceneObject> timer;
    Ref<Label> _timerText;
};
