// Sends all events to the backend. An event that can't be sent right now is dropped, without a
// reply or a log entry; callers that depend on the reply must check CanSend() first.
#pragma once

#include "engine/services/BackendService.h"

class GamesparksManager {
public:
    using ResponseHandler = BackendService::ReplyHandler;

    static GamesparksManager Instance;

    // The handler is optional.
    void LogEventRequest(const std::string& scriptShortCode, ResponseHandler responseHandler = {});
    // `data` is a map, a string or an integer. Inside maps, enum values are sent by name.
    void LogEventRequest(const std::string& scriptShortCode, const std::string& eventAttributeKey,
                         Json data, ResponseHandler responseHandler = {});
    static bool CanSend();
    // For requests that must not be dropped: sends them at once, or when the connection is back.
    static void RunWhenOnline(std::function<void()> request);

    void AuthenticationRequest(ResponseHandler responseHandler);  // signs in with this device
    void ConnectFacebook(ResponseHandler responseHandler);        // signs in with a linked account
    void FacebookAuthenticationRequest();    // called by buttons; confirms with a popup
    void GooglePlayAuthenticationRequest();  // doesn't sign in to the backend

private:
    void Send(const std::string& scriptShortCode, Json attribute, ResponseHandler responseHandler);
};

// Returns a required entry of a reply; throws JsonError if it is missing.
const Json& GetRequired(const Json& map, std::string_view key);
