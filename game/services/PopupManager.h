// The menu's popups, by the names of their objects. There are none yet.
#pragma once

#include "engine/Component.h"

class PopupManager : public Component {
public:
    static inline Ref<PopupManager> Instance;

    void ShowPopup(const std::string&) {}
    void HidePopup(const std::string&) {}
    void HideAllPopups() {}
    void ShowInsufficientDiamondsNotification() {}
};
