// A world on the planet map. It rotates and floats; the one where the player is glows.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/rendering/Material.h"

class Animator;
class CanvasGroup;
class Figure;
class LocalizationText;

struct PlanetInfoHolder {
    enum class Direction { FirstUp = 0, FirstDown = 1 };

    int PlanetID = 0;                           // order number of its chapter
    std::string PlanetName, PlanetDescription;  // localization keys
    Template<> World;                           // the planet's model
    Material PlanetImage, PlanetImageDesaturated;
    float RotateSpeed = 0.15f;  // degrees per frame
    float MovePeriod = 0.1f;    // up-and-down cycles per second
    Direction FirstDirection = Direction::FirstUp;
};

class PlanetOnMap : public Component {
public:
    PlanetInfoHolder PlanetInfo;
    Ref<Animator> GlowEffectAnim;

    void SetPlanetInfo(const PlanetInfoHolder& planetInfo);
    void SetComingSoonPlanetInfo(const PlanetInfoHolder& planetInfo);  // only how it moves
    void SetPosOfPlanet(float xPos);
    void SetPosOfTextHolder(float xPos, bool textTransparent);
    void ActivateGlowSprite(bool value);
    void ActiveKaBoomEffect();
    void ChangePlanetMaterial(const Material& material);
    void SetFullAlphaOnText();
    Vector3 PositionOnRoad() const;  // without the floating

protected:
    void OnFrame() override;

private:
    Ref<SceneObject> _planetStuff;  // everything that moves up and down
    Ref<SceneObject> _planet;       // the sphere, which rotates
    Ref<Figure> _planetMesh;
    Ref<SceneObject> _planetGlowSprite, _planetKaBoomEffect;
    Ref<SceneObject> _textHolder;
    Ref<CanvasGroup> texts;
    Ref<SceneObject> lock;
    Ref<LocalizationText> _planetNameText, _planetDescriptionText;
    float _rotateSpeed = 0.15f, _movePeriod = 0.1f;
    PlanetInfoHolder::Direction _firstDirection{};
};
