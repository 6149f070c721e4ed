// The one road by which the game sends events to its backend. An event that cannot leave at this
// moment is dropped: no answer comes and nothing is logged. Whose flow would stall asks first.
#pragma once

#include "engine/services/BackendService.h"

class GamesparksManager {
public:
    using ResponseHandler = BackendService::ReplyHandler;

    static GamesparksManager Instance;

    // The handler may be left out by whoever does not care about the answer.
    void LogEventRequest(const std::string& scriptShortCode, ResponseHandler responseHandler = {});
    // `data` is a map, a text or a whole number. Enumerations travel in maps by their names.
    void LogEventRequest(const std::string& scriptShortCode, const std::string& eventAttributeKey,
                         Json data, ResponseHandler responseHandler = {});
    static bool CanSend();
    // For what must not be dropped: at once, or when the connection is back.
    static void AskOnceReachable(std::function<void()> ask);

    void AuthenticationRequest(ResponseHandler responseHandler);  // as this device's player
    void ConnectFacebook(ResponseHandler responseHandler);        // as the account's player
    void FacebookAuthenticationRequest();                         // the same, at the player's wish
    void GooglePlayAuthenticationRequest();  // connects the platform's games service only

private:
    void Send(const std::string& scriptShortCode, Json attribute, ResponseHandler responseHandler);
};

// An entry that the answer must have: its reader stops where one is missing.
const Json& Need(const Json& map, std::string_view key);
