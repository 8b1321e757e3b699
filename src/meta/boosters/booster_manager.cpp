#include "meta/boosters/booster_manager.h"

#include <algorithm>
#include <set>

#include "config/tables/gear/config_supply_box.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/save/time_shift.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

namespace {

constexpr StoredJson<BoosterManager::Boosters> kStoredBoosters{{"dic_booster"}};

struct BoosterState {
    // The boosters of the normal game and of the event. Each set is loaded when it is first used.
    std::map<Space, BoosterManager::Boosters> bySpace;
    bool isInBattle = false;         // stays true until the player is back on the map
    std::set<BoosterType> inBattle;  // the kinds that gave a charge for the current battle
    // When the present ad began, for each booster whose charges can expire during it. Empty without an ad.
    std::map<BoosterType, DateTime> boosterTimeExtend;
};
engine::PerRun<BoosterState> boosterState;

DateTime BoosterNow() { return ServerConfigManager::instance()->Now(); }

// Normal or Event, also for Current.
Space BoosterSpace(Space space) { return MeansEvent(space) ? Space::Event : Space::Normal; }

// The server's date, if the server has told the time.
std::optional<DateTime> BoosterToday() {
    return ServerConfigManager::instance()->HaveServerTime ? std::optional(BoosterNow().Date())
                                                           : std::nullopt;
}

// Whether the time of the booster's charges is over.
bool HasPassed(const Booster& booster) {
    return booster.TimeDisappear && BoosterNow() > *booster.TimeDisappear;
}

void GiveClaimsOfTheDay(Booster& booster) {
    booster.NewDay = BoosterToday();
    booster.RemainFree = 1;
    booster.RemainAds = booster.Row().MaxPerDay;
}

// Corrects times that were saved while a clock was ahead: a day after today becomes today, and charges last
// no longer than those of a new claim. Gives true if something was corrected. Call this only when the server
// has told the time.
bool MendTimes(Booster& booster) {
    const DateTime latestEnd = BoosterNow() + TimeSpan::FromSeconds(60.0 * booster.Duration);
    const bool isDayAhead = booster.NewDay && *booster.NewDay > *BoosterToday();
    const bool isEndAhead = booster.TimeDisappear && *booster.TimeDisappear > latestEnd;
    if (isDayAhead) booster.NewDay = BoosterToday();
    if (isEndAhead) booster.TimeDisappear = latestEnd;
    return isDayAhead || isEndAhead;
}

// Raises the level after enough claims, and takes over the values of the level's row. A saved booster needs
// this too, because an update may have changed the table.
void FollowLevels(Booster& booster) {
    const int last = Booster::LevelCount(booster.BoosterType);
    booster.Lv = std::clamp(booster.Lv, 1, last);
    if (booster.UpgradeProgress >= booster.Row().UpgradePoints) {
        booster.Lv = std::min(booster.Lv + 1, last);
        booster.UpgradeProgress = 0;
    }
    booster.Value = booster.Row().Value;
    booster.Duration = booster.Row().Duration;
}

// The stored boosters, with new ones for the kinds that are missing.
BoosterManager::Boosters OfEachKind(BoosterManager::Boosters stored) {
    BoosterManager::Boosters boosters;
    for (const BoosterType kind : BoosterManager::kKinds) {
        if (Booster::LevelCount(kind) == 0) continue;
        const std::string name(engine::ToText(kind));
        const bool isNew = !stored.contains(name);
        Booster& booster = boosters[name];
        booster = stored[name];
        booster.BoosterType = kind;
        FollowLevels(booster);
        if (isNew) GiveClaimsOfTheDay(booster);
    }
    return boosters;
}

}  // namespace

BoosterManager::Boosters& BoosterManager::DicBooster(Space space) {
    space = BoosterSpace(space);
    if (!boosterState->bySpace.contains(space)) {
        boosterState->bySpace[space] = OfEachKind(kStoredBoosters.Get(space));
        Save();
    }
    Boosters& boosters = boosterState->bySpace[space];
    const auto today = BoosterToday();
    if (!today) return boosters;
    for (auto& [name, booster] : boosters) {
        const bool isMended = MendTimes(booster);
        const bool isNewDay = booster.NewDay != today;
        if (isNewDay) GiveClaimsOfTheDay(booster);
        if (isMended || isNewDay) Save();
    }
    return boosters;
}

void BoosterManager::SetDicBooster(Boosters boosters, Space space) {
    kStoredBoosters.Set(boosters, space);
    boosterState->bySpace.erase(BoosterSpace(space));
}

