#include "meta/boosters/booster.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/gear/config_supply_box.h"
#include "game/server_config_manager.h"

namespace Orvale {

using engine::DateTime;

int Booster::LevelCount(Orvale::BoosterType kind) {
    return static_cast<int>(
        ConfigManager::instance()->configSupplyBox()->GetConfigByBoosterType(kind).size());
}

const ConfigSupplyBoxRecord& Booster::Row() const {
    return *ConfigManager::instance()->configSupplyBox()->GetConfigByBoosterType(BoosterType, Lv);
}
bool Booster::IsAtLastLevel() const { return Lv >= LevelCount(BoosterType); }
bool Booster::IsFull() const { return RemainItems >= Row().BoosterNum; }

int Booster::SecondsLeft() const {
    if (RemainItems < 1 || !TimeDisappear) return 0;
    return std::max(engine::ToInt((*TimeDisappear - ServerConfigManager::instance()->Now()).TotalSeconds()),
                    0);
}

// Reads a saved booster. A field that is missing keeps its default. A `finder` would look up objects of a
// scene, which a booster doesn't refer to.
void ReadValue(Booster& booster, const engine::Value& stored) {
    const auto read = [&](const char* name, auto& field) {
        if (const engine::Value* member = stored.Find(name))
            engine::detail::Read(field, *member, /*finder=*/nullptr);
    };
    const auto date = [&](const char* name) -> std::optional<DateTime> {
        const engine::Value* member = stored.Find(name);
        return member && member->IsText() ? DateTime::Parse(member->AsText()) : std::nullopt;
    };
    read("BoosterType", booster.BoosterType);
    read("Lv", booster.Lv);
    read("Value", booster.Value);
    read("Duration", booster.Duration);
    read("RemainItems", booster.RemainItems);
    read("UpgradeProgress", booster.UpgradeProgress);
    read("RemainFree", booster.RemainFree);
    read("RemainAds", booster.RemainAds);
    booster.TimeDisappear = date("TimeDisappear");
    booster.NewDay = date("NewDay");
}

engine::Value WriteValue(const Booster& booster) {
    const auto date = [](const std::optional<DateTime>& when) {
        // "o" means the ISO 8601 format.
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

}  // namespace Orvale
