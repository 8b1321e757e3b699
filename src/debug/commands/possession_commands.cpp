#include <algorithm>
#include <memory>

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/cards/config_box_gacha_guarantee.h"
#include "config/tables/gear/config_supply_box.h"
#include "core/is_one_of.h"
#include "debug/commands/command.h"
#include "engine/core/timer.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/records/daily_quest_data.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boosters/supply_box.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "terms/boost_items.h"
#include "terms/raid_boss_gacha_box.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::Commands {

using engine::Format;

namespace {

constexpr float kTicketTextSeconds = 2;  // how long the number of new tickets stays on the screen
constexpr float kSecondsBetweenBoxes = 0.5f;
constexpr int kMostGachaLevel = 10'000;

// The sum of both, but at least 0 and at most the largest int. `more` can be negative.
int CountAfter(int count, double more) { return std::max(engine::ToInt(count + more), 0); }

// ---- Money and tickets
// Numbers below 0 take money and tickets away. "EST" stands for the Outbreak event: its enemies drop tokens,
// and its slot machine takes coins.

Answer AddCash(const Line& line) {
    DSystem::instance()->AddGameMoney(line.Int(), TradeFeature::Cheat);
    return Format("Add {0} cash", line.Int());
}

Answer AddGold(const Line& line) {
    DSystem::instance()->AddPayMoney(line.Int(), TradeFeature::Cheat);
    return Format("Add {0} gold", line.Int());
}

Answer ResetCash(const Line&) {
    DSystem::instance()->AddGameMoney(-DSystem::instance()->gameMoney(), TradeFeature::Cheat);
    return "Reset cash";
}

Answer ResetGold(const Line&) {
    DSystem::instance()->AddPayMoney(-DSystem::instance()->payMoney(), TradeFeature::Cheat);
    return "Reset gold";
}

Answer AddCoins(const Line& line) {
    DSystem& system = *DSystem::instance();
    system.userData->EST_coin = CountAfter(system.userData->EST_coin, line.Int());
    system.isGameResourceChanged = true;  // SaveGame does nothing without this
    system.SaveGame();
    return Format("Add est coin: {0}", line.Int());
}

Answer AddTokens(const Line& line) {
    DSystem::instance()->AddESTToken(line.Int(), /*hidesNumber=*/false, TradeFeature::Unknown);
    DSystem::instance()->SaveGame();
    return Format("Add est token: {0}", line.Int());
}

Answer AddHijackTickets(const Line& line) {
    DSystem::instance()->AddHijackTicket(line.Int(), /*hidesNumber=*/false, TradeFeature::Unknown,
                                         kTicketTextSeconds);
    return Format("Add hijack ticket: {0}", line.Int());
}

Answer AddRaidTickets(const Line& line) {
    DSystem::instance()->AddRaidBossTicket(line.Int(), /*hidesNumber=*/false, TradeFeature::Unknown,
                                           kTicketTextSeconds);
    return Format("Add raidboss ticket: {0}", line.Int());
}

Answer AddSpinnerTickets(const Line& line) {
    DSystem::instance()->AddLuckySpinnerTicket(line.Int(), /*hidesNumber=*/false, TradeFeature::Unknown);
    return Format("Add lucky spinner ticket: {0}", line.Int());
}

// Always adds tickets for the lucky spinner. If the wheel of fortune of a live-ops event ("ELO") is open,
// adds as many for the wheel.
Answer AddWheelTickets(const Line& line) {
    if (Screen_ELO_WheelOfFortuneView::Live())
        ELOWheelOfFortuneController::AddTicket(
            EventLiveOpsController::CurrentProgress<EventLiveOpsWheelOfFortuneData>(), line.Int());
    return AddSpinnerTickets(line);
}

// For spins that come back with time. The player never has more than `cap` of them.
Answer AddSpins(const RefillingStock& spins, const Line& line) {
    spins.count.Set(std::min(CountAfter(spins.Left(), line.Int()), spins.cap));
    return {};
}

// ---- Days and quests

// The player collects rewards while he is away ("AFK"). This moves the beginning of that time back.
Answer AddAfkMinutes(const Line& line) {
    auto& user = *DSystem::instance()->userData;
    user.SetAFKStartTime(
        std::max<std::int64_t>(user.AFKStartTime() - line.Int() * engine::TimeSpan::kMinute, 0));
    return Format("Afk reward added more {0} mins", line.Int());
}

// The game gives one daily bonus a day. This moves the day of the last bonus back, so that the next one is
// due.
Answer MoveDailyBonus(const Line& line) {
    int& lastDay = DSystem::instance()->userData->countLastDayGift;
    lastDay = engine::ToInt(static_cast<double>(lastDay) - line.Int());
    return Format("daily bonus day {0}", line.Int());
}

// The legacy collection counts won missions, but the game no longer has its screens.
Answer AddLegacyProgress(const Line& line) {
    if (line.Int() < 1) return {};
    DSystem& system = *DSystem::instance();
    system.SetLegacyCollectionMissionProgress(
        CountAfter(system.userData->legacyCollectionMainMissionCompleted, line.Int()));
    return Format("Legacy collection progress increase {0}", line.Int());
}

Answer CompleteQuests(const Line&) {
    for (DailyQuestData& quest : DSystem::instance()->userData->dailyQuestData()) {
        quest.curCounter = quest.counterObjective;
        quest.status = DailyQuestStatus::DONE;
    }
    return {};
}

// ---- Boxes

// The game has neither boost items nor these raid boxes, so the next two commands only say so.
Answer AddBoostItem(const Line& line) {
    return Format("There is no boost item {0} yet", BoostItems{line.Int()});
}

Answer AddRaidBox(const Line& line) {
    constexpr double kFirstBox = 100;  // the command counts from 0, and RaidBossGachaBox from 100
    return Format("There is no raid box {0} yet", RaidBossGachaBox{engine::ToInt(line.Int() + kFirstBox)});
}

// The gacha level: with a higher one, boxes guarantee more of the rare cards.
Answer SetGachaLevel(const Line& line) {
    if (line.Int() < 1 || line.Int() > kMostGachaLevel)
        return OutOfRange("The gacha level", 1, kMostGachaLevel);
    BoxGachaManager::PlayerGachaLevel.Set(line.Int());
    return Format("Gacha Level Now: {0}", line.Int());
}

// The next boxes then count as the first ones again, which contain more good cards (see ListGuarantees).
Answer ResetBoxOpenCount(const Line&) {
    BoxGachaManager::ResetBoxOpenCount();
    return "Reset box open count";
}

// A free box of cards, as the shop sells it.
BoxItemData ShopBox(int id) {
    constexpr int kPlayersLevel = 0;  // the box fits the player's present gacha level
    return BoxGachaManager::GenerateNewBoxData(id, /*price=*/0, BoxEarnLocation::SHOP, kPlayersLevel);
}

// Opens one box after the other, each as soon as the map is free again.
void OpenBoxesOnMap(int id, int count) {
    const auto timer = std::make_shared<engine::Subscription>();
    const auto boxesLeft = std::make_shared<int>(count);
    *timer = engine::Timer::Every(kSecondsBetweenBoxes, [id, boxesLeft, timer] {
        if (!GUIManager::instance()->IsCurrentView<Screen_WorldMapView>() || GUIManager::HasPopup()) return;
        BoxGachaManager::OpenAtOnce(ShopBox(id));
        --*boxesLeft;
        if (*boxesLeft == 0) timer->Dispose();
    });
}

// "-getbox 5" opens box 5 at once, and "-getbox 5 3" opens three of them on the map.
Answer GetBox(const Line& line) {
    const bool hasBadCount = line.Size() == 3 && !engine::ParseInt(line.Text(2));
    if (line.Size() > 3 || line.Int() < 1 || hasBadCount) return {};
    const BoxItemData box = ShopBox(line.Int());  // fails here for an unknown id, and not later in the timer
    if (line.Size() == 2)
        BoxGachaManager::OpenAtOnce(box);
    else if (line.Int(2) > 0)
        OpenBoxesOnMap(line.Int(), line.Int(2));
    return "Get box ";
}

// Lists for each kind of box how many uncommon, rare and legendary cards the next box contains at least. The
// first boxes of a kind contain more of them.
Answer ListGuarantees(const Line&) {
    ConfigManager& tables = *ConfigManager::instance();
    Answer lines;
    for (const auto* first : tables.configBoxGuaranteeCardFirstOpenTimes()->records) {
        const ConfigBoxDetailRecord* row = tables.ConfigBoxDetail()->GetRecordByBoxType(first->BoxType);
        if (!row) throw engine::Error(Format("there is no box {0}", first->BoxType));
        const BoxItemData box = ShopBox(row->id);
        // Despite its name, `time` is how many boxes count as the first ones.
        const bool isEarly = BoxGachaManager::GetBoxOpenCount(first->BoxType) < first->time;
        const auto leastCards = [&](CardRarity rarity, int leastInFirstBoxes) {
            return std::max(box.Of(rarity).guarantee, isEarly ? leastInFirstBoxes : 0);
        };
        lines += Format("{0}: {1}, {2}, {3}\n", first->BoxType,
                        leastCards(CardRarity::Uncommon, first->uncommonGuarantee),
                        leastCards(CardRarity::Rare, first->rareGuarantee),
                        leastCards(CardRarity::Legendary, first->legendaryGuarantee));
    }
    return lines;
}

// ---- The supply box
// The supply box gives boosters for watched ads. "-supplybox get 1" gives booster 1, and "-supplybox lv 1 5"
// sets its level to 5. "clear 1" takes one booster away, "clearall" takes all, and "resetads 1" allows all
// ads of a day again.

// The booster whose number is the second argument.
Booster& NamedBooster(const Line& line) {
    const BoosterType kind{line.Int(2)};
    if (!IsOneOf(kind, BoosterManager::kKinds))
        throw engine::Error(Format("-supplybox: there is no booster {0}", kind));
    return BoosterManager::Of(kind);
}

Answer ChangeBoosters(const Line& line) {
    const std::string& action = line.Text(1);
    if (action == "clearall") {
        for (const BoosterType kind : BoosterManager::kKinds) BoosterManager::Of(kind).RemainItems = 0;
        return "Clear all booster";
    }
    if (action == "clear") {
        Booster& booster = NamedBooster(line);
        if (booster.RemainItems < 1) return Format("Fail! No booster {0} left", booster.BoosterType);
        --booster.RemainItems;
        return Format("Clear 1 booster {0}", booster.BoosterType);
    }
    if (action == "get") {
        const BoosterType kind = NamedBooster(line).BoosterType;
        SupplyBox::OnWatchAdsDone(kind);
        return Format("Get booster {0}", kind);
    }
    if (action == "resetads") {
        Booster& booster = NamedBooster(line);
        booster.RemainAds = booster.Row().MaxPerDay;
        return Format("Reset ads booster {0}", booster.BoosterType);
    }
    if (action == "lv") {
        Booster& booster = NamedBooster(line);
        const auto levels =
            ConfigManager::instance()->configSupplyBox()->GetConfigByBoosterType(booster.BoosterType);
        const int level = line.Int(3), last = static_cast<int>(levels.size());
        if (level < 1 || level > last) return OutOfRange("The booster's level", 1, last);
        booster.Lv = level;
        return Format("Set booster {0} to level {1}", booster.BoosterType, level);
    }
    return {};
}

Answer ChangeSupplyBox(const Line& line) {
    const Answer answer = ChangeBoosters(line);
    BoosterManager::Save();
    return answer;
}

}  // namespace

