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

// All formulas in this file are rough guesses, and some of them mix units: they divide a share by seconds, or
// multiply by a strength that isn't a share. Don't look for a deeper reason, and don't correct them without
// need: the power that each player sees would change.
//
// The estimate assumes a battle that the player fights with one gun. These numbers describe that battle. With
// larger numbers, the cards that use them seem to be worth more.
constexpr int kReferenceGun = static_cast<int>(GUNID::P90);
constexpr double kBattle = 90;      // seconds
constexpr double kUnderAttack = 5;  // seconds in which enemies attack the player
constexpr int kHitsTaken = 20;      // how often he is hit
constexpr double kHitRate = 0.8, kHeadShots = 0.5, kBodyShots = 0.5;  // shares of all bullets
constexpr double kSkillEffect = 0.2;    // how much it counts that a skill holds or stuns enemies
constexpr double kBodyShotSkill = 0.5;  // the share of body shots that can trigger a skill
constexpr double kSpread = 1.5;         // enemies in an explosion
constexpr double kFireWallHits = 0.2;   // the share of enemies whom a wall of fire hits
constexpr float kPercent = 0.01f;
// Lowers the estimates for some skills, which would be too high. In the formulas, dividing by 10 or 15 does
// the same, and a factor of 4 raises an estimate that would be too low.
constexpr float kTenth = 0.1f;

struct ReferenceGun {
    double clip, shotsPerSecond, reload;  // `clip` in bullets, `reload` in seconds
    float critical;                       // the share of critical hits

    // Seconds that a clip lasts, and that a clip and its reloading last.
    double Firing() const { return clip / shotsPerSecond; }
    double Round() const { return Firing() + reload; }
    // Seconds from the first shot to the end of reloading. Unlike in Round, no pause follows the last shot.
    double Cycle(double bullets, double rate) const { return (bullets - 1) / rate + reload; }
    double Cycle() const { return Cycle(clip, shotsPerSecond); }
};

// The value X of the player's card with this effect, or none if he lacks the card.
std::optional<float> ValueXOf(CardStat stat, const CardLevels& cards) {
    for (const auto& [id, level] : cards)
        if (const auto* card = ConfigManager::instance()->Base_ConfigCard()->GetConfigById(id);
            card && card->CardStat == stat)
            return card->GetValueX(level);
    return {};
}

