#include "ui/screens/hud/overlays/show_damage_controller.h"

#include <algorithm>
#include <cmath>

#include "core/double_extensions.h"
#include "core/is_one_of.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/show_damage.h"

namespace Orvale {

DESCRIBE(ShowDamageController, pool, damage, damageBonus, speedBonus, MAX_DMG_SCALE, normalScale,
         scaleHeadshot, critScale, scaleCritHeadshot, smallYOffset, normalYOffset, headshotYOffset,
         critYOffset, critHeadshotYOffset, skillYOffset)

namespace {

constexpr int kReadyNumbers = 100;       // copies that are made before the battle
constexpr int kUnseenBuff = 999999;      // a buff with this value shows no text
constexpr double kHeadShotFactor = 1.5;  // headshots show more damage than they do; this is intended

// Whether a number shows its own kind of damage. All other kinds look like the damage of a skill.
bool HasOwnLook(DamageType type) {
    using enum DamageType;
    constexpr DamageType kAll[] = {Normal,
                                   Critical,
                                   Excellent,
                                   Fire,
                                   Lava,
                                   Headshot,
                                   CritHeadshot,
                                   ShoutBonus,
                                   AmmoIncendiaryDebuff,
                                   AmmoCryoDebuff,
                                   AmmoCorrosiveDebuff,
                                   AmmoElectricDebuff,
                                   Block};
    return IsOneOf(type, kAll);
}

}  // namespace

void ShowDamageController::ShowDamage(double amount, DamageType type, engine::Vec3 position, bool toxic,
                                      bool recover, IShowDmgTarget* target, bool isMain) {
    // `type` is the damage that was dealt, and `kind` only the look of the number. `amount` is never below 0,
    // because GuiManager only asks for numbers above 0.
    const bool isSkill = amount >= 0 && (toxic || !HasOwnLook(type));
    const DamageType kind = recover ? DamageType::Heal : isSkill ? DamageType::Skill : type;
    if (kind == DamageType::Headshot || kind == DamageType::CritHeadshot) amount *= kHeadShotFactor;
    // `ShoutBonus` is no damage: the enemy has become stronger.
    const std::string text = kind == DamageType::ShoutBonus
                                 ? "ATK UP"
                                 : (recover ? "+" : "") + DoubleExtensions::ConvertNumericInBattle(amount);
    SpawnV2(amount, text, kind, position, isMain, BuffType::None, target);
}

void ShowDamageController::ShowZombieBuff(int value, BuffType buff, engine::Vec3 position,
                                          IShowDmgTarget* target, bool isMain) {
    if (value == kUnseenBuff) return;
    const char* text = buff == BuffType::Speed ? "SPD UP" : buff == BuffType::Atk ? "ATK UP" : "";
    SpawnV2(value, text, DamageType::ShoutBonus, position, isMain, buff, target);
}

ShowDamageController::Look ShowDamageController::LookOf(double amount, DamageType kind, bool isMain) const {
    switch (kind) {
        case DamageType::Critical:
            return {critScale, critYOffset};
        case DamageType::Headshot:
            return {scaleHeadshot, headshotYOffset};
        case DamageType::CritHeadshot:
            return {scaleCritHeadshot, critHeadshotYOffset};
        case DamageType::Skill:
            return {GetSkillScale(amount, normalScale, kind, isMain), skillYOffset};
        default:
            return {normalScale, normalYOffset};
    }
}

// The more damage a skill does, the larger its number is: three times the damage of the player's gun gives a
// factor of 1.
float ShowDamageController::GetSkillScale(double amount, float scale, DamageType kind, bool isMain) const {
    const auto& player = GameHub::instance()->player;
    if (kind == DamageType::Skill && isMain && player && player->gun && player->gun->damage > 0)
        scale = static_cast<float>(amount / (3 * player->gun->damage));
    return std::clamp(scale, normalScale, MAX_DMG_SCALE);
}

void ShowDamageController::SpawnV2(double amount, const std::string& text, DamageType kind,
                                   engine::Vec3 position, bool isMain, BuffType buff,
                                   IShowDmgTarget* target) {
    if (GameHub::instance()->isGameEnded) return;
    GuiManager& host = *GuiManager::instance();
    float offsetX = 0;  // GetHPUIPosRatio sets this
    const engine::Vec3 start =
        target ? host.GetHPUIPosRatio(target, offsetX) : host.GetHPUIPosition(position);
    // The target's bar can give no valid place, for example if the target has no health.
    const bool hasNoPlace = std::isnan(start.x + start.y + start.z);
    if (hasNoPlace) return;

    const Look look = LookOf(amount, kind, isMain);
    const bool isBuff = isMain && kind == DamageType::ShoutBonus;
    const engine::TemplateRef& original = isBuff && buff == BuffType::Speed ? speedBonus
                                          : isBuff && buff == BuffType::Atk ? damageBonus
                                                                            : damage;
    pool->Spawn(original, start)
        ->Get<Orvale::ShowDamage>()
        ->Init(text, isMain ? look.size : smallYOffset, isMain ? kind : DamageType::Normal, look.rise, target,
               isBuff ? 0 : offsetX);
}

void ShowDamageController::Preload() {
    for (int i = 0; i < kReadyNumbers; ++i) pool->Spawn(damage);
    DespawnAll();
}

}  // namespace Orvale
