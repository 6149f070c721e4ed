#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/menu/ButtonControl.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/TalentManager.h"
#include "game/skills/Talents.h"
#include "game/stage/SceneControl.h"
#include "tests/game/Fight.h"
#include "tests/game/menu/map/VeteranPlayer.h"
#include "tests/game/multiplayer/SharedRun.h"

using GamesparksData::PlayerData;

namespace {
struct Trainee : VeteranPlayer {
    static void Play(bool withTalents = true) {
        Scenes::FindFirst<ButtonControl>()->OnPlayButtonClick();
        for (int i = 0; i < 200 && !(Player::Instance && Player::Instance->HasStarted()); ++i) {
            GameSettings::ActivateTalents = withTalents;
            AdvanceFrame();
        }
        REQUIRE(Player::Instance);
    }
    static int Shown(const char* value) {
        SceneObject* pill = Scenes::Find("EquipmentScreen")->FindChild(Text("Body/Stage/", value));
        return std::atoi(pill->FindChild("Value")->Get<Label>()->GetText().c_str());
    }
    static bool Choose() {
        NewLevelUpScreenRegular& choice = *NewLevelUpScreenRegular::Instance;
        for (int i = 0; i < 200 && !choice.CanClick; ++i) AdvanceFrame();
        if (!choice.CanClick) return false;
        Input::PostTap("LevelUpScreen/Cards/1");
        AdvanceFrames(3);
        return true;
    }
    static PlayerParameters& Stats() { return *Player::Instance->Stats(); }
};
}  // namespace

TEST_CASE_FIXTURE(Trainee, "A run starts with exactly the stats that the equipment page shows") {
    for (int id : {2, 3}) GamesparksData::TalentDataGS.at(id).BaseValue += 0.9f;  // truncated
    TalentManager::Instance().AddTalent(Talents::Attack);
    AdvanceFrames(90);
    int damage = Shown("Damage"), health = Shown("Health");
    Play();
    AdvanceFrames(3);
    CHECK(Stats().CurrentDamage == damage);
    CHECK(Stats().MaxHealth == health);
    CHECK(Stats().CurrentHP == health);
}

TEST_CASE_FIXTURE(Trainee, "Talents add points or percent, or replace the previous value") {
    PlayerData.AcquiredTalents.clear();
    Play();
    for (int i = 0; i < 12; ++i) {
        int id = TalentManager::ConvertEnumToTalent(Talents(i))->ID;
        PlayerData.AcquiredTalents.push_back({{}, id, Talents(i), 2});
        GamesparksData::TalentDataGS.at(id).BaseValue = 10;
        GamesparksData::TalentDataGS.at(id).IncreasePerLevel = 1.75f;
    }
    Player& hero = *Player::Instance;
    PlayerParameters& stats = Stats();
    stats.MaxHealth = stats.CurrentDamage = 100;
    stats.AttackSpeed = stats.MovementSpeed = 2;
    stats.HeartHealIncrease = 30;
    TalentManager::Instance().ActivateTalents(false);
    CHECK(stats.MaxHealth == 100);
    TalentManager::Instance().ActivateTalents(true);
    CHECK(stats.MaxHealth == 113);
    CHECK(stats.CurrentDamage == 113);
    CHECK(hero.CollisionDamageResistance == 13);
    CHECK(hero.LevelUpHeal == 13);
    CHECK(stats.SecondaryAttackDamageIncrease == 14);
    CHECK(stats.SecondaryAttackChargeSpeedIcrease == 14);
    CHECK(stats.AttackSpeed == doctest::Approx(2.27));
    CHECK(stats.MovementSpeed == doctest::Approx(2.27));
    CHECK(stats.HeartHealIncrease == 13.5f);
}

TEST_CASE("The attack speed talent works from the first shot on") {
    Fight fight;
    Player& hero = fight.Hero();
    hero.InvincibilityStarActivated = true;
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->Stats()->CurrentHP = 1'000'000;
    auto shots = [&] {
        SoundLog::Clear();
        AdvanceFrames(600);
        return int(SoundLog::Count(hero.WeaponInHand->WeaponSound));
    };
    int before = shots();
    PlayerData.AcquiredTalents = {{{}, 5, Talents::AttackSpeed, 1}};
    GamesparksData::TalentDataGS[5].BaseValue = 100;
    TalentManager::ConvertEnumToTalent(Talents::AttackSpeed)->Activate();
    CHECK(shots() > before * 3 / 2);
}

TEST_CASE_FIXTURE(Trainee,
                  "Glory adds a second skill choice to the run's first, even with talents off") {
    for (bool withTalents : {true, false}) {
        PlayerData.AcquiredTalents = {{{}, 9, Talents::Glory, 3}};
        Play(withTalents);
        AdvanceFrames(90);  // a player who takes their time
        CHECK(Choose());
        CHECK(Choose());
        CHECK_FALSE(Choose());
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(60);
    }
}

TEST_CASE("Aura talents give their points to the partner, rounded down") {
    SharedRun run;
    run.FinishLoading();
    run.NewView(5)->object->Add<GameManagerForMultiplayer>();
    AdvanceFrame();
    for (int id : {10, 11}) {
        GamesparksData::TalentDataGS[id].BaseValue = 12.9f;
        PlayerData.AcquiredTalents.push_back({{}, id, {}, 1});
    }
    run.ClearMessages();
    MaxHPAuraTalent health;
    AttackAuraTalent attack;
    for (Talent* aura : std::initializer_list<Talent*>{&health, &attack}) aura->Activate();
    run.Run();
    std::string auraMessages;
    for (const std::string& message : run.TakePartnerMessages())
        if (message.find("Aura") != message.npos) auraMessages += message + "\n";
    CHECK(auraMessages ==
          "event 200 from 1: [5 \"MaxHPAuraTalent\" [12 ] ]\n"
          "event 200 from 1: [5 \"AttackAuraTalent\" [12 ] ]\n");
}
