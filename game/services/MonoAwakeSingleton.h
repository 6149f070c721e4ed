// Components of which one exists at a time, reached through `Instance`. A second one destroys its
// own object when it is created; nobody clears `Instance`, it reads as none once its object is
// gone.
//     class PauseScreen : public MonoAwakeSingleton<PauseScreen> { ... };
#pragma once

#include "engine/Scenes.h"

template <class T>
class MonoAwakeSingleton : public Component {
public:
    static inline Ref<T> Instance;

protected:
    // An override calls this first and goes on only if it is the Instance.
    void OnCreate() override {
        if (Instance) return object->Destroy();
        Instance = Scenes::FindFirst<T>();
    }
};

// The same for what stays during the whole application.
template <class T>
class MonoAwakeSingletonDontDestroy : public MonoAwakeSingleton<T> {
protected:
    void OnCreate() override {
        MonoAwakeSingleton<T>::OnCreate();
        if (this->Instance == this) this->object->KeepAcrossScenes();
    }
};
