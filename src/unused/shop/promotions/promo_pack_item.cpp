/*
 * Helps to lay out one item of a promotion pack: it looks up the item's id, spaces out the
 * descriptions' animations and tells, from the kind of item and the player's language, which texts
 * need smaller letters.
 */
#include "unused/shop/promotions/promo_pack_item.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_recommend.h"
#include "core/is_one_of.h"
#include "game/d_system.h"
#include "game/helpers/utils.h"
#include "terms/country_use_languages.h"
#include "ui/parts/tween_animation.h"

namespace Orvale {

DESCRIBE(PromoPackItem, promoItemImg, promoItemLablel1, promoItemLablel2, promoItemFakeAmount,
         promoItemFakeAmount_Label, promoItemFakeAmount_RedLine, exclusiveImg, extraPic, goDes, lbDes,
         goDesArrow, bg, techGroup)

namespace {
bool SpeaksOneOf(std::initializer_list<CountryUseLanguages> languages) {
    return IsOneOf(static_cast<CountryUseLanguages>(DSystem::instance()->langUseByCountry()), languages);
}
}  // namespace

int PromoPackItem::GetGunID(std::string_view sitem) {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(sitem);
    return gun ? gun->idItem : -1;
}

float PromoPackItem::UpdateTweenDelay(float currentdelay, float delayoffet) {
    // A hidden description takes no turn: the delay comes back unchanged, so the next visible one
    // follows without a gap.
    if (!goDes->IsActiveSelf()) return currentdelay;
    return VAzaveziru::Utils::UpdateTweenerDelay(*goDes->Get<TweenAnimation>(), currentdelay, delayoffet,
                                                 true);
}

bool PromoPackItem::IsScaleFontSize(const RecommendPackItemRecord& cof) {
    constexpr std::string_view kLong[] = {"NOLIMITBULLET", "NEVERRELOAD", "NEVERREPAIR", "DOUBLECASH"};
    // All three must hold: a boost, German, and one of these four names. Other boosts keep their
    // size.
    return cof.type == "BOOST" && SpeaksOneOf({CountryUseLanguages::DE}) && IsOneOf(cof.item, kLong);
}

bool PromoPackItem::IsScaleFontSize(const RecommendPackItemRecord& cof, std::string_view) {
    using enum CountryUseLanguages;
    // The item's name is ignored here; its type and the language decide alone.
    return (cof.type == "GUN" || cof.type == "SKIN") && SpeaksOneOf({BRA_POR, IT, ES});
}

}  // namespace Orvale
