#include "tests/trouble/fight.h"
#include "core/is_one_of.h"

#include <algorithm>
#include <vector>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_battle_farm_mode.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/liveops/config_raidboss.h"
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

const Fight::Gun kDouble{"M1911", 22};  // its skin sends him out, with the other gun

// Power, as a multiple of what the battle asks for. Under the weak one's skills enemies live on; the strong
// one breaks at once what others wear down.
constexpr float kWeak = 0.1f, kUsual = 1.2f, kStrong = 5;
constexpr int kLate = 80;  // before such missions the first level is too strong for a weak one

// What has made trouble together: chance alone hardly ever brings it.
struct Meeting {
    int often;  // the more, the more seldom it goes wrong
    std::vector<Fight::Gun> guns, others;
    std::vector<int> enemies;  // anybody without one
    float power = 0;
    bool isCoarse = false;
};
const std::vector<Meeting> kMeetings = {
    // Ice on those who are gone at once, hit by shots that seek: the toad, the parasite, the gecko, the
    // inferno hazmat
    {1,
     {{"Bee"}, {"RocketLauncher"}, {"MultiRayLaser"}, {"BrokenThor"}},
     {{"Vulcan"}, {"Laser", 22}, {"P90", 60}, {"M1911", 79}, {"M4A1", 87}},
     {144, 116, 118, 177}},
    // A dart that burns and holds at once, on the snail, whom no hit reaches in its shell
    {3, {{"M4A1", 22}}, {{"FlameThrower"}, {"Blaster", 20}}, {104}, kWeak},
    // Two runes on one who survives them: the second is the double's
    {6, {{"MGL", 21}}, {kDouble}, {}, kWeak},
    // What flings enemies, at those whom no shot hurts for a moment: hedgehog, snail, elite jumper. Fire
    // takes
    // their last health meanwhile
    {3, {{"StaticBow"}, {"SoundBreaker"}}, {{"FlameThrower"}, {"M249", 21}}, {148, 104, 178}},
    // A blast that flings the patient, who is laid to rest meanwhile
    {2, {{"SoundBreaker"}}, {{"M249", 21}}, {216}},
    // What slows, on whom the mad genius raises again
    {2, {{"Magnum", 41}, {"M4A1", 21}, {"M4A1", 22}}, {}, {154}},
    // Bosses whose blows can be broken, just as one begins: Rocky; the Chief and the Sailor
    {2, {}, {}, {344}, kStrong, true},
    {1, {}, {}, {347, 343}, kStrong, true}};

const Meeting& DrawMeeting(RandomSource& chance) {
    int all = 0;
    for (const Meeting& meeting : kMeetings) all += meeting.often;
    int ticket = chance.Range(0, all);
    return *std::ranges::find_if(kMeetings,
                                 [&](const Meeting& meeting) { return (ticket -= meeting.often) < 0; });
}

struct Place {
    Fight::Mode mode;
    int number;
};

// A boss with a raid of his own is met there: he lives longer.
std::vector<Place> PlacesOf(const std::vector<int>& enemies) {
    constexpr int kFirst = 3, kLast = 100;
    std::vector<Place> places;
    ConfigManager& tables = *ConfigManager::instance();
    int boss = 0;
    for (const RaidbossRecord* raid : *tables.configRaidboss()) {
        ++boss;
        if (IsOneOf(raid->bossId, enemies)) places.push_back({Fight::Mode::Raid, boss});
    }
    if (!places.empty()) return places;
    for (int mission = kFirst; mission <= kLast; ++mission) {
        const BattleConfig& battle = *tables.configBattle()->GetConfigByID(mission, MissionType::Normal);
        const auto* waves = tables.GetConfigMission(battle.SpawnV2, battle.missionID);
        std::vector<int> there = waves ? waves->GetAllZombieId(battle.missionID) : std::vector<int>();
        there.push_back(battle.bossID);
        if (std::ranges::find_first_of(there, enemies) != there.end())
            places.push_back({Fight::Mode::Campaign, mission});
    }
    return places;
}

}  // namespace

