// The evenings of a player who begins anew and plays 45 minutes a day, in real battles and through the real
// screens. For each mission it prints what his guns do, as a multiple of what the mission asks for, and how
// the fight went; after each evening where his cash came from.
//
// bench_evenings guide Person 45      goes where the guide leads, and else only plays missions
// bench_evenings all SlowPerson 45    takes all that the map offers, but no ads; one who is new to such games
// bench_evenings guide Person 80 2    other evenings than 1
// bench_evenings all Person 80 1 20   evenings of 20 minutes
//
// ORVALE_EVENING_SAVES=FOLDER keeps his save before each mission.
#include <cstdio>
#include <cstdlib>
#include <map>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/enum_info.h"
#include "engine/core/log.h"
#include "engine/data/files.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/skins/weapon_skin_view.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/tower/tower_info_view.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "tests/support/guide.h"
#include "tests/support/outbreak.h"
#include "tests/support/spending.h"
#include "ui/screens/mission/battle_needs.h"

using namespace Orvale;

namespace {

// Null when the variable is not set; WinNext then writes no saves.
const char* const saves = std::getenv("ORVALE_EVENING_SAVES");
// The 20 seconds are not played. Fight adds them to the evening for each battle, so that 2700
// seconds hold fewer battles than their bare length would allow.
constexpr float kBetweenBattles = 20, kLongestBattle = 240;  // seconds
constexpr int kMostTries = 8, kPremiumBox = 5, kPriceOfPremium = 40;
constexpr double kShareForGuns = 0.25;  // of his cash; the rest is for levels

DSystem& Me() { return *DSystem::instance(); }
DataNetworkTransfer::UserData& Record() { return *Me().userData; }
// The highest mission he has won, so the next one to play is this plus one.
int Won() { return Record().battleCompleted.Max(); }
bool IsOpen(std::string_view icon) {
    return Won() >= ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName(icon);
}

// One player over many evenings. WinNext repeats the next mission until it is won, and before each
// try LookAround lets him sleep, collect, play other modes and spend. All battles of whatever mode
// go through Fight, which adds their length to the evening and their cash to the sources. Day,
// evening and the marks of the last plays live here and not in the save, so they outlast the
// restart in Sleep.
class Player {
public:
    Player(bool takesAll, const AutoPlayProfile& hand, std::uint64_t seed, float minutes)
        : takesAll(takesAll),
          hand(hand),
          longestEvening(minutes * 60),
          game("new", R"({"skip_offers": 1, "Rating": 3})", seed) {
        // Read once the game is set up; Sleep counts all later days from this moment.
        firstDay = engine::WallClock::Now();
        BeQuiet();
        test::PlayTutorial(game);
        Fight();
    }

    // False when he gives up.
    bool WinNext() {
        const int mission = Won() + 1;
        for (int attempt = 1; attempt <= kMostTries; ++attempt) {
            LookAround();
            const BattleConfig& battle = *Me().GetConfigByID(mission, MissionType::Normal);
            // Taken after LookAround, so it includes whatever he has just bought. 1 means exactly
            // the power that the mission asks for.
            const double multiple =
                GunSystem::instance()->GetFirePower() / RequiredPower(battle, MissionType::Normal);
            const int level = Record().gunLevel;
            // Once for each mission, before its first try and after his purchases, so the file
            // shows him as he enters the battle.
            if (saves && attempt == 1)
                engine::WriteFile(engine::Format("{0}/m-{1}.json", saves, mission),
                                  game.StoreIfClosed().ToJson());
            game.StartBattle(mission);
            const test::Outcome outcome = Fight();
            // One line for each mission, not for each try: a loss stays silent unless it is the
            // eighth. Seconds, health and hits are those of the last try.
            if (outcome.isWin || attempt == kMostTries)
                Print("{0}\t{1}\t{2}\t{3:F2}\t{4}\t{5:F0}\t{6:F0}\t{7}{8}", mission, day, level, multiple,
                      attempt, outcome.seconds, leastHealth * 100, hits, outcome.isWin ? "" : "\tgives up");
            if (outcome.isWin) return true;
        }
        return false;
    }

