#include "engine/services/RealtimeService.h"

#include <algorithm>

#include "engine/Describe.h"

DESCRIBE_ENUM(RealtimeState, Disconnected, Connecting, Connected, JoiningRoom, InRoom, LeavingRoom,
              Disconnecting)
DESCRIBE_ENUM(DisconnectCause, ByClient, ServerNotFound, ConnectionLost, Refused)

RealtimeListener::~RealtimeListener() {
    if (service) service->RemoveListener(this);
}

RealtimeService::~RealtimeService() {
    for (RealtimeListener* listener : listeners) listener->service = nullptr;
}

void RealtimeService::AddListener(RealtimeListener* listener) {
    if (listener->service) listener->service->RemoveListener(listener);
    listener->service = this;
    listeners.push_back(listener);
}

void RealtimeService::RemoveListener(RealtimeListener* listener) {
    if (std::erase(listeners, listener) > 0) listener->service = nullptr;
}

bool RealtimeService::IsListening(const RealtimeListener* listener) const {
    return std::find(listeners.begin(), listeners.end(), listener) != listeners.end();
}
