#include "game/combat/DamageControl.h"

#include "engine/rendering/Figure.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/InGameEvents.h"
#include "game/services/ParticleManager.h"
#include "game/skills/SkillControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(DamageControl, Component)
ANYBODY_CALLS(DamageControl, DealDamage)
DESCRIBE(ProxyDamageControl, DamageControl, _mainDamageControl)

void DamageControl::OnCreate() {
    Owner = object->Get<CharacterBehavior>();
}

Damage* DamageControl::Find(const std::type_info& kind) const {
    for (auto& damage : _damagesTaken)
        if (typeid(*damage) == kind) return damage.get();
    return nullptr;
}

// Merges the damage into an effect of the same kind that is already running: lasting damage
// restarts, a stun just goes on.
bool DamageControl::TryMerge(const Damage& damage) {
    bool lasts = DerivesDirectlyFrom<DamageOverTime>(damage);
    if (!lasts && !DerivesDirectlyFrom<StunDamage>(damage)) return false;
    Damage* running = Find(typeid(damage));
    if (running && lasts) static_cast<DamageOverTime*>(running)->Refresh();
    return running != nullptr;
}

static bool IsDown(const CharacterBehavior& owner) {
    const auto* hero = dynamic_cast<const Player*>(&owner);
    return hero && hero->PlayerDied;
}

bool DamageControl::AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer) {
    if (IsStagePaused() || !Owner || IsDown(*Owner)) return false;
    CharacterParameters& stats = *Owner->CharacterParameters;
    InGameEvents::DamageTaken(stats.ID);
    if (stats.Resistances) stats.Resistances->ReduceDamage(*damage);
    bool isDodged = damage->TryDodge(*Owner);
    if (!isDodged && !TryMerge(*damage)) _damagesTaken.push_back(std::move(damage));
    if (auto* player = dynamic_cast<PlayerBehavior*>(Owner.Get()); player && player->SkillControl)
        player->SkillControl->ActivateOnHitSkills(damageDealer);
    if (!isDodged) ShowHit();
    return !isDodged;
}

// Lights up the figure for a moment. Bosses glow less, as they are hit all the time.
static void FlashFigure(const SceneObject& object) {
    Figure* figure = object.Get<Figure>();
    float glow = object.layer == Parameters::BossLayer ? 0.35f : 1;
    if (figure && ParticleManager::Instance)
        ParticleManager::Instance->ActivateCriticalDamageEffect({Ref<Drawable>(figure)}, glow);
}

// An enemy's bar doesn't flash if the hero's next shot would finish it.
void DamageControl::ShowHit() {
    FlashFigure(*Owner->object);
    Player* hero = Player::Instance.Get();
    if (dynamic_cast<Player*>(Owner.Get())) {
        if (PlayerFlash::Instance) PlayerFlash::Instance->Flash(true);
        FlashHealthEffect();
    } else if (hero &&
               hero->CharacterParameters->CurrentDamage < Owner->CharacterParameters->CurrentHP) {
        FlashHealthEffect();
    }
}

void DamageControl::FlashHealthEffect() {
    if (!Owner || !HealthBarFlashControl::Instance) return;
    HealthBarFlashControl::Instance->HealthBarFlash(Owner->object);
    HealthBarFlashControl::Instance->HealthTextFlash(Owner->object);
}

void DamageControl::OnFrame() {
    if (IsStagePaused() || !Owner) return;
    auto* stats = dynamic_cast<PlayerParameters*>(Owner->CharacterParameters.Get());
    bool isPlane = DerivesDirectlyFrom<Player>(*Owner);
    if (stats && stats->IsInvincible && !isPlane) return _damagesTaken.clear();
    for (size_t i = 0; i < _damagesTaken.size(); ++i) {  // including hits that arrive meanwhile
        std::shared_ptr<Damage> damage = _damagesTaken[i];
        damage->Update(*Owner, _showDamageTextAtThisBehavior.Get());
    }
    std::erase_if(_damagesTaken, [](auto& damage) { return damage->Executed; });
}

void DamageControl::ClearAllDamages() {
    for (auto& damage : std::exchange(_damagesTaken, {})) {
        if (auto* lasting = dynamic_cast<DamageOverTime*>(damage.get())) lasting->Duration = 0;
        damage->OnRemove();
    }
}

void DamageControl::DealDamage(int health, bool isTick) {
    if (!Owner || health < 0)
        return LogError("ignored damage of ", health, " sent by the other player");
    int& currentHealth = Owner->CharacterParameters->CurrentHP;
    currentHealth = int(std::max<int64_t>(int64_t(currentHealth) - health, INT32_MIN));
    if (!isTick && currentHealth > 0) FlashHealthEffect();
}

bool ProxyDamageControl::AddDamage(std::shared_ptr<Damage> damage,
                                   Ref<CharacterBehavior> damageDealer) {
    if (!_mainDamageControl) return false;
    _mainDamageControl->SetBehaviorToShowDamgeTo(Owner);
    bool isHit = _mainDamageControl->AddDamage(std::move(damage), damageDealer);
    if (isHit) ShowHit();
    return isHit;
}
