// Takes away what the last run has left, when the menu comes.
#pragma once

#include "engine/Component.h"

class ClearDontDestroyObjects : public Component {
public:
    static inline Ref<ClearDontDestroyObjects> Instance;
    static void ClearDontDestroyObject();  // the run's own objects only

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    int Order() const override { return -50; }  // before a new run can begin
};
