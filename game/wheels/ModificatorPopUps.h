// Presents the prize of a spin: its icon in a popup, then its name. After that, the portal opens.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

class Animator;
class Image;
class Label;
class Rect;

struct ModificatorPopUpSettings {
    std::string ModificatorName;
    Modificators Modificator{};
};

// The prize's name. Its clip opens the portal, then hides the name.
class ModificatorFlashTextControl : public Component {
public:
    void SetText(const std::string& text);
    void StartWarpPortal();
    void Deactivate();

protected:
    void OnFirstFrame() override;

private:
    Ref<Label> _textObj;
    Ref<Animator> _anim;
};

class ModificatorPopUpManager : public Component {
public:
    static inline Ref<ModificatorPopUpManager> Instance;

    void InstantiateModificatorPopUpPrefab(Modificators modificator);
    std::string GetModificatorName(Modificators modificator) const;

    // Called by the popup's clip.
    void ShowText();
    void OnEventStartSound();
    void DestroyModificator();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    const ModificatorPopUpSettings* Find(Modificators modificator) const;

    Ref<ModificatorFlashTextControl> ModificatorFlashTextPrefab;
    std::vector<ModificatorPopUpSettings> _modificators;
    Template<Image> ModificatorPopUpPrefab;
    Ref<Animator> _anim;
    Ref<Rect> _parentForModificator;
    Template<> flash, lightning;

    bool _doAnimOnce = false;  // in the next frame
    const ModificatorPopUpSettings* _lastInstantiatedModificatorSettings = nullptr;
    Ref<SceneObject> _modificatorFlashTextSpawnPos;
    Ref<Image> _modificatorToDestroy;
};
