// Small things that stand in levels.
#pragma once

#include "engine/Template.h"
#include "game/services/MonoAwakeSingleton.h"

struct SceneObjects {
    std::string Tag;
    Template<> Prefab;
};

struct EnvironmentGroup {
    std::string Name;
    std::vector<SceneObjects> ObjectConfigurationGroup;
};

class LevelMaker : public Component {
public:
    static inline Ref<LevelMaker> Instance;
    const std::vector<EnvironmentGroup>& EnvironmentGroups() const { return _environmentGroups; }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    std::vector<EnvironmentGroup> _environmentGroups;
    std::map<std::string, std::vector<SceneObjects>> _objectsToInstantiate;
};

class LevelObject : public Component {
public:
    std::string CustomTag;
};

class FixFloor : public Component {
public:
    Ref<SceneObject> GO1, GO2;
};

// Scenery that answers the hero's shots with dust, leaves or snow.
class EnvironmentObject : public Component {
protected:
    void OnContactBegin(const Contact& contact) override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void Show(Vector3 place, Vector3 way) const;
    std::string environmentHitParticle;
};
