#include "guns/gun_system.h"

#include <cmath>

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_power_calculate.h"
#include "config/tables/progress/config_rank_up.h"
#include "core/event_manager.h"
#include "engine/core/per_run.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/events/battle_events.h"
#include "game/events/zombie_events.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/power/power_calculate.h"
#include "player/player_controller.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

DESCRIBE(GunSystem, GetFirePowerUI)

namespace {

struct GunInHand {
    int id = 0;        // 0 while no gun's play time is counted
    double since = 0;  // seconds of MonotonicClock
};
engine::PerRun<GunInHand> trackedGun;
// After a battle's end no count may begin, because nothing would stop it. This can happen when the player
// returns to the game on the result screen.
engine::PerRun<bool> isBattleOver;

DataNetworkTransfer::UserData& Owner() { return *DSystem::instance()->userData; }
const ItemConfig* ItemOf(int gunId) { return ConfigManager::instance()->configItem()->GetConfigByID(gunId); }
const UpgradeWeaponRecord* StatsOf(int gunId) {
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gunId, Owner().GunLevel());
}

struct SkinBonus {
    double flat = 0;   // a fixed power
    double share = 0;  // of the power from gun level and rank
};

// The bonus for owning guns. The table of skins has it in the row of each gun's own look, with index 0.
SkinBonus BonusOfGuns(const GunSystem::Skins& skins, const engine::OrderedMap<int, int>& inventory) {
    SkinBonus sum;
    for (const auto& [name, data] : skins) {
        const auto* look = ConfigManager::instance()->configItemSkin()->GetSkinRecord(name, 0);
        if (!look || !inventory.contains(data.GunID)) continue;
        sum.flat += look->bonusDPS;
        sum.share += std::max(look->bonusDPSPercentage, 0.0f);
    }
    return sum;
}

// The bonus for owning skins. One part of a skin is enough.
SkinBonus BonusOfSkins(const GunSystem::Skins& skins) {
    SkinBonus sum;
    for (const auto& [name, data] : skins)
        for (const auto& [index, parts] : data.PartInfo) {
            const auto* skin = ConfigManager::instance()->configItemSkin()->GetSkinRecord(name, index);
            if (!skin || parts < 1) continue;
            sum.flat += skin->bonusDPS;
            sum.share += skin->bonusDPSPercentage;
        }
    return sum;
}

}  // namespace

GunSystem::GunSystem() = default;
GunSystem::~GunSystem() = default;

void GunSystem::OnCreate() {
    Object().Root().Persist();
    DSystem::Events().AddEventHandler<&GunSystem::OnBattleEvent>(this);
    DSystem::Events().AddEventHandler<&GunSystem::OnZombieDead>(this);
    if (const auto& system = DSystem::instance()) {
        system->OnGamePause.Add(this, &GunSystem::StopTrackingTimePlay);
        system->OnGameResume.Add(this, &GunSystem::OnGameResume);
    }
}

void GunSystem::OnDestroy() {
    DSystem::Events().RemoveEventHandler<&GunSystem::OnBattleEvent>(this);
    DSystem::Events().RemoveEventHandler<&GunSystem::OnZombieDead>(this);
}

// ---- Power

void GunSystem::ReCalculatePower() {
    if (!calculator) calculator = std::make_unique<PowerCalculate>();
    calculator->LoadData();
    GetFirePowerUI();  // stores the power from gun level and rank in `calculator`
}

void GunSystem::SavePower() {
    if (!calculator) return;
    calculator->SetRankPower(GetBasePowerCurrent());
    calculator->SaveData();
}

PowerCalculate& GunSystem::powerCalculate() {
    if (!calculator) ReCalculatePower();
    return *calculator;
}

double GunSystem::GetGunPower(int level) const {
    const auto* row = ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(level);
    return row ? row->dps : 0;
}
double GunSystem::GetGunPowerCurrent() const { return GetGunPower(Owner().GunLevel()); }
double GunSystem::GetGunPowerNext() const { return GetGunPower(Owner().GunLevel() + 1); }

// What the rank adds to the power of the gun level. In the Outbreak event ("special space"), ranks don't
// count.
double GunSystem::GetRankPower(int gunLevel, int rankLevel) const {
    if (rankLevel < 1 || EventShortTimeController::IsInSpecialSpace()) return 0;
    const auto* rank = ConfigManager::instance()->configRankUp()->GetConfigAtRank(rankLevel);
    if (!rank) return 0;
    // The table gives 0 for "Rank" at present, so the first formula is not used. Unlike the second one, it
    // doesn't subtract the power of the gun level.
    const auto* pool = ConfigManager::instance()->ConfigPowerCalculate()->GetConfigById("Rank");
    const double power = GetGunPower(gunLevel);
    if (pool && pool->ValPerOne > 0)
        return power * PowerCalculate::PoolFactor(pool->ValPerOne,
                                                  rank->powerIncrease * static_cast<float>(rankLevel));
    return power * std::pow(static_cast<double>(1 + rank->powerIncrease), rankLevel) - power;
}
double GunSystem::GetRankPowerCurrent() const { return GetRankPower(Owner().gunLevel, Owner().RankLevel()); }

