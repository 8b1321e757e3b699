#include "guns/techs/gun_techs.h"

#include <algorithm>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "ui/actions/tech_hud_action.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GunTechs)

namespace {

constexpr const char* kIntervalBuff = "Tech";  // the name under which GunBuffs keeps the faster pace

// Whether a module strikes in this second.
bool Strikes(const TechEffectData& tech) {
    return tech.firstParam > static_cast<float>(Random::Range(0, 100));
}

// The nearest enemies whom the player can see, as many as the module strikes. Bosses are left out.
ZombiePoolManager::List EnemiesInReach(const TechEffectData& tech) {
    return ZombiePoolManager::Instance()->GetActiveZombieNearest(ToInt(tech.secondParam));
}

}  // namespace

void TechEffectData::Add(const TechEffectData& other) {
    const bool isPlainBoost =
        effectType >= TechEffectType::BOOST_DAMAGE && effectType <= TechEffectType::BOOST_DAMAGE_HEAD_SHOT;
    if (effectType != other.effectType || !isPlainBoost) return;
    firstParam += other.firstParam;
    secondParam += other.secondParam;
    thirdParam += other.thirdParam;
}

const TechEffectData* GunTechs::Find(const GunController& gun, TechEffectType type) {
    const auto techs = gun.Get<GunTechs>();
    if (!techs) return nullptr;
    const auto tech = techs->techEffects.find(type);
    return tech == techs->techEffects.end() ? nullptr : &tech->second;
}

double GunTechs::Boost(const GunController& gun, TechEffectType type) {
    const TechEffectData* tech = Find(gun, type);
    return tech ? tech->firstParam : 0;
}

PlayerController& GunTechs::Player() const { return *Get<GunController>()->playerController; }

void GunTechs::OnFrame() {
    const DSystem& system = *DSystem::instance();
    if (techEffects.empty() || !Player().IsMain() || system.IsGameEnd() || Time::Now() < timechecktecheffect)
        return;
    timechecktecheffect = Time::Now() + 1;  // a second later
    const GunController& gun = *Get<GunController>();
    if (const auto* ice = Find(gun, TechEffectType::FREEZE_ZOMBIE_AND_REDUCE_HEALTH_PER_SECOND))
        CheckTechFreezeZombies(*ice);
    if (const auto* bolts = Find(gun, TechEffectType::ELECTROCUTE_ZOMBIE_RANDOM_PER_SECOND))
        CheckTechElectricZombies(*bolts);
    const auto boss = system.boss();
    if (const auto* bolt = Find(gun, TechEffectType::REDUCE_BOSS_HEALTH_WHEN_KILL_ZOMBIE);
        bolt && boss && !boss->isDead() && boss->IsLiving() && !CutSceneManager::isPlayingCutScene())
        CheckTechElectricBosses(*bolt, *boss);
}

// ---- Ice

void GunTechs::CheckTechFreezeZombies(const TechEffectData& tech) {
    if (!Strikes(tech)) return;
    const auto zombies = EnemiesInReach(tech);
    if (zombies.empty()) return;
    for (const auto& zombie : zombies) {
        const double share = zombie->CurTotalHP() * tech.thirdParam / 100;
        // A module without a loss of health still takes one point.
        const double damage = share == 0 ? 1 : share;
        GuiManager::instance()->ShowDamage(damage, DamageType::Normal, zombie->Position(), /*toxic=*/false,
                                           /*recover=*/false, zombie.Get());
        zombie->BeHit({.player = &Player(),
                       .damage = damage,
                       .beHitPart = ZombiePart::BodyBelow,
                       .pointHit = zombie->Position(),
                       .freezeBySkin = true});
    }
    constexpr float kEyeHeight = 1.7f;  // metres
    const Vec3 feet = Player().Position() - Vec3::Up() * kEyeHeight;
    EffectPoolManager::instance()->SpawnEffAt("Effects/EF_Gas_0001", feet);
    SoundManager::instance()->PlayAudio2D(EffectID::blizzard_explosion);
    Notify(tech, tech.thirdParam);
}

// ---- Lightning

void GunTechs::CheckTechElectricZombies(const TechEffectData& tech) {
    if (!Strikes(tech)) return;
    const auto zombies = EnemiesInReach(tech);
    if (zombies.empty()) return;
    for (const auto& zombie : zombies)
        StrikeByLightning(*zombie, zombie->totalHP * tech.thirdParam / 100,
                          zombie->bodyPart ? zombie->bodyPart->Position() : zombie->Position());
    Notify(tech, tech.thirdParam);
}

void GunTechs::CheckTechElectricBosses(const TechEffectData& tech, ZombieBase& boss) {
    if (!Strikes(tech)) return;
    StrikeByLightning(boss, std::max(1.0, boss.CurTotalHP() * tech.secondParam / 100), boss.Position());
    Notify(tech, tech.secondParam);
}

void GunTechs::StrikeByLightning(ZombieBase& zombie, double damage, Vec3 seenAt) {
    constexpr float kReach = 0.1f;  // metres; so small that the lightning only strikes this enemy
    const Vec3 muzzle = Get<GunController>()->OBFire().Position();
    Player().UseLightning(zombie.Position(), kReach, damage, /*fromskill=*/false, /*skipboss=*/false);
    const auto bolt = EffectPoolManager::instance()->SpawnEffAt("Effects/EF_LightingEffect_0005", muzzle);
    if (bolt)
        bolt->Get<LighttingEffect>()->StartAction(muzzle, seenAt, /*haveCore=*/false, /*isFromBoss=*/false);
}

// Tells the HUD to show that a module has struck, with `value` per cent as the loss of health. At present
// nothing handles these events. "||" stands for "=" in the text's markup, and \uFE6A is a small percent sign.
void GunTechs::Notify(const TechEffectData& tech, float value) {
    const std::string text = Format(
        "<b>{0}</b>\n<i><size||16>HP</size></i> -<b><color||{1}>{2}</color></b>\uFE6A", tech.techName,
        kTechColours.at(static_cast<std::size_t>(std::max(tech.techrare, 1) - 1)), ToText(value, "##,0.###"));
    GameDirector::Events().HandleEvent(
        TechHudActionEvent(TechHudAction::ActiveTechEffect,
                           {"efftype=" + ToText(tech.effectType), Format("techid={0}", tech.techid),
                            Format("techrare={0}", tech.techrare), Format("techlevel={0}", tech.techlevel),
                            "value=" + text, "timer=1000", "isshowtimer=False", "ispersistant=False"}));
}

// ---- A faster gun. The time does not run on while the player reloads.

void GunTechs::HandleTechEffectBeHit(float firerate, float time) {
    if (!techEffects.contains(TechEffectType::BOOST_FIRERATE_AFTER_KILL_ZOMBIE)) return;
    fireRateBoost.Stop();
    fireRateBoost = StartRoutine(FireFaster(firerate, time));
}

Routine<> GunTechs::FireFaster(float firerate, float time) {
    GunController& gun = *Get<GunController>();
    TechEffectData& tech = techEffects[TechEffectType::BOOST_FIRERATE_AFTER_KILL_ZOMBIE];
    tech.isActive = true;
    // A factor for the time between two shots: 100 per cent faster is half the time.
    GunBuffs::SetInterval(gun, kIntervalBuff, 1 / (firerate / 100 + 1));
    while (time > 0) {
        co_await NextFrame();
        if (gun.handStatus != TwoHandStatus::Reloading) time -= Time::Delta();
    }
    tech.isActive = false;
    GunBuffs::SetInterval(gun, kIntervalBuff, 1);
}

}  // namespace Orvale
