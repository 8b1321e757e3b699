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

// An empty cell counts as the text beside its field. 999999999 means no limit.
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

// A value that depends on the level of a card, such as its effect or the copies that the next level costs. A
// table has the name of the formula and its four parameters. A level above `maxLevel` counts as `maxLevel`.
struct CardGrowth {
    std::string_view formula;
    float p1, p2, p3, p4, maxLevel;

    // 0 if the formula has another name. Only the last formula computes in double precision.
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

// One of the values X, Y and Z of a card. They can't use the logistic formula, which is only for rarities.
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
    if (level < 1) return 0;  // the player doesn't have the card
    const CardGrowth power{calculationPower, paramPower1, paramPower2,
                           paramPower3,      paramPower4, MaxLevelPower};
    constexpr int kDecimals = 2;
    return RoundTo(power.At(level), kDecimals);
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
    // Despite its name, IsUnlocked returns what the player has to do for a locked card. The text is empty if
    // the card is unlocked.
    return FindAll([&](const auto& card) { return cards->IsUnlocked(card).empty(); });
}

ConfigCard::Cards ConfigCard::GetCardsUnlockAtMission(int battleInfoID) const {
    return FindAll([&](const auto& card) { return card.MissionUnlock == battleInfoID; });
}

ConfigCardRecord* ConfigCard::GetRandomCardRecordByRarity(CardRarity cardRarity, const Cards& lstCf) const {
    const int lastWonMission = GameHub::instance()->userData->HighestMissionWonId();
    Cards candidates;
    std::ranges::copy_if(lstCf, std::back_inserter(candidates), [&](const ConfigCardRecord* card) {
        return card->CardRarity == cardRarity && card->MissionUnlock <= lastWonMission;
    });
    return ZURExtensions::ListExtensions::RandomElement(candidates.empty() ? lstCf : candidates);
}

// The card comes from the table that the game uses now, which is not always this one: the short-time event
// has a table of its own.
std::string ConfigCard::GetDesc(int cardID, int cardLevel) const {
    const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(cardID);
    if (!card) throw engine::Error(engine::Format("there is no card {0}", cardID));
    return CardText(card->DescriptionID,
                    {card->GetValueX(cardLevel), card->GetValueY(cardLevel), card->GetValueZ(cardLevel)});
}

}  // namespace Orvale
