// A badge that marks a place in the menu where something can be done. Each kind has its own rule,
// checked again after every change that may matter.
#pragma once

#include "engine/Component.h"

class UINotification : public Component {
public:
    static void RefreshAll();
    virtual void DisplayData() = 0;
    void Deactivate();  // for a tile that has become empty

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void Show(bool isDue);
    void ShowCount(int count);

private:
    Ref<SceneObject> _notificationObject;  // the visible part; by default the child "Badge"
};

void ShowBadge(SceneObject* badge, bool isDue);
