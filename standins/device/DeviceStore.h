// Stands in for the store's own purchase dialog. It covers everything, and pauses the game.
#pragma once

#include <functional>

#include "engine/Component.h"

class Button;
class CanvasGroup;
class Image;
class Label;
class Rect;

class DeviceStore : public Component {
public:
    enum class Answer { Bought, Cancelled, Failed };
    struct Offer {
        std::string picture, name, price;  // an empty name stands for the starter pack
        std::function<bool()> pay;         // returns false if the payment fails
        std::function<void(Answer)> ended;
    };
    static DeviceStore* Open(Offer offer);

    void Buy();
    void Cancel();
    void AutoAnswer(Answer answer, float seconds);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    int Order() const override { return -2000; }  // runs first, so that nothing else gets its keys
    void SetSlideProgress(float progress);        // 0: below the screen, 1: in place
    void Pay();
    Routine Finish();
    Routine AnswerLater(Answer answer, float seconds);

    Offer offer;
    Answer answer = Answer::Cancelled;
    Ref<CanvasGroup> group;
    Ref<Rect> panel;
    float finalOffset = 0;  // the panel's, when it is in place
    Ref<Image> picture;
    Ref<Label> name, price;
    Ref<Button> buy;
    Ref<SceneObject> words, waiting;  // on the button
};