Fight Fight::Draw(RandomSource& chance, bool isInOutbreak) {
    // Missions, floors, levels, bosses, battles.
    const int last[] = {100, 60, ConfigManager::instance()->configBattleFarmMode()->count(), 6, 50};
    Fight fight;
    const float mode = chance.Value();
    if (isInOutbreak)
        fight.mode = Mode::Outbreak;
    else if (mode > 0.6f)
        fight.mode = mode > 0.8f ? Mode::Raid : mode > 0.7f ? Mode::Tower : Mode::Hijack;
    fight.number = chance.Range(1, last[static_cast<int>(fight.mode)] + 1);
    if (fight.mode == Mode::Campaign) fight.number = std::max(fight.number, 3);  // before it are lessons

    std::vector<Gun> guns = Arsenal(), others = guns;
    float power = Comes(chance, 0.1f) ? kWeak : Comes(chance, 0.2f) ? kStrong : kUsual;
    bool isCoarse = Comes(chance, 0.2f), isPlaced = false;
    if (Comes(chance, 0.5f)) {
        const Meeting& meeting = DrawMeeting(chance);
        if (meeting.power > 0) power = meeting.power;
        isCoarse |= meeting.isCoarse;
        if (!meeting.guns.empty()) guns = meeting.guns;
        if (!meeting.others.empty()) others = meeting.others;
        const std::vector<Place> places = isInOutbreak ? std::vector<Place>() : PlacesOf(meeting.enemies);
        if (!places.empty()) {
            const Place& place = OneOf(chance, places);
            fight.mode = place.mode;
            fight.number = place.number;
            isPlaced = true;
        }
    }
    fight.guns[0] = OneOf(chance, guns);
    fight.guns[1] = Comes(chance, 0.25f) ? kDouble : OneOf(chance, others);
    if (fight.guns[0].name == fight.guns[1].name)
        fight.guns[1] = {fight.guns[0].name == "AK47" ? "MP5" : "AK47"};

    fight.lead = power * chance.Range(0.7f, 1.3f);
    fight.areSkillsOften = Comes(chance, 0.5f);
    fight.hasKillCams = Comes(chance, 0.3f);
    fight.isHasty = Comes(chance, 0.5f);
    // In a long frame more happens at once, and an hour has more fights.
    fight.frame = 1.0f / (isCoarse ? chance.Range(3.0f, 6.0f)
                                   : OneOf(chance, std::vector{240.0f, 144.0f, 60.0f, 60.0f, 47.0f, 30.0f,
                                                               30.0f, 30.0f, 20.0f, 20.0f, 13.0f}));
    fight.isJerky = Comes(chance, 0.25f);
    if (power != kWeak && Comes(chance, 0.2f)) {
        fight.rests = chance.Range(3.0f, 4.5f);
        fight.lead = std::max(fight.lead, kUsual);
        fight.isImmortal = true;
    }
    fight.idea = chance.Range(2.0f, 15.0f);
    if (Comes(chance, 0.15f)) fight.fallsAt = chance.Range(0.0f, 60.0f);
    if (Comes(chance, 0.15f)) fight.givesUpAt = chance.Range(0.0f, 60.0f);
    if (power == kWeak) {
        // No skill holds a boss, and in early missions the first level is strong already.
        if (!isInOutbreak && !isPlaced) {
            fight.mode = Mode::Campaign;
            fight.number = chance.Range(kLate, 101);
        }
        fight.isImmortal = fight.areSkillsOften = true;
        fight.frame = std::max(fight.frame, 0.05f);  // it takes long
        fight.idea = 1;
        fight.givesUpAt = chance.Range(60.0f, 200.0f);
    }
    return fight;
}

std::string Fight::Text() const {
    return engine::Format(
        "{0} {1}, {2}_{3} and {4}_{5}, power {6:F1}, {7}{8}{9}{10:F0} frames a second{11}{12}{13}{14}",
        engine::ToText(mode), number, guns[0].name, guns[0].skin, guns[1].name, guns[1].skin, lead,
        areSkillsOften ? "skills often, " : "", hasKillCams ? "kill-cams, " : "", isHasty ? "hasty, " : "",
        1 / frame, isJerky ? " or so" : "", rests > 0 ? engine::Format(", rests {0:F1} s of 6", rests) : "",
        fallsAt > 0 ? engine::Format(", falls at {0:F0} s", fallsAt) : "",
        givesUpAt > 0 ? engine::Format(", gives up at {0:F0} s", givesUpAt) : "");
}

}  // namespace Orvale::test
