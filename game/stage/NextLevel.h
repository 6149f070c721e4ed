// The exit of a level: a volume behind the gate. When the hero walks in after the stage's end, the
// next level follows, or the victory after the last one.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class Collider;

class NextLevel : public Component {
public:
    Ref<Collider> volume;

    static void GoOn();  // to the next level, with the partner if there is one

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
    static void GoOnTogether();

    bool isUsed = false;  // once a level, however long the hero stands in it
};
