#include "meta/cards/screens/card_ui.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "engine/ui/palette.h"
#include "game/helpers/decimals.h"
#include "game/helpers/game_text.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/screens/card_info_view.h"
#include "terms/effect_id.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardUI, txtLevel, txtQuantity, txtMissionUnlock, imgProgress, progressHolder, imgIconUpgrade,
         imgTagNew, imgLock, imgSelected, OnClickCard)
DESCRIBE(CardUpgradeValue, Desc, ValueCur, ValueNext, Arrow)
DESCRIBE(CardStatUI, baseHead, awakenHead, upgradeValues, awakenValues)

namespace {

constexpr int kBaseValuesText = 10834, kAwakenValuesText = 10835, kCardPowerText = 101856;

using StatRows = std::vector<CardUpgradeValue::Row>;

std::string WithUnit(float value, const std::string& unit) {
    if (unit == "%") return DUtil::PercentText(value);
    return DUtil::DecimalText(value) + (unit.empty() ? "" : " " + unit);
}

StatRows RowsOfLevel(const ConfigCardRecord& card, int level) {
    StatRows rows;
    // A card uses up to three values: X, Y and Z. A value that it doesn't use has no label, or is 0.
    const auto add = [&](const std::string& label, float (ConfigCardRecord::*value)(int) const,
                         const std::string& unit) {
        const float next = (card.*value)(level + 1);
        if (label.empty() || next <= 0) return;
        const std::string current = level >= 1 ? WithUnit((card.*value)(level), unit) : "";
        rows.push_back({label, current, WithUnit(next, unit)});
    };
    const auto translated = [](const std::string& key) {
        return ResourceStringController::GetLocalizedString(key, /*withoutTexts=*/"");
    };
    add(DUtil::GetString(kCardPowerText), &ConfigCardRecord::GetPowerIncrease, "%");
    add(translated(card.DescriptionX), &ConfigCardRecord::GetValueX, card.UnitX);
    add(translated(card.DescriptionY), &ConfigCardRecord::GetValueY, card.UnitY);
    add(translated(card.DescriptionZ), &ConfigCardRecord::GetValueZ, card.UnitZ);
    return rows;
}

StatRows RowsOfAwakening(const ConfigCardAwakenRecord& now, const ConfigCardAwakenRecord& next) {
    StatRows rows;
    const auto add = [&](int label, float from, float to, const std::string& unit) {
        if (label > 0 && to > 0)
            rows.push_back({DUtil::GetString(label), WithUnit(from, unit), WithUnit(to, unit)});
    };
    add(next.Desc1, now.Value1, next.Value1, next.UnitValue1);
    add(next.Desc2, now.Value2, next.Value2, next.UnitValue2);
    add(next.Desc3, now.Value3, next.Value3, next.UnitValue3);
    add(next.Desc4, now.Value4, next.Value4, next.UnitValue4);
    return rows;
}

}  // namespace

// ---- The tile

void CardUI::UpdateInfo(const ConfigCardRecord* card, std::optional<CardInfo> as) {
    Object().SetActive(card != nullptr);
    if (!card) return;
    CardSystemController& cards = *CardSystemController::Instance();
    const CardInfo info = as.value_or(cards.GetCardInfoByID(card->ID));
    const bool isOwned = info.Level >= 1;
    // What the player has to do before he can get the card. Empty if the card is unlocked.
    const std::string lock = isOwned ? "" : cards.IsUnlocked(*card);
    const int cost = isOwned ? card->GetCardUpgrade(info.Level) : 1;  // in copies; 0 at the highest level
    const bool canUpgrade = cost >= 1 && info.Quantity >= cost;

    ShowFace(*card, info.Level);
    SetShining(info.NewSelect);
    imgTagNew->SetActive(info.NewSelect);
    imgCard->SetAlpha(isOwned ? 1 : 0.45f);
    imgBG->SetAlpha(isOwned ? 1 : 0.55f);
    imgLock->SetActive(!lock.empty());
    txtMissionUnlock->SetText(lock);
    txtLevel->SetText(isOwned ? Format("Lv<size=40>{0:00}</size>", info.Level) : "");
    progressHolder->SetActive(lock.empty());
    txtQuantity->SetText(cost >= 1 ? Format("{0}/{1}", info.Quantity, cost) : ToText(info.Quantity));
    imgProgress->SetAmount(cost >= 1 ? static_cast<float>(info.Quantity) / static_cast<float>(cost) : 1);
    imgProgress->SetColour(canUpgrade ? Palette::Mint : Palette::Blue);
    imgIconUpgrade->SetActive(canUpgrade);
}

void CardUI::SetSelected(bool isSelected) {
    if (imgSelected->IsActiveSelf() == isSelected) return;
    imgSelected->SetActive(isSelected);
    Tween::KillAllOf(Object());
    Object().SetLocalScale(Vec3::One());
    constexpr float kSelectedScale = 1.05f, kSeconds = 0.35f;
    if (isSelected) Tween::Scale(Object(), Vec3::One() * kSelectedScale, kSeconds);
}

void CardUI::HideTagNew() {
    imgTagNew->SetActive(false);
    SetShining(false);
}

void CardUI::HideProgress() {
    for (const auto& part : {progressHolder, imgIconUpgrade, imgLock}) part->SetActive(false);
    imgCard->SetAlpha(1);
    imgBG->SetAlpha(1);
}

void CardUI::OnClickCard() {
    // Other screens show tiles, too. A tap does nothing there, nor on a locked card.
    const auto screen = Object().GetAbove<CardInfoView>();
    if (!screen || !CardConfig || imgLock->IsActiveSelf()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    screen->SelectCard(CardConfig);
}

// ---- The table

void CardUpgradeValue::UpdateData(const Row& row) {
    const bool stays = row.current == row.next;
    const bool rises = !stays && !row.current.empty();
    Desc->SetText(row.label);
    ValueCur->SetText(rises ? row.current : "");
    ValueNext->SetText(row.next);
    ValueNext->SetColour(stays ? Palette::Text : Palette::Mint);
    Arrow->SetActive(rises);
}

void CardStatUI::UpdateData(const ConfigCardRecord* card, int level) {
    const ConfigCardAwaken& awakenings = *ConfigManager::instance()->ConfigCardAwaken();
    const auto* now = card ? awakenings.GetCurrentConfigByCardIDAndLevel(card->ID, level) : nullptr;
    const auto* next = now ? awakenings.GetNextConfigByCardIDAndLevel(card->ID, level) : nullptr;
    const std::string current = level >= 1 ? CardFace::LevelText(level) : "";
    const auto fill = [](CardUpgradeValue& widget, const CardUpgradeValue::Row& row) {
        widget.UpdateData(row);
    };

    baseHead->Object().SetActive(card != nullptr);
    baseHead->UpdateData({DUtil::GetString(kBaseValuesText), current, CardFace::LevelText(level + 1)});
    upgradeValues.Show(card ? RowsOfLevel(*card, level) : StatRows(), fill);
    awakenHead->Object().SetActive(next != nullptr);
    if (next)
        awakenHead->UpdateData(
            {DUtil::GetString(kAwakenValuesText), current, CardFace::LevelText(next->LvRequire)});
    awakenValues.Show(next ? RowsOfAwakening(*now, *next) : StatRows(), fill);
}

}  // namespace Orvale
