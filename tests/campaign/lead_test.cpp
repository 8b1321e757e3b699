// Missions stay a fight for whoever plays all of the game. Three players on paper earn what it pays, 45
// minutes a day: one only fights his missions, one also takes what waits on the map, and one plays every mode
// that he finds there.
#include <array>
#include <cstdio>
#include <map>

#include "config/tables/battles/config_battle.h"
#include "config/tables/cards/config_lucky_spin.h"
#include "config/tables/guns/config_free_skin.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/rewards/config_daily_bonus.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/data/resources.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "tests/cards/luck.h"

namespace Orvale::test {
namespace {

// The tutorial covers mission 1, so his count starts at 2, with the gun at level 10.
constexpr int kTutorialLevel = 10, kLastMission = 500;
// A day of missions alone holds 45 / 2.25 = 20 of them. With every mode open, 1 + 2 * 1.5 + 10
// minutes go elsewhere, and the 31 that are left hold 14 battles, the last of which runs over a
// little.
constexpr double kMinutesADay = 45, kOfMission = 2.25, kOfOutbreak = 10;  // with the way to it and back

// Columns of the printed table. The limits are checked for many more missions than these.
constexpr std::array kPrinted{3, 12, 20, 30, 40, 60, 80, 100, 200, 300, 400, 500};

// The order counts: the code compares with >=, so a later value also does what the earlier ones
// do. Something new belongs where everything before it is included.
enum class Takes { Missions, WhatWaits, Everything, AndBoxesForGold };

struct Pay {
    double cash = 0, gold = 0;
};
// Cash and gold are what the reckoning knows. A prize of another kind comes out as zero of both.
Pay Of(const Prize& prize) {
    return {prize.kind == Prize::Kind::Cash ? prize.amount : 0.0,
            prize.kind == Prize::Kind::Gold ? prize.amount : 0.0};
}

class Player : public LuckyGame {
public:
    explicit Player(Takes takes) : takes(takes) {
        user.GunLevel() = kTutorialLevel;
        DSystem::instance()->InventoryUpdate(NextGun()->idItem, kTutorialLevel,
                                             true);  // the tutorial buys it
    }

    // Guns alone, as a multiple of what the next mission asks for, when he first comes there.
    std::map<int, double> leads;

    // Takes the day's gifts first and fights with what they bought. Each source pays from the day
    // on which its mission has been won, and the modes use up minutes that are then missing for
    // battles.
    void PlayDay(int day) {
        double minutes = kMinutesADay;
        // Day 1 and the first day of every later season fix the multiplier, which then stays as it
        // is until the next season begins.
        if (day % UserDailyPassData::SEASON_DURATION_TIME_DAY == 1)
            PassSystem::instance()->DailyPassData().CashScale = EventShortTimePrize::CashMultiplierNow();
        if (takes >= Takes::WhatWaits) {
            if (IsOpen(3)) Earn(GiftOf(day));
            if (IsOpen(4)) Earn(Quests());
            if (IsOpen(12)) Earn(QuestPass());
            if (IsOpen(6)) OpenBox(BoxGachaManager::NextBoxFromStock());
            for (int i = 0; i < 2 && IsOpen(8); ++i) Earn(Spin());
        }
        if (takes >= Takes::Everything) {
            if (IsOpen(22)) Earn(Hijack()), minutes -= 1;
            if (IsOpen(25)) RaidBossManager_QZ2::instance()->GenerateNewBoss(false);  // they take turns
            for (int i = 0; i < 2 && IsOpen(25); ++i) Earn(Raid()), minutes -= 1.5;
            // The prizes of an event come together on every fourth day, but its ten minutes are
            // taken daily, because he has to play for them all along.
            if (IsOpen(30) && day % kDaysPerOutbreak == 0) Earn(Outbreak());
            if (IsOpen(30)) minutes -= kOfOutbreak;
        }
        for (; minutes > 0 && mission <= kLastMission; minutes -= kOfMission) {
            // The continue still runs the loop's step, so a floor of the tower costs as much time
            // as a mission.
            if (takes >= Takes::Everything && IsOpen(15) && WinsFloor()) continue;
            WinMission();
        }
    }
    bool IsThrough() const { return mission > kLastMission; }

private:
    static constexpr int kDaysPerOutbreak = 4, kDaysOfPass = 12, kPremiumBox = 5, kPriceOfPremium = 40;

