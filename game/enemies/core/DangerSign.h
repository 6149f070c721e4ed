// Lies on the ground where something is about to hurt, as wide and long as it will. Whoever shows
// one tells the time once: the sign fills meanwhile, stands still together with the stage and with
// whoever threatens, warns the bot partner, and goes.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

enum class DangerShape { Circle, Strip };  // a strip runs forward from its place

class DangerSign : public Component {
public:
    DangerShape Shape = DangerShape::Circle;
    float Width = 1;    // at scale 1; a strip is one unit long then
    float Seconds = 0;  // until it hurts; a template tells them where a clip shows the sign
    float Lasts = 0;    // for how many it goes on hurting
    std::string ThreatKey = "Sign";  // by which the bot partner knows how to dodge
    Ref<SceneObject> Target;         // of an attack that goes for somebody

    // A new one on the ground, which goes together with what brings the danger. None without a
    // template or time.
    static DangerSign* Lay(const Template<DangerSign>& sign, Vector3 place, float seconds,
                           SceneObject& cause);
    // One that is part of somebody, or all below it.
    static void Show(SceneObject& signs, float seconds, SceneObject* target = nullptr);

    void SetTimeLeft(float seconds);  // when something has delayed what comes
    void End();                       // before its time
    void SetRadius(float radius);
    void SetStrip(float width, float length);
    void LeadTo(Vector3 end);  // turns a strip there and lets it end there

    float TimeLeft() const;  // 0 while it hurts
    float Radius() const;    // or half of a strip's width
    float Length() const;    // of a strip
    bool Covers(Vector3 place, float margin = 0) const;

protected:
    void OnEnable() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Fill();
    bool IsHeld() const;

    Ref<SceneObject> disc;  // grows with the time
    bool fadesIn = false;
    Ref<SceneObject> cause;
    bool hasCause = false, hasWarned = false;
    float passed = 0;
};
