/*
 * Turns the dealer's JSON rules into a title and a list of packs, each with its ids and extra
 * values split at commas. The item type only logs the details it is given.
 */
#include "unused/config/tables/shop/config_diamond_dealer.h"

#include "config/number_list.h"
#include "core/util/parsing.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(ConfigDiamondDealerRecord, id, curUserType, name, title1, posX1, posY1, color1, size1, title2, posX2,
         posY2, color2, size2, title3, posX3, posY3, color3, size3, title4, posX4, posY4, color4, size4,
         nextPromo, userType1, userType2, lifeTime_, alertTime, delayTime, repeat, timePerRepeat)

namespace {

std::string TextOf(const engine::Value& object, std::string_view member) {
    const engine::Value* node = object.Find(member);
    // A missing member reads as an empty text, so an incomplete pack is still added to the list.
    return node ? DUtil::ToStringJNode(*node) : "";
}

}  // namespace

void ConfigDiamondDealerRules::ParseConfig(std::string_view rawConfig) {
    const auto rules = DUtil::JsonIn(rawConfig);
    if (!rules) return;
    sEvenTitle = TextOf(*rules, "eventTitle");
    // Cleared only once the text has parsed, so a new set replaces the old one. JSON without
    // packinfos therefore leaves no packs.
    packs.clear();
    const engine::Value* infos = rules->Find("packinfos");
    if (!infos) return;
    for (const engine::Value& info : infos->AsList())
        packs.push_back({.sLtvType = TextOf(info, "typeltv"),
                         .packIds = NumberList(TextOf(info, "packIds"), ","),
                         .extraValues = engine::Split(TextOf(info, "extraValue"), ",")});
}

ConfigDiamondDealerItem::ConfigDiamondDealerItem(int, std::string_view, const engine::Value& packDetails) {
    CDebug::Log("==== packDetails " + packDetails.ToJson());
}

}  // namespace Orvale
