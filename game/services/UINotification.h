// A badge in the menu: something can be done here. Each kind has one rule, and is asked again
// after every change that may matter.
#pragma once

#include "engine/Component.h"

class UINotification : public Component {
public:
    static void RefreshAll();
    virtual void DisplayData() = 0;
    void Deactivate();  // its tile has become empty

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void Show(bool isDue);
    void ShowCount(int count);

private:
    Ref<SceneObject> _notificationObject;  // what is seen of it; "Badge" unless told otherwise
};

void ShowBadge(SceneObject* badge, bool isDue);
