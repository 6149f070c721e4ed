// The menu's help: explains levels and lucky charms.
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

// Has two pages, and two dots that show which one is open.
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
