// Counts the player's taps in the first-run tutorial, and where on the screen they land.
#pragma once

#include <vector>

#include "engine/Math.h"
#include "game/services/MonoAwakeSingleton.h"

class Label;

class ClickCounter : public MonoAwakeSingletonDontDestroy<ClickCounter> {
public:
    int ClickCount() const { return int(_viewportPositions.size()); }
    Vector3 AverageScreenPosition() const;  // from 0 to 1 across the screen
    void SaveToPlayerPrefs();               // saves unless already saved; then destroys the object

protected:
    void OnFrame() override;

private:
    std::vector<Vector3> _viewportPositions;
    Vector3 _startPosition, _endPosition;
};

// Shows the saved values to the developers.
class ClickCounterText : public Component {
protected:
    void OnFirstFrame() override;

private:
    Ref<Label> _clickCountText, _averagePositionText;
};
