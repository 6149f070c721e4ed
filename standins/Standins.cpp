#include "standins/Standins.h"

#include "standins/backend/EmbeddedBackend.h"

void StartStandins() {
    static EmbeddedBackend backend;
    BackendService::Instance = &backend;
}
