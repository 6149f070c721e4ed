// Overlay that covers the screen while the backend can't be reached. Each scene has its own.
#pragma once

#include "engine/Component.h"

class CanvasGroup;

class InternetConnectionErrorPopup : public Component {
public:
    static inline Ref<InternetConnectionErrorPopup> Instance;

    void ShowPopup();
    void ShowNotLoaded();
    void HidePopup();
    bool IsPopupActive() const;
    void OnRetryClick() {}  // the popup closes by itself when the connection is back

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Show(bool isShown);
    void ShowMessage(const std::string& key);

    Ref<CanvasGroup> _thisCanvasGroup;
    Ref<class Label> headerText, descriptionText;
};