Family Possessions() {
    using enum Rule;
    using enum Count;
    return {
        {"-addcash", {Lenient}, AddCash},
        {"-addgold", {Lenient}, AddGold},
        {"-resetcash", {}, ResetCash},
        {"-resetgold", {}, ResetGold},
        {"-addcoin", {Sentinel}, AddCoins, AtLeast},
        {"-addtoken", {Sentinel}, AddTokens, AtLeast},
        {"-addhijackticket", {Sentinel}, AddHijackTickets, AtLeast},
        {"-addraidbossticket", {Sentinel}, AddRaidTickets, AtLeast},
        {"-addluckyspinnerticket", {Sentinel}, AddSpinnerTickets, AtLeast},
        {"-addwheeloffortuneticket", {Guarded}, AddWheelTickets, AtLeast},
        {"-add_spinner_ads",
         {Lenient},
         [](const Line& line) { return AddSpins(LuckySpinnerManager::AdsSpins, line); }},
        {"-add_spinner_free",
         {Lenient},
         [](const Line& line) { return AddSpins(LuckySpinnerManager::FreeSpins, line); }},
        {"-afkadd", {Guarded}, AddAfkMinutes, Exactly},
        {"-db", {Guarded}, MoveDailyBonus},
        {"-lcp", {Guarded}, AddLegacyProgress, Exactly},
        {"-completequest", {}, CompleteQuests},
        {"-addboost", {Strict, Strict}, AddBoostItem, AtLeast, "Wrong params!"},
        {"-addbox", {Strict, Strict}, AddRaidBox},
        {"-gachalv", {Lenient}, SetGachaLevel},
        {"-resetboxopencount", {}, ResetBoxOpenCount},
        {"-getbox", {Guarded}, GetBox, AtLeast},
        {"-boxguarantee", {}, ListGuarantees},
        {"-supplybox", {Text}, ChangeSupplyBox},
    };
}

}  // namespace Orvale::Commands
