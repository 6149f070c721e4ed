// Removes what the last run has left behind when the menu opens.
#pragma once

#include "engine/Component.h"

class ClearDontDestroyObjects : public Component {
public:
    static inline Ref<ClearDontDestroyObjects> Instance;
    static void ClearDontDestroyObject();  // only the run's own objects

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    int Order() const override { return -50; }  // before a new run can begin
};
