// The hero on the stage map: stands at the chapter to play, holding his equipped weapon.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class CharacterOnMap : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    Template<> Hero() const;
    void ShowHero();
    void ScreenChanged(SceneObject* newScreen);
    Routine Land();

    Template<> defaultHero;             // until the player has chosen one
    Template<> shown;                   // what the figure was created from
    Ref<SceneObject> _characterSprite;  // the figure
    RoutineHandle landing;
};
