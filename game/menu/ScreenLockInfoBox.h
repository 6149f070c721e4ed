// The speech bubble of the menu: grows out of something that is locked and tells why.
#pragma once

#include <string>

#include "engine/Math.h"
#include "game/services/MonoAwakeSingleton.h"

class Label;
class Rect;

class ScreenLockInfoBox : public MonoAwakeSingleton<ScreenLockInfoBox> {
public:
    // Above the middle of the target by that height, or above a point of the screen.
    void SetTextAndPosition(const std::string& text, const Rect& target, float heightOffset);
    void SetTextAndPosition(const std::string& text, Vector2 place, float heightOffset);
    void OnPointerClick() { Close(); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Close();
    Routine Open(Vector2 from, float heightOffset);  // on the canvas
    Routine Shrink();
    void Animate(Routine routine);
    void FitText(const std::string& text);
    void SetScale(float scale);

    Ref<Rect> _RectTransform, _ArrowRectTransform;
    Ref<Label> _TextMesh;
    float widest = 0;
    float _AnimSpeed = 6;  // parts of its size a second
    bool _opened = false;
    RoutineHandle animation;
};
