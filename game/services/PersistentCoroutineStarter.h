// Runs routines that must outlive the screen or scene that started them.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class PersistentCoroutineStarter
    : public MonoAwakeSingletonDontDestroy<PersistentCoroutineStarter> {
protected:
    void OnFrame() override;
};
