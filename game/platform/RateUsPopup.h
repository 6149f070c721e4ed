// Asks for a rating of one to five stars; a high one leads to the store.
#pragma once

#include <vector>

#include "engine/Component.h"

class RateUsPopup : public Component {
public:
    static bool CheckForRateUsPopup();  // opens if it is time to ask
    void OnButtonClick(int star);       // 0 is the first one
    void OnLaterButtonClick();
    void OnRateButtonClick();

protected:
    void OnFirstFrame() override { ShowStars(); }

private:
    void ShowStars();

    std::vector<Ref<SceneObject>> _fullStars;
    int _rating = 4;
};
