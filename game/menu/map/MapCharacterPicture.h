// The hero on the chapter map.
#pragma once

#include "engine/canvas/Image.h"
#include "game/services/MonoAwakeSingleton.h"

class MapCharacterPicture : public MonoAwakeSingleton<MapCharacterPicture> {
public:
    void SetPicture(const SpriteName& picture) { _image->sprite = picture; }
    void SetPosition(const SceneObject& place) { object->SetPosition(place.Position()); }

private:
    Ref<Image> _image;
};
