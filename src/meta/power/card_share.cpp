#include "meta/power/card_share.h"

#include <algorithm>
#include <optional>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "terms/gun_id.h"

namespace Orvale {

namespace {

constexpr int kReferenceGun = static_cast<int>(GUNID::P90);
constexpr double kBattle = 90, kUnderAttack = 5;  // seconds
constexpr int kHitsTaken = 20;
constexpr double kSkillEffect = 0.2, kHeadShots = 0.5, kBodyShots = 0.5, kBodyShotSkill = 0.5, kSpread = 1.5,
                 kFireWallHits = 0.2, kHitRate = 0.8;
constexpr float kPercent = 0.01f, kTenth = 0.1f;

struct ReferenceGun {
    double clip, shotsPerSecond, reload;
    float critical;  // a share

    double Firing() const { return clip / shotsPerSecond; }
    double Round() const { return Firing() + reload; }
    double Cycle(double bullets, double rate) const { return (bullets - 1) / rate + reload; }
    double Cycle() const { return Cycle(clip, shotsPerSecond); }
};

std::optional<float> ValueXOf(CardStat stat, const CardLevels& cards) {
    for (const auto& [id, level] : cards)
        if (const auto* card = ConfigManager::instance()->Base_ConfigCard()->GetConfigById(id);
            card && card->CardStat == stat)
            return card->GetValueX(level);
    return {};
}

double ShareOfCard(const ConfigCardRecord& card, int level, const ReferenceGun& gun,
                   const CardLevels& cards) {
    const float x = card.GetValueX(level), y = card.GetValueY(level), z = card.GetValueZ(level);
    const double X = double{x} * kPercent, Y = double{y} * kPercent, Z = double{z} * kPercent;
    const double pause = card.Cooldown, critical = gun.critical;
    const double rounds = kBattle / gun.Round();
    const double bulletsBetweenPauses = kBattle / (gun.Round() + pause) * gun.clip;
    const auto perPause = [&](double value) { return pause > 0 ? value / pause : 0; };
    const double lateBullets = (kBattle - perPause(kBattle)) / (gun.Round() + pause) * gun.clip;
    const auto holdingOut = [](double factor) {
        return (kBattle - kUnderAttack + kUnderAttack * factor) / kBattle - 1;
    };
    const auto forOneClip = [&](double gain) { return gun.Firing() * (rounds * X * gain) / kBattle; };

    switch (card.CardStat) {
        case CardStat::FireRate:
            return gun.Cycle() / gun.Cycle(gun.clip, gun.shotsPerSecond * (1 + X)) - 1;
        case CardStat::Power:
        case CardStat::Revival:
            return X;
        case CardStat::ClipSize:
            return gun.Cycle() * (1 + X) / gun.Cycle((1 + X) * gun.clip, gun.shotsPerSecond) - 1;
        case CardStat::CritRate:
            return X / (1 + critical);
        case CardStat::Dodged:
            return holdingOut(1 + X);
        case CardStat::GravityField:
            return rounds * X * (Y + z * kSkillEffect) / kBattle;
        case CardStat::BodyShield:
            return holdingOut((ValueXOf(CardStat::ShieldUp, cards).value_or(10) * rounds * X + 100) *
                              kPercent);
        case CardStat::ShieldUp:
            return rounds * ValueXOf(CardStat::BodyShield, cards).value_or(0) * X * kSkillEffect * y /
                       kBattle / 15 +
                   holdingOut((x + 100.0) * kPercent);
        case CardStat::HealHP: {
            const auto dodge = ValueXOf(CardStat::Dodged, cards);
            return dodge ? holdingOut(double{*dodge * (y * x * kPercent) * kPercent + 100} * kPercent) : 0;
        }
        case CardStat::DoubleClipSize:
            return forOneClip(4 * gun.Cycle() / gun.Cycle(2 * gun.clip, gun.shotsPerSecond));
        case CardStat::DoubleDamageInClipSize:
            return forOneClip(2);
        case CardStat::StrikeRandomZombie:
            return perPause(kHeadShots * bulletsBetweenPauses * X * Z / kBattle) / 10;
        case CardStat::PowerFirstBullet:
            return kPercent * x / ((1 + gun.critical) * static_cast<float>(gun.clip));
        case CardStat::ReflectZombie:
            return perPause(x * kHitsTaken * kPercent * y * kPercent / kBattle) * kTenth;
        case CardStat::ExplosiveHead:
            return perPause(kBodyShotSkill * kBodyShots * bulletsBetweenPauses * X * Z * kSpread / kBattle) *
                   kTenth;
        case CardStat::ElectricShot:
            return kSkillEffect * kHeadShots * lateBullets * X * y * z / kBattle;
        case CardStat::DoubleCritChangeInClipSize:
            return forOneClip(critical / (critical + 1));
        case CardStat::FireWall:
            return rounds * X * Y * z * kFireWallHits * 4 / kBattle * kTenth;
        case CardStat::AddCritDamageInClipSize:
            return forOneClip(critical * Y / (critical + 1));
        case CardStat::UltraRocket:
            return kHitRate * lateBullets * X * Y / kBattle * kTenth;
        case CardStat::IceBullet:
            return rounds * gun.clip * X * Z * kHitRate * kSkillEffect / kBattle * kTenth;
        default:
            return 0;
    }
}

}  // namespace

double CardShareOf(const CardLevels& cards) {
    if (cards.empty()) return 0;
    ConfigManager& tables = *ConfigManager::instance();
    const UpgradeWeaponRecord* stats = tables.configUpgradeItem()->GetConfigByIdLevel(kReferenceGun, 0);
    const ItemConfig* item = tables.base_configItem()->GetConfigByID(kReferenceGun);
    if (!stats || !item) return 0;
    const ReferenceGun gun{static_cast<double>(stats->maxClip), 1000.0f / stats->fireRate,
                           static_cast<float>(item->timeReload) * 0.001f, stats->fatalPercent * kPercent};

    double sum = 0, bestMastery = 0;  // only one gun fires at a time
    for (const auto& [id, level] : cards) {
        const ConfigCardRecord* card = tables.Base_ConfigCard()->GetConfigById(id);
        if (!card) continue;
        if (card->CardStat >= CardStat::IncreaseDamageGun1 && card->CardStat <= CardStat::IncreaseDamageGun4)
            bestMastery = std::max(bestMastery, double{card->GetValueX(level)} * kPercent);
        sum += ShareOfCard(*card, level, gun, cards);
    }
    return bestMastery + sum;
}

}  // namespace Orvale
