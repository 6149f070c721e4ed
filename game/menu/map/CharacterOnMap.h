// The hero on the stage map: he stands at the chapter to play.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class CharacterOnMap : public Component {
protected:
    void OnFirstFrame() override { OnFrame(); }
    void OnFrame() override;

private:
    void ShowHero(Template<> hero);
    Routine Land();

    Ref<SceneObject> _characterSprite;  // his figure
    Template<> shown;                   // the hero whose figure it is; none: as the map has it
    RoutineHandle landing;
};
