// The volume in front of a level's gate. Once the stage has ended, a hero who enters it walks on
// automatically to the level's EndAutoMove.
#pragma once

#include "engine/Component.h"
#include "game/services/IPooledObject.h"

class AutoMoveDetect : public Component {
public:
    Ref<Collider> volume;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void OnSceneLoaded(const std::string& scene);

    bool isFirstPassage = true;
    bool hasHeroPassed = false;
};

// Stops a hero who walks on automatically.
class EndAutoMove : public Component {
    void OnTriggerEnter(Collider* other) override;
};
