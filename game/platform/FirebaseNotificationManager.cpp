#include "game/platform/FirebaseNotificationManager.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/services/PushService.h"

DESCRIBE(FirebaseNotificationManager, Component)

void FirebaseNotificationManager::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
}

void FirebaseNotificationManager::OnFirstFrame() {
    if (!PushService::Instance) return;
    PushService::Instance->messageReceived.Add(this,
                                               &FirebaseNotificationManager::OnMessageReceived);
}

void FirebaseNotificationManager::OnMessageReceived(const std::string& sender) {
    LogInfo("Received Message From: ", sender);
}
