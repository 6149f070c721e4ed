#include "game/level/TeleportPads.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/Drawable.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"

DESCRIBE(MiniPortal, Component, _portals, _timer)
DESCRIBE(EventPortal, MiniPortal, _portalOutEffectOffset)
DESCRIBE(TeleportPortal, Component, colored, _colorEventTeleport, _portalInEffectOffset)

static void ShowOn(const TeleportPortal& pad, const char* effect, Vector3 offset) {
    ParticleManager::ShowAt(effect, pad.object->Position() + offset);
}

void MiniPortal::OnFirstFrame() {
    _resetTimer = _timer;
    if (!_portals.empty()) return;
    for (TeleportPortal* pad : object->GetAllInChildren<TeleportPortal>()) _portals.push_back(pad);
}

int EventPortal::GetPortalIndex() const {
    int nearest = 0;
    float shortest = std::numeric_limits<float>::max();
    for (size_t i = 0; i < _portals.size(); ++i) {
        if (!_portals[i]) continue;
        float distance =
            Distance(_portals[i]->object->Position(), Player::Instance->object->Position());
        if (distance >= shortest) continue;
        nearest = int(i);
        shortest = distance;
    }
    return nearest;
}

void EventPortal::Teleport() {
    Player* hero = Player::Instance.Get();
    if (!_canTeleport || !hero || !hero->NavMesh || _portals.empty()) return;
    auto& destination = _portals[size_t(GetPortalIndex() + 1) % _portals.size()];
    if (!destination) return;
    hero->NavMesh->Warp(destination->object->Position());
    hero->Stats()->SpedUpLerpForHealthBar = true;
    ShowOn(*destination, "PortalParticleOut", _portalOutEffectOffset);
    Sound::Play("Mini_Portal_In");
    _canTeleport = false;
}

// The hero isn't sent on if he stays where he has arrived: a pad only reacts when he steps on it.
void MiniPortal::OnFrame() {
    if (_canTeleport) return;
    Collider* hero = Player::Instance ? Player::Instance->object->Get<Collider>() : nullptr;
    if (hero && !hero->IsEnabled()) hero->SetEnabled(true);
    _timer -= FrameTime();
    if (_timer > 0) return;
    _canTeleport = true;
    _timer = _resetTimer;
}

void TeleportPortal::OnFirstFrame() {
    _eventPortalParent = object->GetInParents<EventPortal>();
    Drawable* surface = colored ? colored->Get<Drawable>() : nullptr;
    if (surface) surface->material.color = _colorEventTeleport;
}

void TeleportPortal::OnTriggerEnter(Collider* other) {
    if (other->object->tag != "Player") return;
    ShowOn(*this, "PortalParticleIn", _portalInEffectOffset);
    if (_eventPortalParent) _eventPortalParent->Teleport();
}
