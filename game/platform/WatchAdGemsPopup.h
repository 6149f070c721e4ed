// Offers gems for a video: "AdGemsPopup".
#pragma once

#include <string>

#include "engine/Component.h"

class WatchAdGemsPopup : public Component {
public:
    static inline Ref<WatchAdGemsPopup> Instance;
    void InitializeAdGemsPopup(const std::string& /*header*/, const std::string& /*description*/,
                               const std::string& /*button*/) {}
};
