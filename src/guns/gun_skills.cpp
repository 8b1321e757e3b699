#include "guns/gun_skills.h"

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "terms/damage_type.h"
#include "terms/e_popup.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

void GunSkills::InitSkillParams(const UpgradeWeaponRecord& gun, int skin) {
    CopyValues(gun, skin);
    ZeusSubDmgRate = ZeusDmgRate / 2;
    if (virusDmgRange.size() >= 2) {
        virusMinDmg = virusDmgRange[0];
        virusMaxDmg = virusDmgRange[1];
        virusDmgRangeAbs = std::abs(virusMaxDmg - virusMinDmg);
    }
    SNSkillActive = SNSkill::None;
    haveTrapperSkill = haveSpartanSkill = false;
    activeCyberDamage = false;
    cyberNonCritHitCount = 0;
    cyberActiveTimeCount = 0;
    cooldownBoat = static_cast<float>(boatDelayMin);
    cooldownBeerRush = static_cast<float>(beerDelayMin);
    constexpr float kNoShadowBefore = 5;  // the second of the game's clock before which no shadow comes
    nextTime.try_emplace(DamageType::SummonShadow, kNoShadowBefore);
}

void GunSkills::UpdateSkillTimes(float seconds) {
    if (boatRate > 0) cooldownBoat += seconds;
    if (beerRate > 0) cooldownBeerRush += seconds;
    if (!activeCyberDamage) return;
    cyberActiveTimeCount -= seconds;
    if (cyberActiveTimeCount > 0) return;
    activeCyberDamage = false;
    cyberNonCritHitCount = 0;
}

// ---- Rolls

float GunSkills::Roll() { return static_cast<float>(GameHub::instance()->random.Range(0, 100)); }

bool GunSkills::HasCooledDown(float rate, int delayMin, float& cooldown) {
    if (cooldown < static_cast<float>(delayMin) || !Chance(rate)) return false;
    cooldown = 0;
    return true;
}

bool GunSkills::Fires(DamageType skill) {
    using enum DamageType;
    // True with the given chance in per cent. After that, the skill can't take effect for `delay` seconds.
    const auto rolls = [&](auto chance, auto delay) {
        // The two Exterminatus skills share one delay.
        float& next = nextTime[skill == ExterminatusPre ? Exterminatus : skill];
        if (next >= Time::Now() || !Chance(static_cast<float>(chance))) return false;
        next = Time::Now() + static_cast<float>(delay);
        return true;
    };
    // The bus (Bus1) doesn't depend on a random number: it always comes when its delay is over.
    // clang-format off
    switch (skill) {
        case Bus1:            return busDelayMin > 0 && rolls(100, busDelayMin);
        case RainingArrow:    return rolls(rainingArrowRate, rainingArrowDelayMin) || ActiveGodSkill(GodSkill::Rain);
        case SunShine:        return rolls(ActiveSunShineRate, SunShineCountDown);
        case Deer:            return rolls(ActiveDeerRate, DeerCountDown);
        case DeathTimer:      return rolls(DeathTimerRate, DeathTimerCountDown);
        case Trapper:         return rolls(trapperRate, trapperDelayMin);
        case Ascended:        return rolls(ascendedRate, ascendedDelayMin);
        case Spartan:         haveSpartanSkill = rolls(spartanRate, spartanDelayMin); return haveSpartanSkill;
        case Bomb:            return rolls(bombRate, bombDelayMin);
        case Lava:            return rolls(lavaRate, lavaDelayMin);
        case DeathRose:       return rolls(deathRoseRate, deathRoseDelayMin);
        case NavalMine:       return rolls(navalMineRate, navalMineDelayMin);
        case TrickTreat:      return rolls(trickTreatRate, trickTreatDelayMin);
        case VoidCall:        return rolls(voidCallRate, voidCallDelayMin);
        case TornadoStrike:   return rolls(tornadoStrikeRate, tornadoStrikeDelayMin);
        case RoyalFlush:      return rolls(royalFlushRate, royalFlushDelayMin);
        case BoucingBubble:   return rolls(bouncingBubbleRate, bouncingBubbleDelayMin);
        case WindWall:        return rolls(windWallRate, windWallDelayMin);
        case BloodSeeker:     return rolls(bloodSeekerRate, bloodSeekerDelayMin);
        case UAVFireScout:    return rolls(uavFireScoutRate, uavFireScoutDelayMin);
        case SnowMan:         return rolls(snowManRate, snowManDelayMin);
        case HeartDrop:       return rolls(HeartDropRate, HeartDropDelayMin);
        case HellBeckon:      return rolls(HellBeckonRate, HellBeckonDelayMin);
        case Spear:           return rolls(SpearRate, SpearDelayMin);
        case WhirlingSaw:     return rolls(WhirlingSawRate, WhirlingSawDelayMin);
        case Shuriken:        return rolls(ShurikenRate, ShurikenDelayMin);
        case LuniSolar:       return rolls(lunisolarRate, lunisolarDelay);
        case HeatWave:        return rolls(heatWaveRate, heatWaveDelayMin);
        case BouncingBetty:   return rolls(bouncingBettyRate, bouncingBettyDelayMin);
        case SummonShadow:    return rolls(summonShadowRate, summonShadowDelay);
        case Octopus:         return rolls(octopusRate, octopusDelayMin);
        case Incendiary:      return rolls(incendiaryRate, incendiaryDelay);
        case ChainLink:       return rolls(chainLinkRate, chainLinkDelayMin);
        case WhirlPool:       return rolls(WhirlPoolRate, WhirlPoolDelay);
        case Exterminatus:    return rolls(exterminatusRate, exterminatusDelayMin);
        case ExterminatusPre: return rolls(exterminatusPremiumRate, exterminatusPremiumDelayMin);
        case RisingPhoenix:   return rolls(PhoenixRate, PhoenixDelay);
        default:              return false;
    }
    // clang-format on
}