// How much a single card adds. The comments say what its values X, Y and Z are. In the code the small letters
// stand for the values of the table, for example 20 for 20 %, and the capital letters for the same values as
// shares, for example 0.2.
double ShareOfCard(const ConfigCardRecord& card, int level, const ReferenceGun& gun,
                   const CardLevels& cards) {
    const float x = card.GetValueX(level), y = card.GetValueY(level), z = card.GetValueZ(level);
    const double X = double{x} * kPercent, Y = double{y} * kPercent, Z = double{z} * kPercent;
    const double pause = card.Cooldown;  // seconds until the card can act again
    const double critical = gun.critical;
    const double rounds = kBattle / gun.Round();  // how often the player fires a clip and reloads
    // The bullets of the whole battle, if a pause follows each clip. Nearly all cards with a pause divide by
    // it once more (perPause), which makes them seem weaker than they are.
    const double bulletsBetweenPauses = kBattle / (gun.Round() + pause) * gun.clip;
    const auto perPause = [&](double value) { return pause > 0 ? value / pause : 0; };
    // The same for a battle that is shorter by 1 / `pause` of its length.
    const double lateBullets = (kBattle - perPause(kBattle)) / (gun.Round() + pause) * gun.clip;
    // What it is worth to survive attacks for `factor` times as long.
    const auto holdingOut = [](double factor) {
        return (kBattle - kUnderAttack + kUnderAttack * factor) / kBattle - 1;
    };
    // What a gain is worth that comes with the chance X after reloading, and lasts for one clip.
    const auto forOneClip = [&](double gain) { return gun.Firing() * (rounds * X * gain) / kBattle; };

    switch (card.CardStat) {
        case CardStat::FireRate:  // X: how much faster the gun fires
            return gun.Cycle() / gun.Cycle(gun.clip, gun.shotsPerSecond * (1 + X)) - 1;
        case CardStat::Power:    // X: more damage
        case CardStat::Revival:  // X: chance
            return X;
        case CardStat::ClipSize:  // X: how much larger the clip is
            return gun.Cycle() * (1 + X) / gun.Cycle((1 + X) * gun.clip, gun.shotsPerSecond) - 1;
        case CardStat::CritRate:  // X: chance
            return X / (1 + critical);
        case CardStat::Dodged:  // X: chance
            return holdingOut(1 + X);
        case CardStat::GravityField:  // X: chance, Y: damage, Z: seconds that enemies are held
            return rounds * X * (Y + z * kSkillEffect) / kBattle;
        case CardStat::BodyShield:
            // X: chance to restore the shield. The shield is as strong as the card ShieldUp says, or 10 if
            // the player lacks ShieldUp.
            return holdingOut((ValueXOf(CardStat::ShieldUp, cards).value_or(10) * rounds * X + 100) *
                              kPercent);
        case CardStat::ShieldUp:  // X: strength of the shield, Y: seconds that attackers are stunned
            return rounds * ValueXOf(CardStat::BodyShield, cards).value_or(0) * X * kSkillEffect * y /
                       kBattle / 15 +
                   holdingOut((x + 100.0) * kPercent);
        // X: always 100 %, Y: health for each dodged blow, so the card needs the card Dodged
        case CardStat::HealHP: {
            const auto dodge = ValueXOf(CardStat::Dodged, cards);
            return dodge ? holdingOut(double{*dodge * (y * x * kPercent) * kPercent + 100} * kPercent) : 0;
        }
        case CardStat::DoubleClipSize:  // X: chance
            return forOneClip(4 * gun.Cycle() / gun.Cycle(2 * gun.clip, gun.shotsPerSecond));
        case CardStat::DoubleDamageInClipSize:  // X: chance. The 2 is the whole damage, not only the gain
            return forOneClip(2);
        case CardStat::StrikeRandomZombie:  // X: chance, Z: damage
            return perPause(kHeadShots * bulletsBetweenPauses * X * Z / kBattle) / 10;
        case CardStat::PowerFirstBullet:  // X: damage
            return kPercent * x / ((1 + gun.critical) * static_cast<float>(gun.clip));
        case CardStat::ReflectZombie:  // X: chance, Y: damage
            return perPause(x * kHitsTaken * kPercent * y * kPercent / kBattle) * kTenth;
        case CardStat::ExplosiveHead:  // X: chance, Z: damage
            return perPause(kBodyShotSkill * kBodyShots * bulletsBetweenPauses * X * Z * kSpread / kBattle) *
                   kTenth;
        case CardStat::ElectricShot:  // X: chance, Y: seconds of stun, Z: number of enemies
            return kSkillEffect * kHeadShots * lateBullets * X * y * z / kBattle;
        case CardStat::DoubleCritChangeInClipSize:  // X: chance to double the rate of critical hits
            return forOneClip(critical / (critical + 1));
        case CardStat::FireWall:  // X: chance, Y: damage, Z: seconds
            return rounds * X * Y * z * kFireWallHits * 4 / kBattle * kTenth;
        case CardStat::AddCritDamageInClipSize:  // X: chance, Y: damage
            return forOneClip(critical * Y / (critical + 1));
        case CardStat::UltraRocket:  // X: chance, Y: damage
            return kHitRate * lateBullets * X * Y / kBattle * kTenth;
        case CardStat::IceBullet:  // X: chance, Z: damage
            return rounds * gun.clip * X * Z * kHitRate * kSkillEffect / kBattle * kTenth;
        default:
            return 0;
    }
}

}  // namespace

double CardShareOf(const CardLevels& cards) {
    if (cards.empty()) return 0;
    ConfigManager& tables = *ConfigManager::instance();
    // The table has one row for each gun, whatever the level.
    const UpgradeWeaponRecord* stats =
        tables.configUpgradeItem()->GetConfigByIdLevel(kReferenceGun, /*level=*/0);
    const ItemConfig* item = tables.base_configItem()->GetConfigByID(kReferenceGun);
    if (!stats || !item) return 0;
    // In spite of its name, `fireRate` is the time between two shots. Both times are milliseconds.
    const ReferenceGun gun{static_cast<double>(stats->maxClip), 1000.0f / stats->fireRate,
                           static_cast<float>(item->timeReload) * 0.001f, stats->fatalPercent * kPercent};

    // A mastery card concerns one group of guns. The player fires one gun at a time, so only the best of
    // these cards counts.
    double sum = 0, bestMastery = 0;
    for (const auto& [id, level] : cards) {
        const ConfigCardRecord* card = tables.Base_ConfigCard()->GetConfigById(id);
        if (!card) continue;
        const bool isMastery =
            card->CardStat >= CardStat::IncreaseDamageGun1 && card->CardStat <= CardStat::IncreaseDamageGun4;
        if (isMastery) bestMastery = std::max(bestMastery, double{card->GetValueX(level)} * kPercent);
        sum += ShareOfCard(*card, level, gun, cards);  // 0 for a mastery card
    }
    return bestMastery + sum;
}

}  // namespace Orvale
