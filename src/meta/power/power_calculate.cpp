#include "meta/power/power_calculate.h"

#include <cmath>

#include <algorithm>
#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_skin_collection.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_power_calculate.h"
#include "engine/core/log.h"
#include "engine/core/newer_records.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "meta/skins/skin_collection_controller.h"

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

constexpr int kGunWithoutSkin = 0;  // the row of the skin table that has the bonus of the gun itself

// What a gun or a skin adds to the player's power.
float PowerShareOf(std::string_view gun, int skin) {
    const WeaponSkinRecord* record = ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, skin);
    return record ? record->bonusDPSPercentage : 0;
}

// The sums of bonuses, one for each kind of thing that adds power.
constexpr double PowerCalculateData::*kPowerSums[] = {
    &PowerCalculateData::BaseGunBonusPerOne, &PowerCalculateData::BaseSkinBonusPerOne,
    &PowerCalculateData::BaseSkinCollectionBonusPerOne, &PowerCalculateData::BaseCardBonusPerOne};

// False if nothing is stored, or if the text is damaged.
bool ReadPower(PowerCalculateData& data, const std::string& stored) {
    if (stored.empty() || stored == "null") return false;
    const engine::NewerRecords skipUnknown;  // a newer version may have stored further fields
    try {
        engine::FromJson(data, stored);
    } catch (const engine::Error& error) {
        engine::log::Warning(std::string("the stored power can't be read and is calculated again: ") +
                             error.what());
        return false;
    }
    return std::ranges::all_of(kPowerSums,
                               [&](auto sum) { return std::isfinite(data.*sum) && data.*sum >= 0; });
}

// Adds the bonus of a thing to its sum, unless the thing has been counted before.
void CountOnce(PowerCalculateData::Counted& counted, const std::string& key, double& sum, double bonus) {
    const bool wasCounted = std::exchange(counted[key], 1) != 0;
    if (wasCounted) return;
    sum = ToThousandths(sum + bonus);
    DSystem::instance()->isGameResourceChanged = true;  // lets the next SaveGame save
}

}  // namespace

PowerCalculate::PowerCalculate(const PowerCalculateData& data, CardLevels cards)
    : powerCalculateData(data), EST_powerCalculateData(data), dicCardInfo(std::move(cards)) {
    ReadPoolWidths();
}

PowerCalculateData& PowerCalculate::Data() {
    return EventShortTimeController::IsInSpecialSpace() ? EST_powerCalculateData : powerCalculateData;
}

// Skins also count if the player lacks their gun. AddNewSkin does the same.
PowerCalculateData PowerCalculate::OfPossessions() {
    PowerCalculateData data;
    const DSystem& system = *DSystem::instance();
    for (const auto& [gun, level] : system.userData->Inventory()) {
        data.BaseGunBonusPerOne +=
            PowerShareOf(ConfigManager::instance()->configItem()->GetPicNameFromID(gun), kGunWithoutSkin);
        data.dicGunPowerCaches[std::to_string(gun)] = 1;
    }
    for (const auto& [name, skin] : ConfigManager::instance()->configItemSkin()->dicRecords)
        if (skin->index >= 1 && system.isOwnedGunSkin(skin->picName, skin->index))
            data.BaseSkinBonusPerOne += skin->bonusDPSPercentage;
    if (SkinCollectionController::Instance)
        data.BaseSkinCollectionBonusPerOne = SkinCollectionController::Instance->TotalBonus();
    if (const auto& cards = CardSystemController::Instance())
        data.BaseCardBonusPerOne = cards->CardPowerBonusPercent();
    for (const auto sum : kPowerSums) data.*sum = ToThousandths(data.*sum);
    return data;
}

void PowerCalculate::LoadData() {
    loadedKey = PowerKey();
    Data() = {};
    if (!ReadPower(Data(), engine::SettingsStore::GetText(loadedKey))) Data() = OfPossessions();
    ReadPoolWidths();
}

void PowerCalculate::SaveData() {
    // When the player has just entered or left the Outbreak, Data() is not loaded yet and must not be stored.
    const bool isLoaded = loadedKey == PowerKey();
    if (isLoaded) engine::SettingsStore::SetText(loadedKey, engine::ToJson(Data()));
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

void PowerCalculate::AddNewGun(int gunId) {
    const std::string name = ConfigManager::instance()->configItem()->GetPicNameFromID(gunId);
    CountOnce(Data().dicGunPowerCaches, std::to_string(gunId), Data().BaseGunBonusPerOne,
              PowerShareOf(name, kGunWithoutSkin));
}

void PowerCalculate::AddNewSkin(const std::string& gunName, int skinIndex) {
    if (DSystem::instance()->isOwnedGunSkin(gunName, skinIndex)) return;  // has been counted already
    CountOnce(Data().dicSkinPowerCaches, engine::Format("{0}_{1}", gunName, skinIndex),
              Data().BaseSkinBonusPerOne, PowerShareOf(gunName, skinIndex));
}

void PowerCalculate::AddNewSkinCollection(int id) {
    if (const auto* collection = ConfigManager::instance()->ConfigSkinCollection()->GetConfigById(id))
        CountOnce(Data().dicSkinCollectionPowerCaches, std::to_string(id),
                  Data().BaseSkinCollectionBonusPerOne, collection->Bonus);
}

// Each new level of a card counts as a thing of its own. The table gives its bonus in per cent.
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

double PowerCalculate::GetAllCardsPowerPerOne() const {
    if (dicCardInfo) return CardShareOf(*dicCardInfo);
    CardLevels levels;
    if (const auto& cards = CardSystemController::Instance())
        for (const auto& [id, card] : cards->DicActiveCard()) levels[id] = card.Level;
    return CardShareOf(levels);
}

// `ownSum` is the sum of the bonus's own kind, which is left out.
double PowerCalculate::ItemPower(double PowerCalculateData::*ownSum, double bonus) {
    double power = Data().BaseRankPower * bonus;
    for (const auto sum : kPowerSums)
        if (sum != ownSum) power *= 1 + Data().*sum;
    return power;
}

double PowerCalculate::GetItemPowerGun(double bonus) {
    return ItemPower(&PowerCalculateData::BaseGunBonusPerOne, bonus);
}
double PowerCalculate::GetItemPowerSkin(double bonus) {
    return ItemPower(&PowerCalculateData::BaseSkinBonusPerOne, bonus);
}
double PowerCalculate::GetItemPowerSkinCollection(double bonus) {
    return ItemPower(&PowerCalculateData::BaseSkinCollectionBonusPerOne, bonus);
}
double PowerCalculate::GetItemPowerCard(double bonus) {
    return ItemPower(&PowerCalculateData::BaseCardBonusPerOne, bonus);
}

double PowerCalculate::Preview(float width, double sum, double bonus) {
    const double power = GetFinalPower();
    const double newSum = ToThousandths(sum + bonus);
    return WithCards(power / PoolFactor(width, sum) * PoolFactor(width, newSum) - power);
}

}  // namespace Orvale
