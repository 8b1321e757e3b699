#include "config/tables/cards/config_card.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "core/list_extensions.h"
#include "engine/core/error.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/card_text.h"

namespace Orvale {

DESCRIBE(ConfigCardRarityRecord, strCardRarity, calculationPower, paramPower1, paramPower2, paramPower3,
         paramPower4, (MaxLevelPower, "999999999"), calculationCardUpgrade, paramCardUpgrade1,
         paramCardUpgrade2, paramCardUpgrade3, paramCardUpgrade4, (MaxLevelCardUpgrade, "999999999"))
DESCRIBE(ConfigCardRecord, ID, Name, Image, strCardType, strCardRarity, strCardActiveTime, strCardStat,
         DescriptionID, DescriptionX, calculationX, paramX1, paramX2, paramX3, paramX4, UnitX, RoundX,
         (MaxValueX, "999999999"), DescriptionY, calculationY, paramY1, paramY2, paramY3, paramY4, UnitY,
         RoundY, (MaxValueY, "999999999"), DescriptionZ, calculationZ, paramZ1, paramZ2, paramZ3, paramZ4,
         UnitZ, RoundZ, (MaxValueZ, "999999999"), MissionUnlock, Cooldown)
CONFIG_TABLE(ConfigCardRarity)
CONFIG_TABLE(ConfigCard)

namespace {

// How something grows with a card's level. Single precision, but for the logistic curve.
struct CardGrowth {
    std::string_view formula;
    float p1, p2, p3, p4, maxLevel;

    double At(int cardLevel) const {
        const float level = cardLevel < 0 ? 0 : std::min(static_cast<float>(cardLevel), maxLevel);
        if (formula == ConfigCardRecord::LINEAR_FORMULA) return p1 + p2 * (level - 1);
        if (formula == ConfigCardRecord::PROGRESSION_FORMULA) return p1 + level * (p2 * (level - 1)) * 0.5f;
        if (formula == ConfigCardRecord::CEILINGPOWER_FORMULA)
            return p4 * std::pow(level / p3, 1 / (p1 + p2 * level / p3));
        if (formula == ConfigCardRecord::SIGMOIDLOGISTIC_FORMULA)
            return p1 / (1 + std::exp(double{-p2 * (level - p3)}));
        return 0;
    }
};

float RoundTo(double value, int decimals) {
    const double scale = std::pow(10.0, decimals);
    return static_cast<float>(engine::RoundToEven(value * scale) / scale);
}

float CardValue(const CardGrowth& growth, int decimals, int level) {
    if (growth.formula == ConfigCardRecord::SIGMOIDLOGISTIC_FORMULA) return 0;
    return RoundTo(growth.At(level), decimals);
}

}  // namespace

// ---- Rarities

void ConfigCardRarityRecord::ParseData() {
    CardRarity = engine::ParseEnum<Orvale::CardRarity>(strCardRarity);
}

float ConfigCardRarityRecord::GetPowerIncrease(int level) const {
    if (level < 1) return 0;
    const CardGrowth power{calculationPower, paramPower1, paramPower2,
                           paramPower3,      paramPower4, MaxLevelPower};
    return RoundTo(power.At(level), 2);
}

int ConfigCardRarityRecord::GetCardUpgrade(int level) const {
    const CardGrowth copies{calculationCardUpgrade, paramCardUpgrade1, paramCardUpgrade2,
                            paramCardUpgrade3,      paramCardUpgrade4, MaxLevelCardUpgrade};
    return engine::RoundToInt(copies.At(level));
}

ConfigCardRarityRecord* ConfigCardRarity::GetConfig(CardRarity cardRarity) const {
    return FindFirst([&](const auto& row) { return row.CardRarity == cardRarity; });
}

// ---- One card

void ConfigCardRecord::ParseData() {
    CardType = engine::ParseEnum<Orvale::CardType>(strCardType);
    CardRarity = engine::ParseEnum<Orvale::CardRarity>(strCardRarity);
    CardActiveTime = engine::ParseEnum<Orvale::CardActiveTime>(strCardActiveTime);
    CardStat = engine::ParseEnum<Orvale::CardStat>(strCardStat);
    configRarity = ConfigManager::instance()->ConfigCardRarity()->GetConfig(CardRarity);
}

const ConfigCardRarityRecord& ConfigCardRecord::Rarity() const {
    if (!configRarity) throw engine::Error(engine::Format("the rarity of card {0} has no row", ID));
    return *configRarity;
}

float ConfigCardRecord::GetValueX(int level) const {
    return CardValue({calculationX, paramX1, paramX2, paramX3, paramX4, MaxValueX}, RoundX, level);
}
float ConfigCardRecord::GetValueY(int level) const {
    return CardValue({calculationY, paramY1, paramY2, paramY3, paramY4, MaxValueY}, RoundY, level);
}
float ConfigCardRecord::GetValueZ(int level) const {
    return CardValue({calculationZ, paramZ1, paramZ2, paramZ3, paramZ4, MaxValueZ}, RoundZ, level);
}

// ---- All cards

void ConfigCard::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

ConfigCardRecord* ConfigCard::GetCardByStat(CardStat stat) const {
    return FindFirst([&](const auto& card) { return card.CardStat == stat; });
}

ConfigCard::Cards ConfigCard::GetAllUnlockedCard() const {
    const auto& cards = CardSystemController::Instance();
    return FindAll([&](const auto& card) { return cards->IsUnlocked(card).empty(); });
}

ConfigCard::Cards ConfigCard::GetCardsUnlockAtMission(int battleInfoID) const {
    return FindAll([&](const auto& card) { return card.MissionUnlock == battleInfoID; });
}

ConfigCardRecord* ConfigCard::GetRandomCardRecordByRarity(CardRarity cardRarity, const Cards& lstCf) const {
    const int won = GameHub::instance()->userData->HighestMissionWonId();
    Cards fitting;
    std::ranges::copy_if(lstCf, std::back_inserter(fitting), [&](const ConfigCardRecord* card) {
        return card->CardRarity == cardRarity && card->MissionUnlock <= won;
    });
    return ZURExtensions::ListExtensions::RandomElement(fitting.empty() ? lstCf : fitting);
}

std::string ConfigCard::GetDesc(int cardID, int cardLevel) const {
    const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(cardID);
    if (!card) throw engine::Error(engine::Format("there is no card {0}", cardID));
    return CardText(card->DescriptionID,
                    {card->GetValueX(cardLevel), card->GetValueY(cardLevel), card->GetValueZ(cardLevel)});
}

}  // namespace Orvale
