// The hero on the stage map: he stands at the chapter to play, with the weapon that he wears.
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

    Template<> firstHero;               // until the player has chosen one
    Template<> shown;                   // whose figure it is
    Ref<SceneObject> _characterSprite;  // the figure
    RoutineHandle landing;
};