    // The counter names the next mission to play. With 4 in it, mission 3 has been won and
    // IsOpen(3) holds, while IsOpen(4) doesn't.
    bool IsOpen(int wonMission) const { return mission > wonMission; }
    double Power() { return guns.GetFirePower(); }
    const BattleConfig& Battle(int id) {
        return *tables.configBattle()->GetConfigByID(id, MissionType::Normal);
    }
    double Asked(int id) { return DSystem::instance()->GetPowerSuggest(&Battle(id)); }

    // ---- What the game pays

    Pay GiftOf(int day) {
        DailyBonusManager::BeginDay(day);
        const auto payment = DailyBonusManager::Claim(day, false);
        const double amount = payment.Amount();
        return payment.gift->type == DailyBonusManager::kCashGift ? Pay{amount} : Pay{0, amount};
    }
    // Counts every quest of the day as done, together with the gold for finishing them all.
    Pay Quests() {
        DSystem::instance()->dailyQuestManager->Init(true);
        Pay sum{0, 1.0 * DailyQuestManager::GOLD_FINISH_ALL_QUEST()};
        for (const DailyQuestData& quest : user.dailyQuestData())
            sum.cash += quest.rewardMoney, sum.gold += quest.rewardGold;
        return sum;
    }
    // A day's part of the free track.
    Pay QuestPass() {
        // Adds up the whole free track and spreads it evenly: 1200 cash over all tiers become 100
        // a day.
        Pay sum;
        for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(EventID::BATTLEPASS_DAILY)) {
            const Pay pay =
                Of(PassReward::At(EventID::BATTLEPASS_DAILY, tier->level, PassReward::kFree).Gives());
            sum.cash += pay.cash / kDaysOfPass, sum.gold += pay.gold / kDaysOfPass;
        }
        return sum;
    }
    Pay Spin() {
        // Counts up before it looks, so his first spin has index 1. The first of the eight rows
        // with the type it finds gives the prize, and without such a row the spin pays nothing.
        const auto type = tables.configLuckySpinForFree()->GetConfigBySpinIndex(++spins)->RewardID1;
        for (int row = 1; row <= 8; ++row)
            if (const SlotPrize prize = SlotPrize::OfRow(row); prize.RewardType == type)
                return Of(prize.ToPrize(0));
        return {};
    }
    Pay Hijack() {
        FarmModeManager& farm = *FarmModeManager::Instance();
        DSystem::instance()->current_FarmModeMission = farm.LevelToOpen();
        return {1.0 * farm.Reward()};
    }
    // Each milestone takes 20 seconds with the power for its mission.
    Pay Raid() {
        RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
        // A reference into the manager: the loop counts in the manager's own field, which thus
        // holds the milestone he reached by the time the reward is calculated.
        int& milestone = raid.bossMilestone_inBattle;
        double seconds = 60;
        // Stronger guns shorten the 20 seconds in proportion. If he had just the power asked for
        // each time, 60 seconds would shrink to 40, 20 and 0, and he would end at milestone 2, as
        // the third takes the last second. The missions it is measured by are 25, 30, 35 and so
        // on.
        for (milestone = 0; (seconds -= 20 * Asked(25 + 5 * milestone) / Power()) > 0;) ++milestone;
        return {raid.CalculateCashReward(false)};
    }
    // All milestones of an event.
    Pay Outbreak() {
        ConfigEventShortTimeMilestone milestones;
        milestones.LoadFromString(
            *engine::Resources::Text("bundles/EventShortTimeForm2Config2D/ConfigEventShortTimeMilestone"));
        Pay sum;
        for (const auto* milestone : milestones.records) {
            const Pay pay = Of(EventShortTimePrize::Of(*milestone));
            sum.cash += pay.cash, sum.gold += pay.gold;
        }
        return sum;
    }
    // Every second battle is one of the tower, as long as he can. It asks for a gun, which he buys for it.
    const BattleConfig& Floor() {
        return *tables.configTowerMode()->GetConfigByID(floor, MissionType::Extreme);
    }
    bool WinsFloor() {
        const BattleConfig& battle = Floor();
        const double asked = battle.SuggestPower > 0 ? battle.SuggestPower : battle.suggestGunPower;
        // The turn changes whether he wins or not. The first call finds it off, so a mission comes
        // first, and when he is too weak for the floor a mission takes its place and the tower
        // waits two battles more.
        const bool isTurn = std::exchange(isTowersTurn, !isTowersTurn);
        if (!isTurn || guns.GetFirePowerUI() < asked || !user.Inventory().contains(battle.suggestGun))
            return false;
        Earn({1.0 * battle.gamemoney, 1.0 * battle.paymoney});
        // The floor starts at 1 and only grows, so the result counts as true.
        return ++floor;
    }

