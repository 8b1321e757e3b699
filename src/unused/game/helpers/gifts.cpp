/*
 * Describes, shows and grants gifts of two currencies. GetRewardInfo is the source for both
 * display functions, which take an empty SpriteName as the sign of a kind they can't show.
 * ReciveGift doesn't use it and credits DSystem directly.
 */
#include "unused/game/helpers/gifts.h"

#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/helpers/numbers.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"

namespace Orvale {

DUtil::RewardInfo DUtil::GetRewardInfo(GiftRewardType kind, int, int amount) {
    RewardInfo info;
    info.Number = amount;
    // Other kinds return with only Number filled in.
    if (kind != GiftRewardType::PayMoney && kind != GiftRewardType::GameMoney) return info;
    const bool isGold = kind == GiftRewardType::PayMoney;
    info.Name = isGold ? "Gold" : "CASH";
    info.SpriteName = DDefine::COMMON_SPRITES[isGold ? 1 : 0];
    info.NumberStr = GetStringFormatNum(amount);
    return info;
}

void DUtil::SetGiftIcon(engine::Image& sprite, engine::TextWidget& name, engine::TextWidget& number,
                        GiftRewardType kind, int typeValue, int amount) {
    const RewardInfo info = GetRewardInfo(kind, typeValue, amount);
    // Set before the check, so an unknown kind blanks the number but leaves the icon and name
    // untouched.
    number.SetText(info.NumberStr);
    if (info.SpriteName.empty()) return;
    SetIcon(kind, sprite);
    sprite.SetNaturalSize();
    // The scale comes on top of the natural size, so the icon appears twice as wide and high.
    sprite.Object().SetLocalScale({2, 2, 0});
    number.SetActive(true);
    name.SetText(engine::ToUpper(info.Name));
}

void DUtil::SetIcon(GiftRewardType kind, engine::Image& image, int, std::string_view) {
    const RewardInfo info = GetRewardInfo(kind, 0, 0);
    if (!info.SpriteName.empty()) GUIManager::instance()->GetCDNImage(image, "AllUI1", info.SpriteName, true);
}

// The two kinds exclude each other, so at most one balance changes; any other kind grants nothing.
void DUtil::ReciveGift(GiftRewardType kind, int, int amount, bool) {
    constexpr TradeFeature kReason = TradeFeature::BonusChallengeMode;
    if (kind == GiftRewardType::PayMoney) DSystem::instance()->AddPayMoney(amount, kReason);
    if (kind == GiftRewardType::GameMoney) DSystem::instance()->AddGameMoney(amount, kReason);
}

}  // namespace Orvale
