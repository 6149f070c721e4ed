// Waits for the answer to one native dialog, then destroys itself.
#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"
#include "game/Enumerations.h"

class AndroidPopUp : public Component {
public:
    using Callback = std::function<void(MessageResponse)>;

    static AndroidPopUp* Create(const std::string& name, Callback responseCallback);
    void Init(Callback responseCallback) { _responseCallback = std::move(responseCallback); }
    void SetURL(const std::string& url) { _url = url; }  // a page that opens on OK; "" for none

    // The device calls one of these, with the name of a MessageResponse.
    void OnPopUpCallback(const std::string& response);
    void OnRateUsCallback(const std::string& response);

private:
    void Answer(MessageResponse response);

    Callback _responseCallback;
    std::string _url;
};
