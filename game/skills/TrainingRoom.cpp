#include "game/skills/TrainingRoom.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/RoomTrial.h"
#include "game/stage/Roster.h"

DESCRIBE(TrainingStart, Component)
DESCRIBE(TrainingRoom, Component, list, tile, Take)

void TrainingStart::OnFirstFrame() {
    if (IsSignedIn()) return RoomTrial::Start("Arena_Training");
    DataLoader::MenuScene = "GalleryTraining";  // the loader then returns here
    Scenes::Load("SplashScene");
}

void TrainingRoom::OnFirstFrame() {
    ListSkills();
}

void TrainingRoom::ListSkills() {
    for (auto& [value, kind] : SkillKind::All()) {
        std::string name(NameOf(value));
        SceneObject* button = Create(tile, list.Get());
        button->name = name;
        button->GetInChildren<Label>()->SetText(name);
        button->FindChild("Icon")->Get<Image>()->sprite = EnumToSkillConverter::IconOf(value);
        button->Get<Button>()->reactions = {{object, "Take", name}};
    }
}

void TrainingRoom::Take(const std::string& name) {
    int64_t skill = -1;
    EnumValue(TypeName<Skills>(), name, skill);
    Player& hero = *Player::Instance;
    std::shared_ptr<Skill> taken = EnumToSkillConverter::ConvertEnumToSkill(&hero, Skills(skill));
    if (!taken) return LogWarning("there is no skill ", name);
    hero.SkillControl->AddSkill(taken);
    if (SkillDescriptionScreen::Instance) SkillDescriptionScreen::Instance->ShowSkill(*taken);
    if (!DerivesDirectlyFrom<ActivatedOnDistance>(*taken) || partner) return;
    partner = Create(TemplateNamed<FakePlayer>("HeroPuppet"));
    ResourcesManager::Instance->AllPlayers.push_back(partner->PlayerObservable);
}

void TrainingRoom::OnFrame() {
    if (!Player::Instance || !Roster::Present) return;
    RespawnEnemies();
    if (partner) WalkPartner();
    int& health = Player::Instance->Stats()->CurrentHP;
    health = std::max(health, Player::Instance->Stats()->MaxHealth / 4);
}

void TrainingRoom::RespawnEnemies() {
    if (opponents.empty())
        for (auto& [enemy, behavior] : Roster::Present->EnemyDictionary)
            opponents.push_back({TemplateNamed(enemy->name.substr(0, enemy->name.find('('))),
                                 enemy->Position(), enemy});
    for (Opponent& opponent : opponents) {
        if (opponent.current) continue;
        EnemyBehavior* next =
            CreateEnemy(opponent.kind, opponent.position, Quaternion::Euler(0, 180, 0));
        JoinFight(*next);
        opponent.current = next->object;
    }
}

// Walks him from the hero's side to a point behind the enemies and back.
void TrainingRoom::WalkPartner() {
    constexpr float secondsPerRound = 8;
    float angle = float(GameTime()) / secondsPerRound * 2 * Pi;
    Vector3 before = partner->object->Position();
    Vector3 now = Player::Instance->object->Position() +
                  Vector3{2 * std::cos(angle), 0, 4 - 3.5f * std::cos(angle)};
    partner->object->SetPosition(now);
    partner->object->SetRotation(Quaternion::Look((now - before).Flat().Normalized()));
    partner->Animator->SetBool("Run", true);
}