double GunSystem::GetBasePower(int gunLevel, int rankLevel) const {
    return GetGunPower(gunLevel) + GetRankPower(gunLevel, rankLevel);
}
double GunSystem::GetBasePowerCurrent() const { return GetGunPowerCurrent() + GetRankPowerCurrent(); }

// The power is calculated anew with each call. That is quicker than finding out whether guns or skins have
// changed, and the result is never out of date.
double GunSystem::GetFirePowerUI() {
    PowerCalculate& power = powerCalculate();
    power.SetRankPower(GetBasePowerCurrent());
    return power.GetFinalPowerUI();
}

double GunSystem::GetFirePower() {
    powerCalculate().SetRankPower(GetBasePowerCurrent());
    return calculator->GetFinalPower();
}

double GunSystem::GetTrackingFirePower() {
    return EventShortTimeController::IsInSpecialSpace() ? NormalSpaceFirePower : GetFirePowerUI();
}
double GunSystem::GetFirePowerUISync(const PowerCalculateData& data, const std::map<int, int>& cards) {
    return PowerCalculate(data, cards).GetFinalPowerUI();
}

// ---- What guns and skins add

std::pair<double, double> GunSystem::GetAllDmgBonus(int gunId, int skinId) const {
    const ItemConfig* gun = ItemOf(gunId);
    const auto* skin =
        gun ? ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun->picName, skinId) : nullptr;
    if (!skin) return {};
    return {skin->bonusDPS, skin->bonusDPSPercentage};
}

double GunSystem::GetBonusGunPowerPerOne() const {
    // No gun or skin gives a fixed power at present. So this sum, and that of the next function, is a share.
    const SkinBonus bonus = BonusOfGuns(Owner().GunSkinData(), Owner().Inventory());
    return bonus.flat + bonus.share;
}

double GunSystem::GetBonusSkinPowerPerOne() const {
    const SkinBonus bonus = BonusOfSkins(Owner().GunSkinData());
    return bonus.flat + bonus.share;
}

double GunSystem::GetTotalBonusPower(int gunLevel, int rankLevel, const Skins& skins,
                                     const engine::OrderedMap<int, int>& inventory, float cardBonus,
                                     float collectionBonus) const {
    const SkinBonus ofGuns = BonusOfGuns(skins, inventory), ofSkins = BonusOfSkins(skins);
    return ofGuns.flat + ofSkins.flat +
           (ofGuns.share + ofSkins.share + cardBonus + collectionBonus) * GetBasePower(gunLevel, rankLevel);
}

double GunSystem::GetTotalBonusPowerCurrent() {
    const PowerCalculateData& counted = powerCalculate().Data();
    return GetTotalBonusPower(Owner().GunLevel(), Owner().RankLevel(), Owner().GunSkinData(),
                              Owner().Inventory(), static_cast<float>(counted.BaseCardBonusPerOne),
                              static_cast<float>(counted.BaseSkinCollectionBonusPerOne));
}

namespace {
struct GunBuff {
    GunSystem::Buff kind;
    float ItemConfig::*value;
    int text;  // the text id of its label
};
constexpr GunBuff kGunBuffs[] = {{GunSystem::Buff::ClipSize, &ItemConfig::buffClipSize, 101726},
                                 {GunSystem::Buff::FireRate, &ItemConfig::buffFireRate, 101725},
                                 {GunSystem::Buff::ReloadSpeed, &ItemConfig::buffReloadSpeed, 101741}};
}  // namespace

std::map<GunSystem::Buff, float> GunSystem::GetBuffFromOwnGun() const {
    std::map<Buff, float> sums;
    for (const auto& [id, level] : Owner().Inventory())
        if (const ItemConfig* gun = ItemOf(id))
            for (const GunBuff& buff : kGunBuffs)
                if (gun->*buff.value >= 0) sums[buff.kind] += gun->*buff.value;
    return sums;
}

std::pair<std::string, float> GunSystem::GetBuffFromGun(int gunId) const {
    if (const ItemConfig* gun = ItemOf(gunId))
        for (const GunBuff& buff : kGunBuffs)
            if (gun->*buff.value > 0)
                return {ResourceStringController::GetLocalizedString(buff.text), gun->*buff.value};
    return {};
}

// ---- One gun

