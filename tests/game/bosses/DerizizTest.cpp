#include <doctest/doctest.h>

#include <map>

#include "engine/animation/Animator.h"
#include "game/GameSettings.h"
#include "game/bosses/desert/FighterBoss.h"
#include "game/combat/Arena.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/standins/RelayParty.h"

TEST_CASE(
    "Deriziz spins, strikes or spits a rock, and never spins or strikes three times in a row") {
    BossFight fight("Deriziz");
    fight.player.standsStill = true;
    fight.enemy->Stats()->CurrentHP = fight.enemy->Stats()->MaxHealth *= 3;
    auto* animator = fight.enemy->object->Get<Animator>();
    struct Attack {
        std::string gesture;
        std::map<std::string, int> shots;
    };
    std::vector<Attack> attacks;
    std::vector<Ref<Projectile>> seen;
    std::string before;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        std::string gesture;
        for (const char* one : {"Rotate", "Bomb", "Shoot"})
            if (animator->GetBool(one)) gesture = one;
        if (std::exchange(before, gesture) != gesture && !gesture.empty())
            attacks.push_back({gesture, {}});
        std::erase_if(seen, [](auto& shot) { return !shot; });
        for (Projectile* shot : Scenes::FindAll<Projectile>()) {
            if (shot->GetOwner() != fight.enemy || std::ranges::count(seen, Ref(shot)) > 0)
                continue;
            seen.push_back(shot);
            ++attacks.back().shots[shot->object->name];
        }
    });
    REQUIRE(attacks.size() > 8);
    attacks.pop_back();  // cut short by its death
    std::string limited;
    for (auto& [gesture, shots] : attacks) {
        CAPTURE(gesture);
        if (gesture == "Rotate") CHECK(shots["FighterBossRegularBullet(Clone)"] > 20);
        if (gesture == "Bomb") CHECK(shots["DerizizStrike(Clone)"] == 6);
        if (gesture == "Shoot") CHECK(shots["FighterBossWallSpayedBullet(Clone)"] == 1);
        if (gesture != "Shoot") limited += gesture[0];
    }
    for (char kind : {'R', 'B'}) CHECK(std::ranges::count(limited, kind) > 2);
    CHECK(limited.find("RRR") == std::string::npos);
    CHECK(limited.find("BBB") == std::string::npos);
}

TEST_CASE(
    "Deriziz's rock splits into five that fly back from the wall, but not when it hits a player") {
    Room room;
    auto* deriziz = room.Put<FighterBoss>("Deriziz", {5.5f, 0, 4}, false);
    auto spit = [&](float angle) {
        auto* rock =
            Create(TemplateNamed<FighterBossWallSprayedBullet>("FighterBossWallSpayedBullet"),
                   {5.5f, 0.7f, 0}, Quaternion::Euler(0, angle, 0));
        rock->SetOwner(deriziz);
        Ref<FighterBossWallSprayedBullet> flying = rock;
        REQUIRE(room.RunUntil([&] { return !flying; }, 4) < 4);
        return Scenes::FindAll<EnemyShot>();
    };
    for (float angle : {90.0f, 130.0f, 250.0f, 300.0f}) {
        CAPTURE(angle);
        auto pieces = spit(angle);
        CHECK(pieces.size() == 5);
        room.Run(0.3f);
        CHECK(Scenes::FindAll<EnemyShot>().size() == 5);
        for (EnemyShot* piece : Scenes::FindAll<EnemyShot>()) {
            CHECK(piece->GetDamage() == deriziz->Stats()->CurrentDamage);
            CHECK(Arena().Has(piece->object->Position()));
            piece->object->Destroy();
        }
        AdvanceFrame();
    }
    CHECK(spit(180).empty());  // it hits the hero
}

TEST_CASE("Deriziz's copy turns like the host's, and stops spinning when the host leaves") {
    Room room;
    RelayParty party;
    RealtimeService::Instance = &party.InviteToJoin(party.InviteHost()).client;
    GameSettings::GameState = GameState::Multiplayer;
    auto* deriziz = room.Put<FighterBoss>("Deriziz", {5.5f, 0, 4}, false);
    SceneObject& body = *deriziz->RotatingBody;
    SceneObject& head = *body.FindChild("RotateBulletSpawnPos");
    auto* animator = deriziz->object->Get<Animator>();
    animator->SetBool("Rotate", true);
    deriziz->ReadState({Quaternion::Euler(0, 40, 0), Quaternion::Euler(0, 100, 0)});
    room.Run(1);
    CHECK(Angle(body.LocalRotation(), Quaternion::Euler(0, 40, 0)) < 1);
    CHECK(Angle(head.LocalRotation(), Quaternion::Euler(0, 100, 0)) < 1);
    GameSettings::GameState = GameState::SinglePlayer;  // this client controls it now
    AdvanceFrames(2);
    CHECK(animator->State() == "Idle");
    RealtimeService::Instance = nullptr;
}
