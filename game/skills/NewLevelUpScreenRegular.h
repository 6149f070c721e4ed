// The screens on which the player chooses skills: one after a level-up, several at once.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"

class NewLevelUpScreen : public Component {
public:
    std::vector<std::string> GetActiveSkills() const { return {}; }  // the offered ones
};

class NewLevelUpScreenRegular : public NewLevelUpScreen {
public:
    static inline Ref<NewLevelUpScreenRegular> Instance;
    void Initialize() {}
};

class NewLevelUpScreenMultiple : public NewLevelUpScreen {
public:
    static inline Ref<NewLevelUpScreenMultiple> Instance;
};