    // A box comes with missions 6, 11, 16 and so on, and is opened before the lead is noted. The
    // lead is noted before the pay of the mission, so it tells how he arrives and not how he
    // leaves.
    void WinMission() {
        constexpr int kFirstBox = 6, kMissionsPerBox = 5;
        if (mission >= kFirstBox && (mission - kFirstBox) % kMissionsPerBox == 0)
            OpenBox(BoxGachaManager::NextBoxFromStock());
        leads[mission] = Power() / Asked(mission);
        Earn({1.0 * Battle(mission).gamemoney, 1.0 * Battle(mission).paymoney});
        // The name holds gun and skin, split at its first underscore: Gun_2 is skin 2 of Gun.
        if (const auto* gift =
                tables.ConfigFreeSkin()->FindFirst([&](const auto& skin) { return skin.Mission == mission; }))
            TakeSkin(gift->PicName.substr(0, gift->PicName.find('_')),
                     std::stoi(gift->PicName.substr(gift->PicName.find('_') + 1)));
        user.BattleCompletedVal().Add(mission);
        // Moves on last. Until then IsOpen still answers for the time before this win, also in the
        // Earn above.
        user.highestMissionWonId = mission++;
    }

    // ---- What he does with it: whatever brings more for its price, the next level or the next gun