    // Of this evening, by source.
    void PrintCash() {
        std::string line = engine::Format("cash of evening {0}:", day);
        // The exchange leaves an empty map behind, so the next evening counts from zero.
        for (const auto& [source, cash] : std::exchange(earned, {}))
            if (cash != 0) line += engine::Format(" {0} {1:N0},", source, cash);
        // Turns the last comma into a full stop, or the colon if no source brought anything.
        line.back() = '.';
        Print("{0}", line);
    }

private:
    static void BeQuiet() { engine::log::SetLeast(engine::log::Level::Error); }
    template <class... Values>
    static void Print(std::string_view format, const Values&... values) {
        std::puts(engine::Format(format, values...).c_str());
        // The program ends with _exit, which drops what is still in the buffers of stdio.
        std::fflush(stdout);
    }

    // What it brings to his normal game, wherever he is.
    template <class Action>
    void Earn(const char* source, const Action& action) {
        // Counts the difference, so cash that the action itself spends lowers the sum of its
        // source.
        const std::int64_t before = Me().BaseGameMoney();
        action();
        earned[source] += Me().BaseGameMoney() - before;
    }

    // ---- Battles

    // From its first frame to the map.
    test::Outcome Fight() {
        const char* source = Me().missiontype() == MissionType::Normal         ? "missions"
                             : Me().missiontype() == MissionType::Extreme      ? "tower"
                             : Me().missiontype() == MissionType::FarmMode     ? "hijack"
                             : Me().missiontype() == MissionType::RaidBoss_QZ2 ? "raid"
                                                                               : "Outbreak";
        Me().autoPlay().SetProfile(hand);
        CheatManager::instance()->SetBotFights(true);
        const std::int64_t cash = Me().BaseGameMoney();  // a win is paid while its film still runs
        test::Outcome outcome;
        const float begin = engine::Time::UnscaledNow();
        hits = 0;
        leastHealth = 1;
        // Ends with the battle or after 240 seconds. In the second case the game has not ended, so
        // the outcome is no win and he leaves by giving up.
        while (!Me().IsGameEnd() && outcome.seconds < kLongestBattle) {
            game.Frame();
            outcome.seconds = engine::Time::UnscaledNow() - begin;
            // There may be frames without a battle or a player, which are skipped. The highest
            // count and the lowest health are kept, since WinNext prints them after the battle is
            // gone.
            if (Gameplay::instance()) hits = std::max(hits, Gameplay::instance()->CountPlayerBehit);
            if (Me().player) leastHealth = std::min(leastHealth, Me().player->CurrentHpRate());
        }
        CheatManager::instance()->SetBotFights(false);
        outcome.isWin = Me().IsGameEnd() && Me().IsWin();
        outcome.health = std::max(Me().player->CurrentHpRate(), 0.0);
        Me().IsGameEnd() ? test::LeaveResult(game) : test::GiveUp(game);
        // Read only after he has left the result, so what is paid there counts for the battle. The
        // boxes opened next do not.
        earned[source] += Me().BaseGameMoney() - cash;
        test::OpenOwedBoxes(game);
        game.GoToMap();
        game.ForgetFlushes();
        // A battle of 100 seconds takes 120 from the evening, so 45 minutes are over after 23 of
        // them (2760 > 2700).
        evening += outcome.seconds + kBetweenBattles;
        return outcome;
    }

    // ---- On the map

    void LookAround() {
        // Asked only before a try, so an evening may run over its length by the battles since the
        // last look.
        if (evening > longestEvening) Sleep();
        Earn("daily gift", [] {
            const int today = DailyBonusManager::instance()->Today();
            if (!DailyBonusManager::IsUnlocked() || !DailyBonusManager::instance()->HasBonus()) return;
            DailyBonusManager::BeginDay(today);
            DailyBonusManager::Claim(today, false);
        });
        GoHome();
        if (takesAll) {
            TakeWhatIsFree();
            // He spends before the other modes, so that their battles profit from the new power,
            // and once more below, so that their cash helps in the next mission.
            Spend();
            GoHome();
            PlayOtherModes();
        }
        Spend();
    }

