#include "standins/Standins.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "standins/Ping.h"
#include "standins/backend/EmbeddedBackend.h"
#include "standins/backend/TableCheck.h"

void StartStandins() {
    ContentReport report;
    CheckTables(report);
    report.Tell();
    WarnAboutMissingScenes();

    static EmbeddedBackend backend;
    BackendService::Instance = &backend;
    static LocalPing ping;
    PingService::Instance = &ping;
}
