// The bot partner must be warned of everything that can hurt it, or it would never dodge.
#include <doctest/doctest.h>

#include <map>

#include "engine/Random.h"
#include "game/combat/DamageControl.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"

namespace {
class DealerLog : public DamageControl {
public:
    std::vector<std::string> dealers;

    bool AddDamage(std::shared_ptr<Damage>, Ref<CharacterBehavior> dealer) override {
        dealers.push_back(dealer ? dealer->object->name : "somebody");
        return false;
    }
};

bool IsNear(const SceneObject& danger, const ThreatForFakeCoop& threat, Vector3 place) {
    constexpr float near = 2.5f;
    DangerSign* sign = danger.Get<DangerSign>();
    return Distance(danger.Position().Flat(), place) < near ||
           Distance(threat.PointOfImpact.Flat(), place) < near || (sign && sign->Covers(place, 1));
}
}  // namespace

static std::string MeetBot(const std::string& kind) {
    TestLog log;
    StartOver();
    RoomTrial::StartWithBot({"Arena_Party"}, {{TemplateNamed(kind)}});
    AdvanceFrames(3);
    Chance().Seed(1);
    FakeCoopPlayer& bot = *FakeCoopPlayer::Instance;
    GameControl& stage = *GameControl::Instance;
    DealerLog& hits = *bot.object->Add<DealerLog>();
    bot.Stats()->DamageControl = &hits;
    Player::Instance->object->SetActive(false);  // the bot isn't warned of attacks on the player
    std::map<std::string, int> unheard;
    int warned = 0;  // the last frame in which the bot knew of a threat nearby
    for (int frame = 0; frame < 60 * 60 && !stage.EndStageFlag; ++frame) {
        for (auto& [object, enemy] : stage.EnemyDictionary)
            if (enemy) enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
        for (auto& [danger, threat] : bot.DictionaryOfThreats)
            if (danger && IsNear(*danger, threat, bot.object->Position().Flat())) warned = frame;
        hits.dealers.clear();
        AdvanceFrame();
        if (frame - warned < 60) continue;
        for (const std::string& dealer : hits.dealers) ++unheard[dealer];
    }
    std::string told;
    for (auto& [dealer, count] : unheard)  // the bot may run into something once
        if (count > 2) told += Text(kind, ": ", dealer, " hits a bot who has heard of nothing\n");
    for (const std::string& line : log.lines)
        if (line.find("has no threat") != line.npos) return told + kind + ": " + line + "\n";
    return told;
}

TEST_CASE("The bot partner is warned of everything that hurts it") {
    ParallelRunner all;
    for (const std::string& kind : EnemyKinds()) all.Add([=] { return MeetBot(kind); });
    CHECK(all.Run() == "");
}
