#include "ui/screens/result/end_battle_item_alignment.h"

namespace Orvale {

DESCRIBE(EndBattleItemAlignment, number, icon, spacesize, Align)

namespace {

// How many pixels of an icon's width are only its transparent border.
float IconTrim(eTypeLuckyGift type, int value) {
    constexpr float kBordersOfBoosts[] = {2, 4, 6, 16, 20};
    if (type == eTypeLuckyGift::Boost)
        return value >= 0 && value < std::ssize(kBordersOfBoosts) ? kBordersOfBoosts[value] : 0;
    if (type == eTypeLuckyGift::PayMoney) return 24;
    return type == eTypeLuckyGift::Piece ? 20 : 0;
}

}  // namespace

float EndBattleItemAlignment::Align(eTypeLuckyGift gifttype, int value) {
    if (gifttype == eTypeLuckyGift::Piece) spacesize = 0;  // stays so for later rewards in this cell
    engine::SceneObject& picture = icon->Object();
    const float iconStart = number->ContentSize(engine::kInfinity).x + spacesize;
    const float iconWidth =
        (icon->ContentSize(engine::kInfinity).x - IconTrim(gifttype, value)) * picture.LocalScale().x;
    picture.SetLocalPosition({iconStart + iconWidth / 2, picture.LocalPosition().y, 0});
    totalsize = iconStart + iconWidth;
    return totalsize;
}

}  // namespace Orvale
