#include "standins/Standins.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "standins/Ping.h"
#include "standins/backend/EmbeddedBackend.h"
#include "standins/backend/TableCheck.h"
#include "standins/device/LocalNotifications.h"
#include "standins/device/LocalServices.h"
#include "standins/relay/RelayClient.h"
#include "standins/relay/RelayProcess.h"

void StartStandins(const RelayAddress& relay, LocalDevice::Options device,
                   std::optional<uint64_t> seed) {
    ContentReport report;
    CheckTables(report);
    report.LogErrors();
    LogMissingScenes();

    static LocalServices services(std::move(device));
    static LocalNotifications notifications(services.device);
    NotificationService::Instance = &notifications;
    static EmbeddedBackend backend({.file = {},
                                    .clock = {},
                                    .seed = seed,
                                    .isReceiptGenuine = services.store.ReceiptCheck(),
                                    .country = {}});
    BackendService::Instance = &backend;
    static LocalPing ping;
    PingService::Instance = &ping;
    static RelayClient relayClient(relay.address, relay.port, [relay] {
        if (relay.IsLocalhost()) StartRelayProcess(relay);
    });
    RealtimeService::Instance = &relayClient;
}
