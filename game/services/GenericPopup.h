// A message with a button. Nobody shows it yet.
#pragma once

#include <functional>

#include "engine/Component.h"

class GenericPopup : public Component {
public:
    static inline Ref<GenericPopup> Instance;

    void InitializePopup(const std::string&, const std::string&, std::function<void()>) {}
};
