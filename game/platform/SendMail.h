// Opens an email to the developer's support, with the details they need already filled in.
#pragma once

#include <string>

#include "engine/Component.h"

class SendMail : public Component {
public:
    void EmailUs();
    static std::string MyEscapeURL(const std::string& text);
};
