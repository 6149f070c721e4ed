// Marks the ground where an attack is about to hit, with its exact width and length. The caller
// sets the time once; the sign then fills up, stops whenever the stage or the attacker does, warns
// the bot partner, and disappears by itself.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

enum class DangerShape { Circle, Strip };  // a strip extends forward from its position

class DangerSign : public Component {
public:
    DangerShape Shape = DangerShape::Circle;
    float Width = 1;    // at scale 1, where a strip is one unit long
    float Seconds = 0;  // until the attack hits; set in the template if an animation shows the sign
    float Lasts = 0;    // seconds for which the attack keeps doing damage after it has hit
    std::string ThreatKey = "Sign";  // tells the bot partner how to dodge
    Ref<SceneObject> Target;         // who the attack is aimed at, if anyone

    // Creates a sign on the ground that disappears together with its cause. Returns null without a
    // template or time.
    static DangerSign* Lay(const Template<DangerSign>& sign, Vector3 position, float seconds,
                           SceneObject& cause);
    // Shows the signs that an object and its children already have.
    static void Show(SceneObject& signs, float seconds);

    void SetTimeLeft(float seconds);  // if the attack's timing has changed
    void End();                       // removes it early
    void SetRadius(float radius);
    void SetStrip(float width, float length);
    void StretchTo(Vector3 end);  // turns a strip towards that point and ends it there

    float TimeLeft() const;  // 0 once the attack has hit
    float Radius() const;    // or half the width of a strip
    float Length() const;    // of a strip; 0 for a circle
    bool Covers(Vector3 position, float margin = 0) const;

protected:
    void OnEnable() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Fill();
    bool IsHeld() const;

    Ref<SceneObject> disc;  // grows as time passes
    bool fadesIn = false;
    Ref<SceneObject> cause;
    bool hasCause = false, hasWarned = false;
    float elapsed = 0;
};
