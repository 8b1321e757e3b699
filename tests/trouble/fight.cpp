#include "tests/trouble/fight.h"

#include <algorithm>
#include <vector>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/core/enum_info.h"
#include "engine/text/format.h"

namespace Orvale::test {

namespace {

using engine::RandomSource;

bool Comes(RandomSource& chance, float share) { return chance.Value() < share; }

template <class T>
const T& OneOf(RandomSource& chance, const std::vector<T>& all) {
    return all[chance.Range(0, static_cast<int>(all.size()))];
}

// Each gun, and each skin that the game gives or sells.
std::vector<Fight::Gun> Arsenal() {
    std::vector<Fight::Gun> arsenal;
    ConfigManager& tables = *ConfigManager::instance();
    for (const ItemConfig* gun : *tables.configItem()) arsenal.push_back({gun->picName});
    for (const SkinForSaleRecord* skin : *tables.configSkinForSale())
        if (skin->group != "C") arsenal.push_back({skin->picName, skin->skinIndex});
    return arsenal;
}

}  // namespace

Fight Fight::Draw(RandomSource& chance, bool isInOutbreak) {
    constexpr int kLast[] = {100, 60, 37, 6, 50};  // missions, floors, levels, bosses, battles
    const Gun kDouble{"M1911", 22};                // its skin sends him out, with the other gun
    Fight fight;
    const float mode = chance.Value();
    if (isInOutbreak)
        fight.mode = Mode::Outbreak;
    else if (mode > 0.6f)
        fight.mode = mode > 0.8f ? Mode::Raid : mode > 0.7f ? Mode::Tower : Mode::Hijack;
    fight.number = chance.Range(1, kLast[static_cast<int>(fight.mode)] + 1);
    if (fight.mode == Mode::Campaign) fight.number = std::max(fight.number, 3);  // before it are lessons

    const std::vector<Gun> arsenal = Arsenal();
    fight.guns[0] = OneOf(chance, arsenal);
    do {
        fight.guns[1] = Comes(chance, 0.25f) ? kDouble : OneOf(chance, arsenal);
    } while (fight.guns[1].name == fight.guns[0].name && fight.guns[0].name != kDouble.name);
    if (fight.guns[0].name == fight.guns[1].name) fight.guns[1] = {"AK47"};

    fight.lead = chance.Range(0.8f, Comes(chance, 0.2f) ? 4 : 1.6f);
    fight.areSkillsOften = Comes(chance, 0.25f);
    fight.frame = 1.0f / OneOf(chance, std::vector{60.0f, 60.0f, 30.0f, 30.0f, 144.0f, 47.0f, 20.0f, 13.0f});
    fight.isJerky = Comes(chance, 0.25f);
    if (Comes(chance, 0.2f)) {
        fight.rests = chance.Range(3.0f, 4.5f);
        fight.lead = std::max(fight.lead, 1.2f);
    }
    fight.idea = chance.Range(2.0f, 15.0f);
    if (Comes(chance, 0.15f)) fight.fallsAt = chance.Range(0.0f, 60.0f);
    if (Comes(chance, 0.15f)) fight.givesUpAt = chance.Range(0.0f, 60.0f);
    return fight;
}

std::string Fight::Text() const {
    return engine::Format(
        "{0} {1}, {2}_{3} and {4}_{5}, power {6:F1}, {7}{8:F0} frames a second{9}{10}{11}{12}",
        engine::ToText(mode), number, guns[0].name, guns[0].skin, guns[1].name, guns[1].skin, lead,
        areSkillsOften ? "skills often, " : "", 1 / frame, isJerky ? " or so" : "",
        rests > 0 ? engine::Format(", rests {0:F1} s of 6", rests) : "",
        fallsAt > 0 ? engine::Format(", falls at {0:F0} s", fallsAt) : "",
        givesUpAt > 0 ? engine::Format(", gives up at {0:F0} s", givesUpAt) : "");
}

}  // namespace Orvale::test
