// The stage map's camera: follows the finger across the ground, glides on, and springs back from
// the map's edges. A tap on a stage selects it.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class MenuCamera;
class WorldOnMap;
struct DragGesture;

class RTSCameraControll : public Component {
public:
    void OnDrag(const DragGesture& drag);
    void OnTap(Vector2 position);
    void OnFingerDown();
    void OnFingerUp();
    void LocateCharacterOnMap();  // glides back to the selected stage

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    // How far the camera gives way to a finger that pulls it past an edge, on one axis.
    struct Resistance {
        float factor = 1;  // 1: fully, 0: not at all
        float lowest = 1;  // since it went past the edge
        void Pull(float position, Vector2 bounds, float move, float growth);
    };

    static bool IsMapInUse();
    void ChooseBounds(Vector2 move);
    void Glide();
    void MoveTo(float x, float z);
    Routine BlockDragForOneFrame();
    Vector3 SelectedStageViewpoint() const;
    void UpdateReturnButton();

    float _sensitivity = 60;             // fraction of the drag followed per second
    float _sensitivityMultiplier = 12;   // units for a drag across the whole screen
    float _decreaseFactorValue = 0.15f;  // how quickly the resistance grows
    float _lerpValue = 4;                // how quickly it comes to rest, fraction per second
    float _clampLerpValue = 8;           // how quickly it springs back, fraction per second
    float _locateCharacterLerpSpeed = 6;
    Vector2 _X_ClampAxis, _Z_ClampAxis;                // bounds of the camera's position
    Vector2 _X_ClampExtrimeAxis, _Z_ClampExtrimeAxis;  // bounds while a finger pulls past an edge
    std::vector<Ref<WorldOnMap>> _worldsPosition;
    Ref<MenuCamera> _mapCamera;
    Ref<SceneObject> returnButton;  // shown while the selected stage is far away

    bool _dragEnded = true, _locateCharacterOnMap = false;
    Vector2 _currentDeltaPos;  // speed at which it glides on
    Vector3 _cameraOffset;     // offset from the first world
    float _prevX = 0, _prevZ = 0;
    Resistance onX, onZ;
    Vector2 current_clampX, current_clampZ;
};
