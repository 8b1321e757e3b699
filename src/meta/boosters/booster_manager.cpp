#include "meta/boosters/booster_manager.h"

#include <algorithm>
#include <set>

#include "config/config_manager.h"
#include "config/tables/gear/config_supply_box.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/save/time_shift.h"
#include "game/trade.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/server_config_manager.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

namespace {

constexpr StoredJson<BoosterManager::Boosters> kStoredBoosters{{"dic_booster"}};

struct BoosterState {
    std::map<Space, BoosterManager::Boosters> bySpace;  // each from its first use on
    std::set<BoosterType> inBattle;
    std::map<BoosterType, DateTime> boosterTimeExtend;  // when the ad began
};
engine::PerRun<BoosterState> boosterState;

ConfigSupplyBox& BoosterLevels() { return *ConfigManager::instance()->configSupplyBox(); }
int LevelCountOf(BoosterType kind) {
    return static_cast<int>(BoosterLevels().GetConfigByBoosterType(kind).size());
}
DateTime BoosterNow() { return ServerConfigManager::instance()->Now(); }

Space BoosterSpace(Space space) {
    if (space != Space::Current) return space;
    return EventShortTimeController::IsInSpecialSpace() ? Space::Event : Space::Normal;
}

std::optional<DateTime> BoosterToday() {
    return ServerConfigManager::instance()->HaveServerTime ? std::optional(BoosterNow().Date())
                                                           : std::nullopt;
}

void GiveClaimsOfTheDay(Booster& booster) {
    booster.NewDay = BoosterToday();
    booster.RemainFree = 1;
    booster.RemainAds = booster.Level().MaxPerDay;
}

// The table may have changed since the record was written.
void FollowLevels(Booster& booster) {
    const int last = LevelCountOf(booster.BoosterType);
    booster.Lv = std::clamp(booster.Lv, 1, last);
    if (booster.UpgradeProgress >= booster.Level().UpgradePoints) {
        booster.Lv = std::min(booster.Lv + 1, last);
        booster.UpgradeProgress = 0;
    }
    booster.Value = booster.Level().Value;
    booster.Duration = booster.Level().Duration;
}

}  // namespace

// ---- One booster

const ConfigSupplyBoxRecord& Booster::Level() const {
    return *BoosterLevels().GetConfigByBoosterType(BoosterType, Lv);
}
bool Booster::IsAtLastLevel() const { return Lv >= LevelCountOf(BoosterType); }
bool Booster::IsFull() const { return RemainItems >= Level().BoosterNum; }

int Booster::SecondsLeft() const {
    if (RemainItems < 1 || !TimeDisappear) return 0;
    return std::max(engine::ToInt((*TimeDisappear - BoosterNow()).TotalSeconds()), 0);
}

void ReadValue(Booster& booster, const engine::Value& stored) {
    const auto read = [&](const char* name, auto& field) {
        if (const engine::Value* member = stored.Find(name)) engine::detail::Read(field, *member, nullptr);
    };
    const auto date = [&](const char* name) -> std::optional<DateTime> {
        const engine::Value* member = stored.Find(name);
        return member && member->IsText() ? DateTime::Parse(member->AsText()) : std::nullopt;
    };
    read("Lv", booster.Lv);
    read("RemainItems", booster.RemainItems);
    read("UpgradeProgress", booster.UpgradeProgress);
    read("RemainFree", booster.RemainFree);
    read("RemainAds", booster.RemainAds);
    booster.TimeDisappear = date("TimeDisappear");
    booster.NewDay = date("NewDay");
}

engine::Value WriteValue(const Booster& booster) {
    const auto date = [](const std::optional<DateTime>& when) {
        return when ? engine::Value(when->ToText("o")) : engine::Value();
    };
    return engine::Value::Members{{"BoosterType", static_cast<int>(booster.BoosterType)},
                                  {"Lv", booster.Lv},
                                  {"Value", engine::detail::Write(booster.Value)},
                                  {"RemainItems", booster.RemainItems},
                                  {"UpgradeProgress", booster.UpgradeProgress},
                                  {"RemainFree", booster.RemainFree},
                                  {"RemainAds", booster.RemainAds},
                                  {"Duration", engine::detail::Write(booster.Duration)},
                                  {"TimeDisappear", date(booster.TimeDisappear)},
                                  {"NewDay", date(booster.NewDay)}};
}

// ---- The set

