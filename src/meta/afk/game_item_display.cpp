#include "meta/afk/game_item_display.h"

#include <array>

#include "game/helpers/numbers.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(GameItemDisplay, _img, _text)

namespace {

engine::Ref<engine::Picture> GameItemPicture(SpinnerRewardType type) {
    using enum SpinnerRewardType;
    // The pictures from CardCommon to UltraBox, in the order of the enumeration.
    static constexpr std::array kCardsAndBoxes{"icon_CARD_WHITE",  "icon_CARD_GREEN", "icon_CARD_BLUE",
                                               "icon_CARD_YELLOW", "BOX_LOOT",        "BOX_PREMIUM",
                                               "BOX_LEGENDARY"};
    const GUIManager& gui = *GUIManager::instance();
    // The enumeration lists all kinds of cash first, then gold, then cards and boxes. In the Outbreak event
    // (the "special space"), GetSpriteRGBA finds the event's own picture of cash.
    if (type <= CashJackpot)
        return EventShortTimeController::IsInSpecialSpace() ? gui.GetSpriteRGBA("Icon_Money0")
                                                            : gui.GetSpriteBase("Icon_Money1");
    if (type <= GoldJackpot) return gui.GetSpriteBase("Icon_Gold1");
    if (type <= UltraBox)
        return CardSystemController::GetSpriteRGBA(
            kCardsAndBoxes[engine::Index(type) - engine::Index(CardCommon)]);
    return gui.GetSpriteRGBA(type == WheelTicket ? "wheel_ticket_01" : "EST_Coin");
}

// Boxes are drawn larger than the other pictures.
float GameItemScale(SpinnerRewardType type) {
    using enum SpinnerRewardType;
    if (type == LootBox || type == PremiumBox) return 1.5f;
    return type == UltraBox ? 1.35f : 1;
}

}  // namespace

void GameItemDisplay::ShowItem(SpinnerRewardType type, int amount, const std::string& suffix) {
    ItemType = type;
    // For an unknown type, the cell keeps its old picture.
    if (type >= SpinnerRewardType::Cash1 && type <= SpinnerRewardType::EST_Coin)
        _img->SetPicture(GameItemPicture(type));
    _img->Object().SetLocalScale(engine::Vec3::One() * GameItemScale(type));
    _text->SetText(DUtil::GetStringFormatNum(amount) + suffix);
}

}  // namespace Orvale
