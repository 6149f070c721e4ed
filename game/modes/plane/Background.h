// The land below the plane: it is laid piece by piece ahead, and rolls towards the near end.
#pragma once

#include <deque>

#include "engine/Component.h"
#include "engine/Template.h"

class BackgroundMoverWing : public Component {
public:
    float PrevMoveSpeed = 0;  // the usual one

    float GetMoveSpeed() const { return _moveSpeed; }
    // Faster or slower, by so much a second. To 0 at once. For good, it becomes the usual speed.
    void StartSlowChangeSpeed(float increaseTo, float increaseFactor, bool permanent);

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Routine ChangeSpeed(float goal, float step, bool isPermanent);

    float _moveSpeed = 4;  // units a second
    RoutineHandle _slowChangeSpeed;
};

class BackgroundGeneratorWing : public Component {
public:
    static constexpr float PaletLength = 22;

    void SpawnPalet();
    float WayToNextPalet() const;  // until it must be laid

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Lay(const Template<>& palet);
    const Template<>& Choose(const std::vector<Template<>>& palets);

    Ref<SceneObject> _startGate, _endGate;  // the one is there at first, the other at last
    std::vector<Template<>> _paletsToSpawn, _paletsBossToSpawn;
    Template<> _paletForLevelUp;            // free land
    Ref<SceneObject> _paletsSpawnPosition;  // of the next one; moves with the land
    Ref<SceneObject> _parentForPalets;
    bool _testing = false;  // lays only this one:
    Template<> _paletForTesting;
    int _prevRandomIndex = -1;
    std::deque<Ref<SceneObject>> _paletsAlreadySpawn;
};
