// The speech bubble of the menu: grows out of something that is locked and tells why.
#pragma once

#include <string>

#include "engine/Math.h"
#include "game/services/MonoAwakeSingleton.h"

class Label;
class Rect;

class ScreenLockInfoBox : public MonoAwakeSingleton<ScreenLockInfoBox> {
public:
    // Above the middle of the target by that height.
    void SetTextAndPosition(const std::string& text, Ref<Rect> target, float heightOffset);
    void OnPointerClick() { Close(); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Close();
    Routine Open(float heightOffset);
    Routine Shrink();
    void Animate(Routine routine);
    void FitText(const std::string& text);
    void SetScale(float scale);
    Vector2 TargetPlace() const;  // on the canvas

    Ref<Rect> _RectTransform, _ArrowRectTransform;
    Ref<Label> _TextMesh;
    float widest = 0;
    float _AnimSpeed = 6;  // parts of its size a second
    Ref<Rect> _target;
    bool _opened = false;
    RoutineHandle animation;
};
