// The menu's help: what levels and lucky charms are good for.
#pragma once

#include "engine/Component.h"

class CanvasGroup;

class HelpPopup : public Component {
public:
    void OnLuckyCharmButtonClick();
    void OnLevelsButtonClick();
    void OnCloseButtonClick();
};

class LevelsPopup : public Component {
public:
    void OnCloseButtonClick();
    void OnBackButtonClick();
};

// Has two pages, and two dots that tell which of them is seen.
class LuckyCharmPopup : public Component {
public:
    static inline Ref<LuckyCharmPopup> Instance;

    void OnCloseButtonClick();
    void OnBackButtonClick();
    void FirstScreenActive();
    void SecondScreenActive();
    bool IsScreenActive() const;

protected:
    void OnCreate() override;

private:
    Ref<CanvasGroup> _thisCanvasGroup;
    Ref<SceneObject> FullPoint, EmptyPoint;
    Ref<SceneObject> LeftPointTransform, RightPointTransform;
};