    // By way of all introductions that are due.
    void GoHome() {
        // The guide can lead into a battle, which is then fought and counted like the others.
        test::FollowGuide(game, [this] { Fight(); });
        test::OpenOwedBoxes(game);
    }

    // Ends the evening: prints its cash, moves the clock to the next day and starts the game
    // again. The log has to be silenced anew after the restart.
    void Sleep() {
        PrintCash();
        evening = 0;
        // Counted from the first day and not from now, so the evenings stay 24 hours apart however
        // long they last. On day 1 this gives the first day plus one, and day becomes 2.
        const engine::DateTime tomorrow = firstDay + engine::TimeSpan::FromDays(day++);
        engine::WallClock::Advance(tomorrow - engine::WallClock::Now());
        game.Restart();
        BeQuiet();
        game.GoToMap();
        game.Run(2);  // the clock is asked
    }

    // Cards come first, then guns and levels, one purchase a round, until a round buys nothing.
    // Prices and the next gun are looked up anew each time because the last purchase may have
    // changed them.
    void Spend() {
        GunSystem& guns = *GunSystem::instance();
        const ItemConfig& inHand = *ConfigManager::instance()->configItem()->GetConfigByName("AK47");
        if (CardSystemController::IsOpen())
            for (const auto& [card, info] : CardSystemController::Instance()->OwnedCards())
                CardSystemController::Instance()->BuyLevels(*card, true);
        for (bool hasBought = true; hasBought;) {
            const ItemConfig* asked = GunForTower();
            const ItemConfig& next = asked ? *asked : *WeaponSkinView::GetCheapestGun();
            const Price price = GunDeals::BuyPrice(next);
            // A gun for 1000 is bought from 4000 cash on, and until then the cash goes into
            // levels. If no level can be bought, or the tower asks for the gun, the share does not
            // matter. A gun that is wanted but too dear ends the loop, which is how he saves for
            // the one of the tower.
            const bool wantsGun =
                !Me().CheckHaveGun(next.idItem) &&  // else he has them all
                (asked || !guns.CanUpgradeGun() || Me().gameMoney() * kShareForGuns >= price.amount);
            hasBought = wantsGun ? price.IsAffordable() && GunDeals::BuyGun(next, price, TradeFeature::BuyGun)
                                 : GunDeals::CanAffordLevel(inHand) && GunDeals::RaiseLevel(inHand);
        }
        game.Run(1);
    }

    // That only this gun keeps him from climbing; he saves for it.
    const ItemConfig* GunForTower() const {
        // Null unless he takes all, the tower is open, its floor is in reach and he lacks the gun
        // for it.
        const BattleConfig* floor = takesAll && IsOpen("TowerMode") ? FloorInReach() : nullptr;
        return floor && !Me().CheckHaveGun(floor->suggestGun)
                   ? ConfigManager::instance()->configItem()->GetConfigByID(floor->suggestGun)
                   : nullptr;
    }
    const BattleConfig* FloorInReach() const {
        const BattleConfig* floor = TowerInfoView::Floor(TowerInfoView::CurTower());
        // After a loss he stays away until his gun level has risen: having lost at level 12, he
        // tries again from 13 on. The 0 at the beginning stands for no loss.
        return Record().gunLevel > levelOfLostFloor &&
                       GunSystem::instance()->GetFirePowerUI() >= RequiredPower(*floor, MissionType::Extreme)
                   ? floor
                   : nullptr;
    }