// The player's power is the damage that he does in a second. So a bullet must do as much damage as the power
// gives for a whole clip and its reload, divided by the number of bullets. Critical hits do double damage,
// which is taken off.
double GunSystem::GetGunDamage(int gunId) {
    const UpgradeWeaponRecord* gun = StatsOf(gunId);
    if (!gun) {
        baseDamage = 0;
        return 0;
    }
    // Seconds from the first shot of a clip to the first shot of the next. The table's `fireRate` is the time
    // between two shots, in milliseconds.
    const float cycle = gun->fireRate / 1000.0f * static_cast<float>(gun->maxClip - 1) + GetReloadTime(gunId);
    // The average factor by which critical hits raise the damage: `fatalPercent` of all hits count twice.
    const float critical = 1 - gun->fatalPercent / 100.0f + 2 * gun->fatalPercent / 100.0f;
    baseDamage = GetFirePower() * cycle / (gun->dps * gun->bulletCount) / gun->maxClip / critical;
    return baseDamage;
}

float GunSystem::GetFireRate(int gunId) const { return StatsOf(gunId) ? StatsOf(gunId)->fireRate : 0; }
int GunSystem::GetClipSize(int gunId) const { return StatsOf(gunId) ? StatsOf(gunId)->maxClip : 0; }
float GunSystem::GetReloadTime(int gunId) const {
    return ItemOf(gunId) ? static_cast<float>(ItemOf(gunId)->timeReload) / 1000 : 0;
}

// ---- Upgrades

// How many levels each gun that the player owns adds to the highest level.
int GunSystem::NumberGunUpgradeAvailablePerGun() const {
    constexpr int kUsualLevelsPerGun = 10;
    return EventShortTimeController::IsInSpecialSpace()
               ? EventShortTimeController::EST_numberGunUpgradeAvailablePerGun
               : kUsualLevelsPerGun;
}
int GunSystem::HighestLevel() const {
    return static_cast<int>(Owner().Inventory().size()) * NumberGunUpgradeAvailablePerGun();
}
bool GunSystem::CanUpgradeGun() const { return Owner().GunLevel() < HighestLevel(); }
int GunSystem::GetNextLevelToUpgrade() const { return HighestLevel() + NumberGunUpgradeAvailablePerGun(); }
std::string GunSystem::GetGunUpgradeProgress() const {
    return engine::Format("{0}/{1}", Owner().GunLevel(), HighestLevel());
}

std::int64_t GunSystem::GetGunUpgradePrice() const {
    const auto* row = ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(Owner().GunLevel() + 1);
    return row ? row->price : 0;
}

bool GunSystem::HasEnoughMoneyToUpgradeGun() const {
    return DSystem::instance()->gameMoney() >= GetGunUpgradePrice();
}

// ---- Play time and kills

void GunSystem::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt == BattleEvent::BattleState::Pause) return;
    *isBattleOver = event.BattleStateEvt == BattleEvent::BattleState::End;
    if (*isBattleOver)
        StopTrackingTimePlay();
    else
        StartTrackingTimePlay();
}

void GunSystem::OnGameResume() {
    const GameState state = DSystem::instance()->gameCurState;
    // During a battle, or during its pause.
    if (state == GameState::GAME_STATE_ACTION_PHRASE || state == GameState::GAME_STATE_IGM)
        StartTrackingTimePlay();
}

int GunSystem::GetGunToTrack() const {
    const auto& player = DSystem::instance()->player;
    return player && player->gun ? player->gun->gunID : 0;
}

void GunSystem::StartTrackingTimePlay() {
    StopTrackingTimePlay();
    if (!*isBattleOver) *trackedGun = {GetGunToTrack(), engine::MonotonicClock::Seconds()};
}

void GunSystem::StopTrackingTimePlay() {
    const GunInHand gun = std::exchange(*trackedGun, {});
    SaveTrackingTime(gun.id,
                     engine::TimeSpan::FromSeconds(engine::MonotonicClock::Seconds() - gun.since).ticks);
}

void GunSystem::SaveTrackingTime(int gunId, std::int64_t ticks) {
    if (gunId != 0) Owner().GunPlayedTime[gunId] += ticks;
}

// Each dead enemy counts for the gun in the first slot, no matter who or what has killed it.
void GunSystem::TrackingKillZb() {
    if (const int* gun = Owner().EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1); gun && *gun > 0)
        ++Owner().GunKillZb[*gun];
}

std::int64_t GunSystem::GetTimeGunPlayed(int gunId) const {
    return Owner().GunPlayedTime.contains(gunId) ? Owner().GunPlayedTime.at(gunId) : 0;
}
int GunSystem::GetKilledZbGun(int gunId) const {
    return Owner().GunKillZb.contains(gunId) ? Owner().GunKillZb.at(gunId) : 0;
}
std::int64_t GunSystem::GetTimeGunPlayed(const std::string& picName) const {
    return GetTimeGunPlayed(DSystem::instance()->GetGunID(picName));
}
int GunSystem::GetKilledZbGun(const std::string& picName) const {
    return GetKilledZbGun(DSystem::instance()->GetGunID(picName));
}

}  // namespace Orvale
