// Singleton components, reached through `Instance`. A second one destroys its own object when it is
// created. `Instance` is never cleared: it reads as null once its object is gone.
//     class PauseScreen : public MonoAwakeSingleton<PauseScreen> { ... };
#pragma once

#include "engine/Scenes.h"

template <class T>
class MonoAwakeSingleton : public Component {
public:
    static inline Ref<T> Instance;

protected:
    // Overrides call this first, and continue only if they are the Instance.
    void OnCreate() override {
        if (Instance) return object->Destroy();
        Instance = Scenes::FindFirst<T>();
    }
};

// The same for components that survive scene changes.
template <class T>
class MonoAwakeSingletonDontDestroy : public MonoAwakeSingleton<T> {
protected:
    void OnCreate() override {
        MonoAwakeSingleton<T>::OnCreate();
        if (this->Instance == this) this->object->KeepAcrossScenes();
    }
};
