#include "game/stage/Helper05Scene.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/stage/RunLuck.h"

DESCRIBE(Chances, void, ChanceName, Chance, BlessingToGet)
DESCRIBE(Helper05Scene, Component, _chancesList, _totemPrefab, _specialSkillPrefab, _watchAdPrefab,
         _skullFormationPrefab, _totemPosition, _specialSkillPosition,
         _watchAdPrefabTransformPosition, _skullFormationPosition)

void Helper05Scene::OnFirstFrame() {
    if (RunRandom::Luck.SpecialSkillBlessingInstantiate) return Place(BlessingRandomGet::Totem);
    RunRandom draw("Rest");
    int roll = Chance().Range(0, 101);
    for (const Chances& entry : _chancesList) {
        if (roll <= entry.Chance) return Place(entry.BlessingToGet);
        roll -= entry.Chance;
    }
}

void Helper05Scene::Place(BlessingRandomGet blessing) {
    RunRandom::Luck.SpecialSkillBlessingInstantiate =
        blessing == BlessingRandomGet::SpecialSkill || blessing == BlessingRandomGet::Empty;
    switch (blessing) {
        case BlessingRandomGet::Totem:
            return Place(_totemPrefab, _totemPosition);
        case BlessingRandomGet::SpecialSkill:
            return Place(_specialSkillPrefab, _specialSkillPosition);
        case BlessingRandomGet::WatchAd:
            return Place(_watchAdPrefab, _watchAdPrefabTransformPosition);
        case BlessingRandomGet::Empty:
            return Place(_skullFormationPrefab, _skullFormationPosition);
    }
}

void Helper05Scene::Place(const Template<>& offer, const Ref<SceneObject>& place) const {
    if (offer) Create(offer, (place ? place.Get() : object)->Position());
}
