#include "game/enemies/core/Fuse.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/DangerSign.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(Fuse, Component, GrowingIndicator, Blast, Seconds)

void Fuse::CheckContent(ContentReport& report) const {
    report.Check(GrowingIndicator && Blast && Seconds > 0,
                 "it needs a GrowingIndicator, a Blast and Seconds above 0");
}

void Fuse::Light() {
    isLit = true;
    timeLeft = Seconds;
    DangerSign::Show(*GrowingIndicator->object, Seconds);
}

void Fuse::OnFrame() {
    if (!isLit || hasBurst || IsStagePaused()) return;
    timeLeft -= FrameTime();
    if (timeLeft <= Seconds / 2 && !std::exchange(hasSounded, true)) Sound::Play("TNT_Explosion");
    if (timeLeft <= 0) StartRoutine(Burst());
}

Routine Fuse::Burst() {
    hasBurst = true;
    if (SceneObject* flash = ParticleManager::ShowAt("TNTExplode", object->Position()))
        flash->SetRotation(Quaternion::Look(Vector3::Up()));
    Blast->SetEnabled(true);
    co_await ::Seconds(0.1f);
    Blast->SetEnabled(false);
}