BoosterManager::Boosters& BoosterManager::DicBooster(Space space) {
    space = BoosterSpace(space);
    if (!boosterState->bySpace.contains(space)) SetDicBooster(kStoredBoosters.Get(space), space);
    Boosters& boosters = boosterState->bySpace[space];
    const auto today = BoosterToday();
    for (auto& [name, booster] : boosters) {
        if (!today || (booster.NewDay && *booster.NewDay >= *today)) continue;
        GiveClaimsOfTheDay(booster);
        Save();
    }
    return boosters;
}

void BoosterManager::SetDicBooster(Boosters boosters, Space space) {
    Boosters& kept = boosterState->bySpace[BoosterSpace(space)];
    for (const BoosterType kind : kKinds) {
        const std::string name(engine::ToText(kind));
        const bool isNew = !boosters.contains(name);
        Booster& booster = kept[name] = boosters[name];
        booster.BoosterType = kind;
        FollowLevels(booster);
        if (isNew) GiveClaimsOfTheDay(booster);
    }
    Save();
}

Booster& BoosterManager::Of(BoosterType kind) { return DicBooster().at(std::string(engine::ToText(kind))); }

void BoosterManager::Save() {
    for (const auto& [space, boosters] : boosterState->bySpace) kStoredBoosters.Set(boosters, space);
}

void BoosterManager::ShiftStoredTimes(const TimeShift& shift, Space space) {
    Boosters stored = kStoredBoosters.Get(space);
    if (stored.empty()) return;
    for (auto& [name, booster] : stored) shift.Apply(booster.TimeDisappear);
    kStoredBoosters.Set(stored, space);
    boosterState->bySpace.erase(space);
}

std::string BoosterManager::ToString() {
    std::string text;
    for (const BoosterType kind : kKinds)
        text += engine::Format("{0} {1:0.##}% ", kind, GetValue(kind) * 100);
    return text;
}

float BoosterManager::ActiveValue(BoosterType kind) { return Of(kind).RemainItems > 0 ? Of(kind).Value : 0; }

// ---- Claims

bool BoosterManager::Claim(BoosterType kind, Payment payment) {
    Booster& booster = Of(kind);
    int& claims = payment == Payment::Free ? booster.RemainFree : booster.RemainAds;
    return Trade{.allowed = [&] { return claims > 0; }}.Make([&] {
        --claims;
        ++booster.UpgradeProgress;
        FollowLevels(booster);
        booster.RemainItems = booster.Level().BoosterNum;
        booster.TimeDisappear = BoosterNow() + TimeSpan::FromSeconds(60.0 * booster.Duration);
        Save();
    });
}

bool BoosterManager::EndPassedWindows() {
    bool hasEnded = false;
    for (auto& [name, booster] : DicBooster()) {
        if (!booster.TimeDisappear || BoosterNow() <= *booster.TimeDisappear) continue;
        if (boosterState->boosterTimeExtend.contains(booster.BoosterType)) continue;
        booster.RemainItems = 0;
        booster.TimeDisappear.reset();
        hasEnded = true;
    }
    if (hasEnded) Save();
    return hasEnded;
}

void BoosterManager::ResetAds() {
    for (auto& [name, booster] : DicBooster()) {
        booster.RemainItems = 0;
        booster.RemainAds = booster.Level().MaxPerDay;
    }
}

// ---- Battles

void BoosterManager::OnStartGame() {
    boosterState->inBattle.clear();
    for (const BoosterType kind : {BoosterType::Damage, BoosterType::Ammo}) {
        if (Of(kind).RemainItems < 1) continue;
        boosterState->inBattle.insert(kind);
        Consume(kind);
    }
    if (!boosterState->inBattle.empty()) engine::SettingsStore::Flush();
}

bool BoosterManager::IsInBattle(BoosterType kind) { return boosterState->inBattle.contains(kind); }
void BoosterManager::OnBackOnMap() { boosterState->inBattle.clear(); }

void BoosterManager::Consume(BoosterType kind) {
    if (Of(kind).RemainItems < 1) return;
    --Of(kind).RemainItems;
    Save();
}

// ---- Ads

void BoosterManager::FreezeBoosterTime() {
    boosterState->boosterTimeExtend.clear();
    for (const BoosterType kind : kKinds)
        if (const auto end = Of(kind).TimeDisappear; end && *end > BoosterNow())
            boosterState->boosterTimeExtend[kind] = BoosterNow();
}

void BoosterManager::ExtendBoosterTime() {
    for (const auto& [kind, since] : std::exchange(boosterState->boosterTimeExtend, {})) {
        if (auto& end = Of(kind).TimeDisappear) *end = *end + (BoosterNow() - since);
        Save();
    }
}

}  // namespace Orvale