// Decides whether the next hit sets off the skill Trapper.
void GunSkills::CheckAvailableSkills() { haveTrapperSkill = Fires(DamageType::Trapper); }

// Chooses one of the four elements. Each element in turn has a random number of its own: the first is chosen
// with a chance of 25 %, otherwise the second with 50 %, otherwise the third with 75 %, and otherwise the
// last.
bool GunSkills::ActiveSNSkill() {
    if (SNSkillRate <= 0) return false;
    SNSkillActive = SNSkill::None;
    if (!Chance(SNSkillRate)) return false;
    int element = 0;
    while (Roll() >= static_cast<float>(25 * (element + 1))) ++element;
    SNSkillActive = SNSkill{element};
    return true;
}

// `GodRate` is asked twice, and both answers must be yes. Then one of the four gods is chosen at random. If
// this is not the god that the caller asks for, nothing happens, and no delay starts.
bool GunSkills::ActiveGodSkill(GodSkill checkSkill) {
    if (nextTime[DamageType::God] >= Time::Now() || !Chance(GodRate)) return false;
    const bool comes = Chance(GodRate);
    const GodSkill god{ToInt(Roll()) / 25};
    if (god != checkSkill || !comes) return false;
    GodSkillActive = checkSkill;
    nextTime[DamageType::God] = Time::Now() + GodDelay;
    if (const auto hud = MainUIEvent::Current()) hud->ShotPopupByDamageType(DamageType::God, ePopup::None);
    return true;
}

// Each `AristocratThresholdTime` seconds of fire add the same share of the gun's damage, up to a limit.
double GunSkills::GetAristocratDamageV1(double gunDamage) {
    holdingFireTime = std::min(holdingFireTime, AristocratLastTimeMax);
    return ToInt(holdingFireTime / AristocratThresholdTime) * gunDamage * AristocratIncreaseRate;
}

float GunSkills::VirusDmg() const { return virusMinDmg + Random::Range(0.0f, virusDmgRangeAbs); }

// ---- From the skin

void GunSkills::CopyValues(const UpgradeWeaponRecord& gun, int skin) {
#define GETTER(TYPE, NAME, VALUE)
#define KEPT(TYPE, NAME, FIELD, VALUE) FIELD = gun.NAME(skin);
#include "config/tables/guns/skin_skill_getters.inc"
    // The tables give these rates as shares of 1. Here they become per cent.
    for (float* const share :
         {&survivalRate, &mortisRate, &virusRate, &commemorationRate, &commemorationAmount, &PAWRate,
          &MysticRate, &HadesRate, &SNSkillRate, &GodRate, &ZeusRate, &FireworkRate})
        *share *= 100;
    howlDamageRate = gun.hasHowlDamage(skin) ? HOWL_DAMAGE_RATE : 0;
}

}  // namespace Orvale