    // Only quests, spinner and passes are booked as sources of cash. Boosters, boxes and skins are
    // taken without being counted.
    void TakeWhatIsFree() {
        Earn("quests", [this] { ClaimQuests(); });
        Earn("spinner", [this] { SpinAll(); });
        Earn("passes", [this] { ClaimPasses(); });
        if (IsOpen("Buff"))
            for (const BoosterType kind : BoosterManager::kKinds)
                BoosterManager::Claim(kind, BoosterManager::Payment::Free);
        if (IsOpen("CardSystem")) {
            BoxGachaManager::CheckBoxFree();
            while (BoxGachaManager::FreeBoxes.Left() > 0) Open(BoxGachaManager::NextBoxFromStock());
            // The loop relies on each opened box lowering his pay money; it stops as soon as less
            // than 40 is left.
            while (Me().payMoney() >= kPriceOfPremium)
                Open(BoxGachaManager::GenerateNewBoxData(kPremiumBox, 0, BoxEarnLocation::SHOP, 0));
        }
        for (const SkinForSaleRecord* sale : *ConfigManager::instance()->configSkinForSale())
            if (GunDeals::IsForEarning(*sale) && GunDeals::MissingFor(*sale) <= 0 &&
                !Me().HaveSkin(sale->picName, sale->skinIndex))
                GunDeals::GetSkin(*sale, {}, TradeFeature::BuySkin, true);
    }

    void ClaimQuests() {
        DailyQuestManager& quests = *Me().dailyQuestManager;
        // A negative index means that nothing is left to claim. The big reward follows the single
        // quests.
        for (int done; (done = quests.GetIndexQuestCompleteButNotClaimed()) >= 0;) quests.Claim(done);
        quests.ClaimBigReward();
    }

    void SpinAll() {
        using Spins = LuckySpinnerManager;
        if (!IsOpen("TimingGift")) return;
        std::vector<SlotPrize> slots;
        // Rows count from 1 and slots from 0, so slot 0 holds row 1. Spin answers with the slot.
        for (int id = 1; id <= 8; ++id) slots.push_back(SlotPrize::OfRow(id));
        Spins::UpdateFreeSpin();
        for (const auto payment : {Spins::Payment::Free, Spins::Payment::Ticket})
            while (Spins::Left(payment) > 0) {
                const int slot = *Spins::Spin(slots, payment);
                OwedPrizes::HandOver(slots[slot].ToPrize(slot));
                // Opens a box won by this spin before the next one.
                test::OpenOwedBoxes(game);
            }
    }

    void ClaimPasses() {
        // Tiers are not checked here, so Claim has to cope with those not yet reached or already
        // taken. Only the free prizes are asked for.
        for (const EventID pass : {EventID::BATTLEPASS_DAILY, EventID::BATTLEPASS_RAIDBOSS})
            for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(pass))
                PassReward::At(pass, tier->level, PassReward::kFree).Claim();
        for (const auto* floor : *ConfigManager::instance()->ConfigTowerPass())
            PassReward::At(EventID::BATTLEPASS_EXTREME, floor->ID, PassReward::kFree).Claim();
        test::OpenOwedBoxes(game);
    }

    void Open(const BoxItemData& box) {
        BoxGachaManager::Instance()->OnShowBoxGachaPopUp(box, PopUpGachaBoxUIAction::ShowBoxInfo);
        // Opens the box through its real popup; the waits give the popup time to appear and then
        // to react.
        game.Play("wait 0.5 seconds\ncall PopUpBoxGacha.OnClickOpenBoxGacha\nwait 0.5 seconds");
        test::OpenOwedBoxes(game);
    }

    // ---- Other modes: a floor of the tower between two missions, and the rest each day