bool BoosterManager::Has(BoosterType kind) {
    return DicBooster().contains(std::string(engine::ToText(kind)));
}
Booster& BoosterManager::Of(BoosterType kind) { return DicBooster().at(std::string(engine::ToText(kind))); }

void BoosterManager::Save() {
    for (const auto& [space, boosters] : boosterState->bySpace) kStoredBoosters.Set(boosters, space);
}

void BoosterManager::ShiftStoredTimes(const TimeShift& shift, Space space) {
    Boosters stored = kStoredBoosters.Get(space);
    if (stored.empty()) return;
    // `NewDay` is a whole day without a time, so it is not converted.
    for (auto& [name, booster] : stored) shift.Apply(booster.TimeDisappear);
    kStoredBoosters.Set(stored, space);
    boosterState->bySpace.erase(space);
}

std::string BoosterManager::ToString() {
    std::string text;
    for (const BoosterType kind : kKinds)
        if (Has(kind)) text += engine::Format("{0} {1:0.##}% ", kind, GetValue(kind) * 100);
    return text;
}

// During a battle no charge expires. A booster that gave its last charge for this battle counts, too.
float BoosterManager::ActiveValue(BoosterType kind) {
    if (!Has(kind)) return 0;
    const Booster& booster = Of(kind);
    const bool hasCharge = booster.RemainItems > 0 && (boosterState->isInBattle || !HasPassed(booster));
    return hasCharge || IsInBattle(kind) ? booster.Value : 0;
}

// ---- Claims

bool BoosterManager::Claim(BoosterType kind, Payment payment) {
    Booster& booster = Of(kind);
    int& claims = payment == Payment::Free ? booster.RemainFree : booster.RemainAds;
    return Trade{.allowed = [&] { return claims > 0; }}.Make([&] {
        --claims;
        ++booster.UpgradeProgress;
        FollowLevels(booster);
        booster.RemainItems = booster.Row().BoosterNum;
        booster.TimeDisappear = BoosterNow() + TimeSpan::FromSeconds(60.0 * booster.Duration);
        Save();
    });
}

bool BoosterManager::EndPassedWindows() {
    bool hasEnded = false;
    for (auto& [name, booster] : DicBooster()) {
        if (!HasPassed(booster)) continue;
        const bool isFrozen = boosterState->boosterTimeExtend.contains(booster.BoosterType);
        if (isFrozen) continue;  // after the ad, the charges last longer
        booster.RemainItems = 0;
        booster.TimeDisappear.reset();
        hasEnded = true;
    }
    if (hasEnded) Save();
    return hasEnded;
}

// A booster that has all its charges can't be claimed. So this function also takes the charges away. It
// doesn't save anything.
void BoosterManager::ResetAds() {
    for (auto& [name, booster] : DicBooster()) {
        booster.RemainItems = 0;
        booster.RemainAds = booster.Row().MaxPerDay;
    }
}

// ---- Battles

void BoosterManager::OnStartGame() {
    EndPassedWindows();
    boosterState->isInBattle = true;
    boosterState->inBattle.clear();
    for (const BoosterType kind : {BoosterType::Damage, BoosterType::Ammo}) {
        if (!Has(kind) || Of(kind).RemainItems < 1) continue;
        boosterState->inBattle.insert(kind);
        Consume(kind);
    }
    // A player who ends the process in the middle of the battle doesn't get the charges back.
    if (!boosterState->inBattle.empty()) engine::SettingsStore::Flush();
}

bool BoosterManager::IsInBattle(BoosterType kind) { return boosterState->inBattle.contains(kind); }
void BoosterManager::OnBackOnMap() {
    boosterState->isInBattle = false;
    boosterState->inBattle.clear();
}

void BoosterManager::Consume(BoosterType kind) {
    if (!Has(kind) || Of(kind).RemainItems < 1) return;
    --Of(kind).RemainItems;
    Save();
}

// ---- Ads

void BoosterManager::FreezeBoosterTime() {
    boosterState->boosterTimeExtend.clear();
    for (const auto& [name, booster] : DicBooster())
        if (booster.TimeDisappear && *booster.TimeDisappear > BoosterNow())
            boosterState->boosterTimeExtend[booster.BoosterType] = BoosterNow();
}

void BoosterManager::ExtendBoosterTime() {
    for (const auto& [kind, since] : std::exchange(boosterState->boosterTimeExtend, {})) {
        if (auto& end = Of(kind).TimeDisappear) *end = *end + (BoosterNow() - since);
        Save();
    }
}

}  // namespace Orvale
