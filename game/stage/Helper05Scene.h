// Picks what a safe room offers. After a skill or mere scenery, the next one is sure to have a
// totem.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/Enumerations.h"

struct Chances {
    std::string ChanceName;
    int Chance = 0;  // out of 101
    BlessingRandomGet BlessingToGet = BlessingRandomGet::Totem;
};

class Helper05Scene : public Component {
protected:
    void OnFirstFrame() override;

private:
    void Place(const Template<>& offer, const Ref<SceneObject>& place) const;
    void Place(BlessingRandomGet blessing);

    std::vector<Chances> _chancesList;
    Template<> _totemPrefab, _specialSkillPrefab, _watchAdPrefab, _skullFormationPrefab;
    // Where each one is placed; at this object if not set.
    Ref<SceneObject> _totemPosition, _specialSkillPosition, _watchAdPrefabTransformPosition,
        _skullFormationPosition;
};