    void PlayOtherModes() {
        using Try = DayTries::Payment;
        // The order matters: the floor is played only if the tests before it hold, and so a loss
        // is noted only for a floor that was really fought. While a gun is missing for the floor
        // he does not try it.
        if (IsOpen("TowerMode") && FloorInReach() && !GunForTower() &&
            !Play("TowerModeIcon", "tap btnStart").isWin)
            levelOfLostFloor = Record().gunLevel;
        FarmModeManager& hijack = *FarmModeManager::Instance();
        RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
        hijack.UpdateDay();
        // The exchange stands last, so the day is marked only when the mode is open and a free try
        // is left. On day 3 it returns an earlier day the first time and 3 from then on, which
        // means one hijack a day.
        if (IsOpen("Battle_FarmMode") && hijack.Left(Try::Free) > 0 && std::exchange(hijackDay, day) != day)
            Play("Battle_FarmModeIcon", "call MissionInfoView.OnButtonForceStart");
        if (IsOpen("RaidBoss")) {
            raid.Init();
            raid.GetCurrentRemainTime_RaidBoss();  // brings the next boss when he is due
            while (raid.Tries().Left(Try::Free) > 0) Play("RaidBossIcon", "tap startBtn");
        }
        Earn("Outbreak", [this] { PlayOutbreak(); });
    }

    // Starts a battle of another mode as a player would: its icon on the map, a second for the
    // screen, then its start button.
    test::Outcome Play(const std::string& icon, const std::string& start) {
        game.Play("tap " + icon + "\nwait 1 seconds\n" + start);
        game.WaitForBattle();
        const test::Outcome outcome = Fight();
        GoHome();  // the mode's screen is open again
        return outcome;
    }

    void PlayOutbreak() {
        using State = EventShortTimeController::MyState;
        EventShortTimeController& event = *EventShortTimeController::Instance;
        // The prizes of a finished event come first, and the state is read again below, since
        // collecting may change it.
        if (event.CurMyState == State::CollectReward) {
            test::CollectOutbreak(game);
            test::OpenOwedBoxes(game);
            game.GoToMap();
        }
        if (!event.IsUnlocked() || event.CurMyState != State::InNormalSpaceEvent || outbreakDay == day)
            return;
        outbreakDay = day;
        test::EnterOutbreak(game);
        // Fight lengthens the evening, so he stops at bedtime even with energy left. What he wins
        // is spent on the event's map before the next battle.
        while (EventShortTimeEnergyController::instance()->CurEnergy() > 0 && evening < longestEvening) {
            test::StartOutbreakBattle(game);
            Fight();
            test::SpendOnTheMap(game);
        }
        Print("Outbreak, evening {0}: {1} battles won", day, Record().EST_battleCompleted.Max());
        test::LeaveOutbreak(game);
    }

    const bool takesAll;
    const AutoPlayProfile hand;
    const float longestEvening;  // seconds
    test::RealGame game;
    engine::DateTime firstDay;
    // Days count from 1, so 0 in hijackDay and outbreakDay means not played yet.
    int day = 1, hijackDay = 0, outbreakDay = 0, levelOfLostFloor = 0;
    float evening = 0;  // seconds
    int hits = 0;       // of the last battle
    // A share from 0 to 1, the lowest of the last battle.
    double leastHealth = 1;
    std::map<std::string, std::int64_t> earned;
};

}  // namespace

int main(int argc, char** argv) {
    const auto argument = [&](int index, const char* usual) {
        // Gives the usual value for an argument that the command line leaves out.
        return std::string(argc > index ? argv[index] : usual);
    };
    const int last = std::stoi(argument(3, "6"));
    try {
        // Only the exact words all and Person are compared: any other first word means guide, and
        // any other second word the slow player.
        Player player(
            argument(1, "all") == "all",
            argument(2, "Person") == "Person" ? AutoPlayProfile::Person() : AutoPlayProfile::SlowPerson(),
            std::stoul(argument(4, "1")), std::stof(argument(5, "45")));
        std::puts("mission\tday\tgun level\tmultiple\ttries\tseconds\tleast health %\thits");
        // Stops when mission number last is won or he has given up on one.
        while (Won() < last && player.WinNext()) {
        }
        // Sleep has printed the evenings before; this is the one still running.
        player.PrintCash();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s; %s\n", error.what(), test::RealGame::Whereabouts().c_str());
        _exit(1);
    }
    _exit(0);  // the run needs no end
}
