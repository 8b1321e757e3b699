#include "meta/power/power_calculate.h"

#include <cmath>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_skin_collection.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_power_calculate.h"
#include "engine/core/contain.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

DESCRIBE(PowerCalculateData, BaseRankPower, BaseGunBonusPerOne, BaseSkinBonusPerOne,
         BaseSkinCollectionBonusPerOne, BaseCardBonusPerOne, dicGunPowerCaches, dicSkinPowerCaches,
         dicSkinCollectionPowerCaches, dicCardPowerCaches)

namespace {

double ToThousandths(double value) { return engine::RoundToEven(value * 1000) / 1000; }

const char* PowerKey() {
    return EventShortTimeController::IsInSpecialSpace() ? PowerCalculate::EST_PREF_KEY
                                                        : PowerCalculate::PREF_KEY;
}

float PowerShareOf(std::string_view gun, int skin) {
    const WeaponSkinRecord* record = ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, skin);
    return record ? record->bonusDPSPercentage : 0;
}

PowerCalculateData PowerOfPossessions() {
    PowerCalculateData data;
    DSystem& system = *DSystem::instance();
    for (const auto& [gun, level] : system.userData->Inventory()) {
        const std::string name = ConfigManager::instance()->configItem()->GetPicNameFromID(gun);
        data.BaseGunBonusPerOne += PowerShareOf(name, 0);
        data.dicGunPowerCaches[std::to_string(gun)] =
            1;  // or the one that he is just getting would count twice
        for (const auto& [index, skin] : ConfigManager::instance()->configItemSkin()->GetSkinRecords(name))
            if (index >= 1 && system.isOwnedGunSkin(name, index))
                data.BaseSkinBonusPerOne += skin->bonusDPSPercentage;
    }
    data.BaseGunBonusPerOne = ToThousandths(data.BaseGunBonusPerOne);
    data.BaseSkinBonusPerOne = ToThousandths(data.BaseSkinBonusPerOne);
    return data;
}

}  // namespace

PowerCalculate::PowerCalculate(const PowerCalculateData& data)
    : powerCalculateData(data), EST_powerCalculateData(data), isPlayers(false) {
    ReadPoolWidths();
}

PowerCalculateData& PowerCalculate::Data() {
    return EventShortTimeController::IsInSpecialSpace() ? EST_powerCalculateData : powerCalculateData;
}

// What can't be read is counted anew.
void PowerCalculate::LoadData() {
    const std::string stored = engine::SettingsStore::GetText(PowerKey());
    Data() = {};
    if (stored.empty() || stored == "null" ||
        !engine::Contain(nullptr, [&] { engine::FromJson(Data(), stored); }))
        Data() = PowerOfPossessions();
    ReadPoolWidths();
}

void PowerCalculate::ReadPoolWidths() {
    const auto width = [](std::string_view pool) {
        const auto* row = ConfigManager::instance()->ConfigPowerCalculate()->GetConfigById(pool);
        return row ? row->ValPerOne : 0;
    };
    gunPoolValPerOne = width("Gun");
    skinPoolValPerOne = width("Skin");
    skinCollectionPoolValPerOne = width("SkinCollection");
    cardPoolValPerOne = width("Card");
}

// After a failed load the record is a blank one, and what is stored belongs to the real one.
void PowerCalculate::SaveData() {
    if (!isPlayers || !DSystem::instance()->isDataLoadOK) return;
    engine::SettingsStore::SetText(PowerKey(), engine::ToJson(Data()));
    engine::SettingsStore::Flush();
}

void PowerCalculate::SetRankPower(double power) {
    if (std::exchange(Data().BaseRankPower, power) != power) SaveData();
}

void PowerCalculate::CountOnce(PowerCalculateData::Counted& counted, const std::string& key, double& sum,
                               double bonus) {
    if (std::exchange(counted[key], 1)) return;
    sum = ToThousandths(sum + bonus);
    SaveData();
}

void PowerCalculate::AddNewGun(int gunId) {
    const std::string name = ConfigManager::instance()->configItem()->GetPicNameFromID(gunId);
    CountOnce(Data().dicGunPowerCaches, std::to_string(gunId), Data().BaseGunBonusPerOne,
              PowerShareOf(name, 0));
}

void PowerCalculate::AddNewSkin(const std::string& gunName, int skinIndex) {
    if (DSystem::instance()->isOwnedGunSkin(gunName, skinIndex)) return;
    CountOnce(Data().dicSkinPowerCaches, engine::Format("{0}_{1}", gunName, skinIndex),
              Data().BaseSkinBonusPerOne, PowerShareOf(gunName, skinIndex));
}

void PowerCalculate::AddNewSkinCollection(int id) {
    if (const auto* collection = ConfigManager::instance()->ConfigSkinCollection()->GetConfigById(id))
        CountOnce(Data().dicSkinCollectionPowerCaches, std::to_string(id),
                  Data().BaseSkinCollectionBonusPerOne, collection->Bonus);
}

void PowerCalculate::AddNewCard(int cardId, int level) {
    if (const auto* card = ConfigManager::instance()->Base_ConfigCard()->GetConfigById(cardId))
        CountOnce(Data().dicCardPowerCaches, engine::Format("{0}_{1}", cardId, level),
                  Data().BaseCardBonusPerOne, card->GetPowerIncreaseBy(level) * 0.01f);
}

double PowerCalculate::PoolFactor(float width, double sum) {
    if (width <= 0) return sum + 1;
    return std::pow(static_cast<double>(1 + width), engine::ToInt(sum / width)) *
           (std::fmod(sum, static_cast<double>(width)) + 1);
}

double PowerCalculate::GetFinalPower() {
    const PowerCalculateData& data = Data();
    return data.BaseRankPower * PoolFactor(gunPoolValPerOne, data.BaseGunBonusPerOne) *
           PoolFactor(skinPoolValPerOne, data.BaseSkinBonusPerOne) *
           PoolFactor(skinCollectionPoolValPerOne, data.BaseSkinCollectionBonusPerOne) *
           PoolFactor(cardPoolValPerOne, data.BaseCardBonusPerOne);
}

double PowerCalculate::Preview(float width, double sum, double bonus) {
    const double power = GetFinalPower();
    return WithCards(power / PoolFactor(width, sum) * PoolFactor(width, ToThousandths(sum + bonus)) - power);
}

}  // namespace Orvale
