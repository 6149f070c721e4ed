// Opens a mail to the maker's support, with what they need to know already in it.
#pragma once

#include <string>

#include "engine/Component.h"

class SendMail : public Component {
public:
    void EmailUs();
    static std::string MyEscapeURL(const std::string& text);
};