    void Earn(const Pay& pay) {
        purse += pay.cash, gold += pay.gold;
        // Boxes come before skins. With 100 gold he buys two and keeps 20, and a skin has to be
        // paid from that rest.
        for (; takes == Takes::AndBoxesForGold && IsOpen(6) && gold >= kPriceOfPremium;
             gold -= kPriceOfPremium)
            OpenBox(BoxGachaManager::GenerateNewBoxData(kPremiumBox, 0, BoxEarnLocation::SHOP, 0));
        for (const SkinForSaleRecord* skin; (skin = NextSkin()) && skin->price <= gold; gold -= skin->price)
            TakeSkin(skin->picName, skin->skinIndex);
        // Buys one thing per round and asks for the prices again, since each purchase changes
        // them. If he can't afford what he wants, he stops and saves instead of taking the other.
        // With 400 in the purse, a gun for 500 and a level for 300, he takes the level; if the
        // next level costs 600, he saves for the gun.
        for (;;) {
            const ItemConfig* gun = NextGun();
            const auto level = static_cast<double>(guns.GetGunUpgradePrice());
            const bool isForTower =
                gun && takes >= Takes::Everything && IsOpen(15) && gun->idItem == Floor().suggestGun;
            const bool wantsGun = gun && (!guns.CanUpgradeGun() || gun->price < level || isForTower);
            if (!wantsGun && !guns.CanUpgradeGun()) return;
            const double price = wantsGun ? gun->price : level;
            if (price > purse) return;
            purse -= price;
            if (wantsGun)
                DSystem::instance()->InventoryUpdate(gun->idItem, user.GunLevel(), true);
            else
                ++user.GunLevel();
        }
    }
    void TakeSkin(const std::string& gun, int skin) {
        DSystem::instance()->UnlockGunSkinOnly(gun, skin, false);
    }
    // The cheapest skin for gold whose gun he has and which he doesn't own yet, or null. Among
    // equal prices the first in the table stays.
    const SkinForSaleRecord* NextSkin() const {
        constexpr int kForGold = 1;
        const SkinForSaleRecord* next = nullptr;
        for (const SkinForSaleRecord* skin : *tables.configSkinForSale())
            if (skin->pricetype == kForGold && skin->group == "A" && (!next || skin->price < next->price) &&
                DSystem::instance()->CheckHaveGun(DSystem::instance()->GetGunID(skin->picName)) &&
                !DSystem::instance()->isOwnedGunSkin(skin->picName, skin->skinIndex))
                next = skin;
        return next;
    }
    // From mission 16 on the gun that the floor asks for goes first, for whoever climbs the tower.
    // Otherwise it is the first in the table that he lacks, and null once he has them all.
    const ItemConfig* NextGun() {
        const auto isNew = [&](const ItemConfig& gun) { return !user.Inventory().contains(gun.idItem); };
        if (takes >= Takes::Everything && IsOpen(15))
            if (const ItemConfig* gun = tables.configItem()->GetConfigByID(Floor().suggestGun);
                gun && isNew(*gun))
                return gun;
        return tables.configItem()->FindFirst(isNew);
    }
    void OpenBox(const BoxItemData& box) {
        BoxGachaManager::OpenAtOnce(box);
        // Goes through all cards he owns, not just those from this box.
        for (const auto& [card, info] : Cards().OwnedCards()) Cards().BuyLevels(*card, true);
    }

    const Takes takes;
    ConfigManager& tables = *ConfigManager::instance();
    GunSystem& guns = *GunSystem::instance();
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    int mission = 2, floor = 1, spins = 0;
    bool isTowersTurn = false;
    double purse = 0, gold = 0;
};

std::map<int, double> LeadsOf(Takes takes) {
    Player player(takes);
    // With 20 missions a day, the 499 from 2 to 500 take 25 days. A player who is slower than 60
    // days simply has no leads for the missions he didn't reach.
    for (int day = 1; day <= 60 && !player.IsThrough(); ++day) player.PlayDay(day);
    return player.leads;
}

struct Limits {
    const char* who;
    Takes takes;
    double least, most, mostLater;  // from mission 20 on, and beyond 100
};

TEST(Lead, MissionsStayAFightForWhoeverPlaysAll) {
    std::printf("%-20s", "mission");
    for (const int mission : kPrinted) std::printf("%7d", mission);
    for (const Limits& player : {Limits{"missions only", Takes::Missions, 0.75, 1.1, 1.1},
                                 Limits{"and what waits", Takes::WhatWaits, 0.8, 1.5, 1.5},
                                 Limits{"and every mode", Takes::Everything, 0.95, 1.8, 2},
                                 Limits{"and boxes for gold", Takes::AndBoxesForGold, 0.95, 2, 2.2}}) {
        const std::map<int, double> leads = LeadsOf(player.takes);
        std::printf("\n%-20s", player.who);
        for (const int mission : kPrinted)
            if (leads.contains(mission)) std::printf("%7.2f", leads.at(mission));
        // Each mission counts by itself, not an average. A lead of 1.9 with every mode fails at
        // mission 100 and passes at 101, where the limit is 2.
        for (const auto& [mission, lead] : leads) {
            if (mission < 20) continue;
            EXPECT_GE(lead, player.least) << player.who << ", mission " << mission;
            EXPECT_LE(lead, mission <= 100 ? player.most : player.mostLater)
                << player.who << ", mission " << mission;
        }
    }
    std::puts("");
}

}  // namespace
}  // namespace Orvale::test
