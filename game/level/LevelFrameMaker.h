// Builds the surroundings of a level: its ground, its start, its sides and the end with the gate.
// The pieces come from pools. The run's chapter determines which pieces there are, and the level's
// weather which of them fit.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/Enumerations.h"

struct LevelFrameData {  // one kind of piece
    std::string PoolTag;
    std::vector<WeatherType> WeatherTypesForActivation;  // empty: all
    ::FrameType FrameType{};
    float PositionOffset = 0;  // for start and end pieces, towards the middle
    int PoolObjectSize = 0;    // length of side and ground pieces, in tiles
    bool FrameIsForFinalLevel = false;
};

struct LevelSpecificFrameData {
    std::vector<std::string> LevelNames;
    std::vector<::LevelFrameData> LevelFrameData;
};

struct FrameConfiguration {
    int ID = 0;
    std::vector<::LevelFrameData> LevelFrameData;
    std::vector<::LevelSpecificFrameData>
        LevelSpecificFrameData;  // levels with pieces of their own

    const std::vector<::LevelFrameData>& PiecesFor(const std::string& level) const;
};

class LevelFrameMaker : public Component {
public:
    bool CanExecute() const;
    const FrameConfiguration* Find(int id) const;

    // Prefers pieces whose FrameIsForFinalLevel matches the level. Others are only used if there
    // are none.
    static std::vector<const LevelFrameData*> FindAll(const std::vector<LevelFrameData>& pieces,
                                                      FrameType kind, WeatherType weather,
                                                      bool isFinalLevel);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;

private:
    void OnSceneLoaded(const std::string& scene);
    Routine MakeLevelFrame();
    std::vector<const LevelFrameData*> GetAllLevelFrameData(FrameType kind) const;
    const LevelFrameData* GetLevelFrameData(FrameType kind) const;  // the first of them, or null
    void MakeGround() const;
    void MakeStartFrame() const;
    void MakeMidFrame() const;
    void MakeEndFrame() const;

    std::vector<FrameConfiguration> _levelFrameData;
    std::string _currentSceneName;
    bool _isFinalLevel = false;
    RoutineHandle building;
};
