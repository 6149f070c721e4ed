#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/enemies/core/ContactDamage.h"
#include "tests/game/Room.h"

namespace {
// A player that only counts the hits it takes.
class Dummy : public PlayerBehavior {
public:
    int hits = 0;
    void Move() override {}
    void Attack() override {}
    void OnTakeDamage(std::shared_ptr<Damage>, Ref<CharacterBehavior>, bool) override { ++hits; }
};

class CountedContact : public ContactDamage {
public:
    mutable int hits = 0;
    std::shared_ptr<Damage> CreateDamage() const override {
        return ++hits, ContactDamage::CreateDamage();
    }
};

struct Touch {
    explicit Touch(const std::function<void(ContactDamage&)>& configure,
                   const char* tag = "Player") {
        object = Create(TemplateNamed("Beety"), place);
        object->Get<ContactDamage>()->Destroy();
        contact = object->Add<CountedContact>();
        contact->TimeToAttackWhenStay = 0.5f;
        configure(*contact);
        AdvanceFrame();
        object->Get<EnemyBehavior>()->SetEnabled(false);
        object->Get<class BehaviourTree>()->SetEnabled(false);
        SceneObject* figure = Scenes::NewObject("dummy");
        figure->tag = tag;
        figure->Add<SphereCollider>();
        dummy = figure->Add<Dummy>();
        figure->SetPosition({0, 0, 50});
        AdvanceFrame();
    }
    // Puts the dummy onto the enemy, and returns how many hits the contact deals in that time.
    int StandOnEnemy(float seconds) {
        dummy->object->SetPosition(place);
        contact->hits = 0;
        AdvanceFrames(int(std::lround(seconds * 60)));
        return contact->hits;
    }
    void Leave() {
        dummy->object->SetPosition({0, 0, 50});
        AdvanceFrames(2);
    }

    static constexpr Vector3 place{5.5f, 0, 4};
    SceneObject* object;
    CountedContact* contact;
    Dummy* dummy;
};
}  // namespace

TEST_CASE("Contact hurts once, and then as often as the enemy's template says") {
    Room room;
    struct Case {
        std::string who;
        std::function<void(ContactDamage&)> configure;
        const char* tag;
        int atOnce, afterSeconds, onDummy;  // hits: on entry, in 1.2 s, taken by the dummy
    };
    auto none = [](ContactDamage&) {};
    for (const Case& c : {
             Case{"city, Beety, Pepper", none, "Player", 1, 3, 1},
             Case{"bats", [](auto& c) { c.WhileStaying = ContactStay::Nobody; }, "Player", 1, 1, 1},
             Case{"troll", [](auto& c) { c.TimeToAttackWhenStay = 0; }, "Player", 3, 72, 1},
             Case{"Zudir", [](auto& c) { c.WhileStaying = ContactStay::Toucher; }, "Player", 1, 3,
                  3},
             Case{"the other player", none, "FakePlayer", 1, 1, 1},
             Case{"the bot", none, "PlayerCoopFake", 0, 0, 0},
         }) {
        INFO(c.who);
        Touch touch(c.configure, c.tag);
        CHECK(touch.StandOnEnemy(0.05f) == c.atOnce);
        touch.contact->hits = 0;
        CHECK(touch.StandOnEnemy(1.15f) == c.afterSeconds - c.atOnce);
        CHECK(touch.dummy->hits == c.onDummy);
        touch.object->Destroy();
        touch.dummy->object->Destroy();
    }
}

TEST_CASE("Pauses, death and stepping aside interrupt contact damage") {
    Room room;
    Touch touch([](ContactDamage&) {});
    touch.StandOnEnemy(0.4f);
    room.Pause(true);
    CHECK(touch.StandOnEnemy(2) == 0);
    room.Pause(false);
    CHECK(touch.StandOnEnemy(0.2f) == 1);
    touch.StandOnEnemy(0.3f);
    touch.Leave();
    CHECK(touch.StandOnEnemy(0.4f) == 1);  // for entering; the interval has restarted
    touch.object->Get<EnemyParameters>()->CurrentHP = 0;
    CHECK(touch.StandOnEnemy(2) == 0);
    touch.Leave();
    CHECK(touch.StandOnEnemy(0.1f) == 0);
}

TEST_CASE("Each enemy sets whose exit restarts its contact interval, and whether pauses count") {
    Room room;
    struct Case {
        ContactReset resetBy;
        const char* leaver;
        bool countsInPauses;
        int hits;
    };
    for (const Case& c : {Case{ContactReset::Humans, "PlayerCoopFake", false, 1},
                          Case{ContactReset::Humans, "FakePlayer", false, 0},
                          Case{ContactReset::Hero, "FakePlayer", false, 1},
                          Case{ContactReset::Anybody, "PlayerCoopFake", false, 0},
                          Case{ContactReset::Humans, "PlayerCoopFake", true, 0}}) {
        INFO(int(c.resetBy), " ", c.leaver, " ", c.countsInPauses);
        Touch touch([&](ContactDamage& contact) {
            contact.ResetBy = c.resetBy;
            contact.CountsInPauses = c.countsInPauses;
        });
        touch.StandOnEnemy(0.3f);
        SceneObject* other = Scenes::NewObject("other");
        other->tag = c.leaver;
        other->Add<SphereCollider>();
        other->Add<Dummy>();
        other->SetPosition(Touch::place);
        AdvanceFrames(3);
        other->SetPosition({0, 0, 50});
        AdvanceFrames(3);
        room.Pause(true);
        AdvanceFrames(12);  // the pause lasts from 0.4 s to 0.6 s
        room.Pause(false);
        CHECK(touch.StandOnEnemy(0.2f) == c.hits);
        for (SceneObject* made : {touch.object, touch.dummy->object, other}) made->Destroy();
    }
}

TEST_CASE("The hero's resistance is subtracted from contact damage, down to the enemy's minimum") {
    Room room;
    room.Hero().CollisionDamageResistance = 25;
    for (auto [stat, minimum, expected] : {std::array{60, 0, 35}, {20, 0, 0}, {20, 1, 1}}) {
        SceneObject* enemy = Create(TemplateNamed("Beety"), {5.5f, 0, 4});
        enemy->Get<EnemyParameters>()->CurrentDamage = stat;
        enemy->Get<ContactDamage>()->Least = minimum;
        AdvanceFrame();
        CHECK(enemy->Get<ContactDamage>()->GetDamage() == expected);
        enemy->Get<EnemyParameters>()->CurrentDamage = 500;
        AdvanceFrame();
        CHECK(enemy->Get<ContactDamage>()->GetDamage() == expected);
    }
    SceneObject* zudir = Create(TemplateNamed("Zudir"), {5.5f, 0, 4});
    zudir->Get<EnemyParameters>()->CollisionDamage = 80;
    AdvanceFrame();
    CHECK(zudir->Get<ContactDamage>()->GetDamage() == 55);
}

TEST_CASE("A golem's touch freezes") {
    Room room;
    SceneObject* enemy = Create(TemplateNamed("Beety"), {5.5f, 0, 4});
    enemy->Get<ContactDamage>()->Destroy();
    enemy->Add<FrostContactDamage>();
    room.Hero().object->SetPosition({5.5f, 0, 4});
    AdvanceFrames(3);
    CHECK(room.Hero().Stats()->DamageControl->ContainsDamage<FrostDamage>());
    int health = room.HeroHealth();
    room.Run(2.5f);
    CHECK(room.HeroHealth() < health);
}
