// What follows the hero's death and the run's end. There are no such screens yet.
#pragma once

#include "engine/Component.h"

class EndScreen : public Component {
public:
    void FillBar() {}  // with the experience of the run
};

class VictoryScreen : public EndScreen {
public:
    static inline Ref<VictoryScreen> Instance;
    static void Open() {}
};

class DeathScreen : public EndScreen {
public:
    static inline Ref<DeathScreen> Instance;
};

class ReviveScreen : public Component {
public:
    static inline Ref<ReviveScreen> Instance;
    bool StartCountdown = false;
    void ResetTimer() {}
};

// Covers the screen while an answer is awaited.
class Loader : public Component {
public:
    static inline Ref<Loader> Instance;
    void DisableLoader() {}
};
