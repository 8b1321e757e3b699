#include "meta/cards/card_system_controller.h"

#include <algorithm>
#include <vector>
#include "engine/render/picture_atlas.h"
#include "game/helpers/game_text.h"

#include "config/tables/cards/config_card.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(CardSystemController)

namespace {

// The guns that a card strengthens, for cards that strengthen only some.
std::vector<int> GunsOf(CardStat stat) {
    switch (stat) {
        case CardStat::IncreaseDamageGun1:
            return {3, 4, 5, 7, 10};
        case CardStat::IncreaseDamageGun2:
            return {8, 11, 12, 13, 14};
        case CardStat::IncreaseDamageGun3:
            return {19, 21, 22, 23};
        case CardStat::IncreaseDamageGun4:
            return {24, 25, 26};
        default:
            return {};
    }
}

}  // namespace

std::string CardSystemController::IsUnlocked(const ConfigCardRecord& card) const {
    const auto& system = DSystem::instance();
    if (card.MissionUnlock >= 1 && !system->userData->BattleCompletedVal().Contains(card.MissionUnlock))
        return engine::Format("{0} {1}", DUtil::GetString(101681), card.MissionUnlock);

    const std::vector<int> guns = GunsOf(card.CardStat);
    const bool hasOne = std::ranges::any_of(guns, [&](int gun) { return system->CheckHaveGun(gun); });
    return guns.empty() || hasOne ? std::string() : engine::ToUpper(DUtil::GetString(101720));
}

engine::Ref<engine::Picture> CardSystemController::GetSpriteRGBA(std::string_view name) {
    return engine::PictureAtlas::Named("UAtlas/Cards")->Find(name);
}

std::string CardSystemController::GetCardRarity_Localized(CardRarity rarity) {
    return rarity <= CardRarity::Legendary ? DUtil::GetString(101721 + engine::Index(rarity)) : "";
}

}  // namespace Orvale
