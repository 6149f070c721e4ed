// The stage controller of the plane mode; exists only there. The land scrolls towards the hero's
// plane in stretches, each of which ends with a wave. After the last one comes the boss, and once
// he is down, a gate to fly through.
#pragma once

#include "game/stage/GameControl.h"
#include "game/stage/ScrollingLand.h"

class BackgroundMoverWing;
class WaveControlQuarnWing;

class GameControlQuarnWing : public GameControl, public ScrollingLand {
public:
    static inline Ref<GameControlQuarnWing> MyInstance;

    // The near left and far right corners of the band in which the fight takes place.
    Ref<SceneObject> DownLineTransform, UpLineTransform;
    Ref<BackgroundMoverWing> BackgroundMovingWing;  // the land

    int NumberOfVisibleEnemies = 0;
    int NumberOfMainEnemies = 0;  // enemies from waves
    int NumberOfWaves = 0;        // still to come
    int CurrentPaletNumber = 0;   // pieces of land laid in this stretch
    bool BossReady = false;       // all stretches are done
    bool BossDestroy = false;
    bool FinishFlight = false;  // the exit is open

    bool IsInBand(Vector3 position) const;  // between its near and far lines

    bool HasField() const override { return bool(UpLineTransform); }
    std::pair<Vector3, Vector3> Field() const override;  // reaches a little below the band
    bool IsLeftBehind(Vector3 position) const override;
    void AttachToLand(SceneObject& thing) const override;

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
    bool _disableEndState = false;  // the flight never ends
    int _numOfSegments = 3;         // stretches before the boss
    int _numofTotalPalets = 12;     // pieces of land in all stretches together
    int _currentEnemyConfiguration = 1;
    int _currentSegmentNumber = 0;
    bool _levelUpCheck = false;  // a level-up is pending, and the land has been cleared
};
