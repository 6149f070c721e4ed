// The stage controller of the plane mode; exists only there. Land rolls towards the hero's plane.
// Some of it is a stretch, at whose end a wave comes; after the last one comes the boss, and when
// he is down a gate to fly through.
#pragma once

#include "game/stage/GameControl.h"
#include "game/stage/RollingLand.h"

class BackgroundMoverWing;
class WaveControlQuarnWing;

class GameControlQuarnWing : public GameControl, public RollingLand {
public:
    static inline Ref<GameControlQuarnWing> MyInstance;

    // The band in which everybody fights: its corners, the near left and the far right one.
    Ref<SceneObject> DownLineTransform, UpLineTransform;
    Ref<BackgroundMoverWing> BackgroundMovingWing;  // the land

    int NumberOfVisibleEnemies = 0;
    int NumberOfMainEnemies = 0;  // of the waves
    int NumberOfWaves = 0;        // that are still to come
    int CurrentPaletNumber = 0;   // pieces of land in this stretch so far
    bool BossReady = false;       // all stretches are done
    bool BossDestroy = false;
    bool FinishFlight = false;  // the way out is free

    bool IsInBand(Vector3 place) const;  // between its two lines

    bool HasField() const override { return bool(UpLineTransform); }
    std::pair<Vector3, Vector3> Field() const override;  // a little below the band, too
    bool IsLeftBehind(Vector3 place) const override;
    void LeaveOnLand(SceneObject& thing) const override;

    bool OffersSkills() const override { return false; }
    void InitializeLevelParameters() override;
    void RemoveFromDictionary(SceneObject* obj) override;
    bool IsStageFinished() const override;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void CheckContent(ContentReport& report) const override;
    int PaletsInSegment() const { return _numofTotalPalets / _numOfSegments; }
    void ShowTimeToNextWave() const;
    void StartNextWave();
    void WinFight();
    void Finish();
    void EndSegment();
    void ChangeEnemiesConfiguration();
    void WatchLevelUps();
    Routine GatherCoins();

    Ref<WaveControlQuarnWing> _waveControlQuarnWing;
    bool _disableEndState = false;  // it flies on for ever
    int _numOfSegments = 3;         // stretches before the boss
    int _numofTotalPalets = 12;     // pieces of land in all of them
    int _currentEnemyConfiguration = 1;
    int _currentSegmentNumber = 0;
    bool _levelUpCheck = false;  // the land is clear for a choice
};
