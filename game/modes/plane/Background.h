// The land below the plane. It is laid out ahead piece by piece, and moves towards the camera.
#pragma once

#include <deque>

#include "engine/Component.h"
#include "engine/Template.h"

class BackgroundMoverWing : public Component {
public:
    float PrevMoveSpeed = 0;  // the usual speed

    float GetMoveSpeed() const { return _moveSpeed; }
    // Changes the speed by `increaseFactor` per second; 0 stops it at once. If permanent, the new
    // speed becomes the usual one.
    void StartSlowChangeSpeed(float increaseTo, float increaseFactor, bool permanent);

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Routine ChangeSpeed(float goal, float step, bool isPermanent);

    float _moveSpeed = 4;  // units per second
    RoutineHandle _slowChangeSpeed;
};

class BackgroundGeneratorWing : public Component {
public:
    static constexpr float PaletLength = 22;

    void SpawnPalet();
    float DistanceToNextPalet() const;  // until the next piece has to be laid

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Lay(const Template<>& palet);
    const Template<>& Choose(const std::vector<Template<>>& palets);

    Ref<SceneObject> _startGate, _endGate;  // shown at the start, and at the end
    std::vector<Template<>> _paletsToSpawn, _paletsBossToSpawn;
    Template<> _paletForLevelUp;            // without enemies
    Ref<SceneObject> _paletsSpawnPosition;  // for the next one; moves with the land
    Ref<SceneObject> _parentForPalets;
    bool _testing = false;  // lays only _paletForTesting
    Template<> _paletForTesting;
    int _prevRandomIndex = -1;
    std::deque<Ref<SceneObject>> _paletsAlreadySpawn;
};
