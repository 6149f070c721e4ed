#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "engine/sound/SoundLog.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Fuse.h"
#include "tests/game/Room.h"

TEST_CASE("A lit fuse causes one explosion, when its marker is full, and waits in pauses") {
    Room room;
    SceneObject* charge = Scenes::NewObject("charge");
    auto* blast = charge->Add<SphereCollider>();
    blast->SetEnabled(false);
    auto* fuse = charge->Add<Fuse>();
    fuse->Blast = blast;
    fuse->GrowingIndicator = Create(TemplateNamed<DangerSign>("DangerRing"), charge);
    SoundLog::Clear();
    room.Run(2);
    CHECK_FALSE(fuse->HasBurst());
    fuse->Light();
    room.Run(0.5f);
    CHECK(SoundLog::Count("TNT_Explosion") == 0);
    room.Pause(true);
    room.Run(3);
    room.Pause(false);
    CHECK(fuse->GrowingIndicator->TimeLeft() == doctest::Approx(fuse->Seconds - 0.5f).epsilon(0.1));
    CHECK(room.RunUntil([&] { return blast->IsEnabled(); }) == doctest::Approx(0.7f).epsilon(0.1));
    CHECK(room.RunUntil([&] { return !blast->IsEnabled(); }) == doctest::Approx(0.1f).epsilon(0.3));
    room.Run(2);
    CHECK_FALSE(blast->IsEnabled());
    CHECK(SoundLog::Count("TNT_Explosion") == 1);
}
