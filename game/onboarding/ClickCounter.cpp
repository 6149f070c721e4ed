#include "game/onboarding/ClickCounter.h"

#include "engine/Input.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"

DESCRIBE(ClickCounter, Component)
DESCRIBE(ClickCounterText, Component, _clickCountText, _averagePositionText)

void ClickCounter::OnFrame() {
    const Touch* pointer = Input::Pointer();
    if (!pointer) return;
    Vector3 place{pointer->position.x, pointer->position.y, 0};
    if (pointer->isNew) _startPosition = place;
    if (!pointer->isOver) return;
    _endPosition = place;
    _viewportPositions.push_back((_startPosition + _endPosition) * 0.5f);
}

Vector3 ClickCounter::AverageScreenPosition() const {
    Vector3 sum;
    for (const Vector3& position : _viewportPositions) sum += position;
    return sum / float(ClickCount());
}

void ClickCounter::SaveToPlayerPrefs() {
    if (!Preferences::Has("ClickCount")) Preferences::SetInt("ClickCount", ClickCount());
    if (!Preferences::Has("AverageScreenPositionX")) {
        Vector3 average = AverageScreenPosition();
        Preferences::SetFloat("AverageScreenPositionX", average.x);
        Preferences::SetFloat("AverageScreenPositionY", average.y);
        Preferences::SetFloat("AverageScreenPositionZ", average.z);
    }
    object->Destroy();
}

void ClickCounterText::OnFirstFrame() {
    if (Preferences::Has("ClickCount"))
        _clickCountText->SetText(Text("CC: ", Preferences::GetInt("ClickCount")));
    if (!Preferences::Has("AverageScreenPositionX")) return;
    char place[64];
    std::snprintf(place, sizeof place, "AP: (%.2f, %.2f, %g)",
                  Preferences::GetFloat("AverageScreenPositionX"),
                  Preferences::GetFloat("AverageScreenPositionY"),
                  Preferences::GetFloat("AverageScreenPositionZ"));
    _averagePositionText->SetText(place);
}
