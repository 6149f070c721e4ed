// The exit of a level: a volume behind the gate. When the hero enters it after the stage has ended,
// the next level loads; after the last level, the victory screen opens.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class Collider;

class NextLevel : public Component {
public:
    Ref<Collider> volume;

    static void LoadNextLevel();  // together with the partner, if there is one

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void OnSceneLoaded(const std::string& scene);
    void HintAtHeroTrait();
    void Report();
    void LeaveTutorial();
    void Win();
    static void LoadNextLevelTogether();

    bool isUsed = false;  // triggers once per level, however long the hero stays inside
};
