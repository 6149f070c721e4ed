#include "game/services/KeptServices.h"

#include "engine/Scenes.h"

DESCRIBE(KeptServices, Component, services)

void KeptServices::OnCreate() {
    for (const Template<>& service : services) {
        if (Scenes::Find(NameOf(service.entry) + "(Clone)")) continue;
        if (SceneObject* made = Create(service)) made->KeepAcrossScenes();
    }
}
