#include "ui/screens/result/end_battle_item_alignment.h"

namespace Orvale {

DESCRIBE(EndBattleItemAlignment, number, icon, spacesize, Align)

namespace {

// The clear border of an icon.
float IconTrim(eTypeLuckyGift type, int value) {
    constexpr float kOfBoosts[] = {2, 4, 6, 16, 20};
    if (type == eTypeLuckyGift::Boost)
        return value >= 0 && value < std::ssize(kOfBoosts) ? kOfBoosts[value] : 0;
    if (type == eTypeLuckyGift::PayMoney) return 24;
    return type == eTypeLuckyGift::Piece ? 20 : 0;
}

}  // namespace

float EndBattleItemAlignment::Align(eTypeLuckyGift gifttype, int value) {
    if (gifttype == eTypeLuckyGift::Piece) spacesize = 0;
    engine::SceneObject& picture = icon->Object();
    const float before = number->ContentSize(engine::kInfinity).x + spacesize;
    const float width =
        (icon->ContentSize(engine::kInfinity).x - IconTrim(gifttype, value)) * picture.LocalScale().x;
    picture.SetLocalPosition({before + width / 2, picture.LocalPosition().y, 0});
    return totalsize = before + width;
}

}  // namespace Orvale
