// What a restore brings back of a long game.
#include <gmock/gmock.h>

#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using engine::SettingsStore, engine::Value;
using test::RealGame;

namespace {

Value PackedHere() { return Value::ParseJson(DataPack::Pack().ToJson()); }

}  // namespace

TEST(Pack, KeepsTheFormOfEachMember) {
    RealGame game("mission3");
    game.GoToMap();
    const Value whole = Value::ParseJson(*engine::ReadFile("tests/net/whole_pack.json"));
    DataPack::Parse(whole.ToJson())->UnPack();
    const Value packed = PackedHere();
    const std::vector<std::string> lost = {"dicMission",     "backupList",      "EST_DicMission",
                                           "EST_BackupList", "UserDataVersion", "SentBy"};
    for (const auto& [name, value] : whole.AsObject())
        if (std::ranges::count(lost, name) == 0)
            EXPECT_EQ(packed.Find(name)->ToJson(), value.ToJson()) << name;
    std::vector<std::string> names, expected;
    for (const auto& [name, value] : packed.AsObject()) names.push_back(name);
    for (const auto& [name, value] : whole.AsObject()) expected.push_back(name);
    EXPECT_EQ(names, expected);
}

TEST(Pack, ThePurchaseAfterARestoreStandsByItself) {
    RealGame game("mission3");
    game.GoToMap();
    DSystem& system = *DSystem::instance();
    system.prevPurchased = "one;two;";
    DataPack::Pack().UnPack();
    EXPECT_EQ(system.prevPurchased, "one;two;");
}

TEST(Pack, IsAsStrongAsItsGunLevelIsHere) {
    RealGame game("raid");
    game.GoToMap();
    Value pack = Value::ParseJson(DataPack::Pack().ToJson());
    pack["powerCalculateDataNew"]["BaseRankPower"] = Value(1e9);  // of a version whose levels did more
    EXPECT_NEAR(DataPack::Parse(pack.ToJson())->Power(), GunSystem::instance()->GetFirePowerUI(), 1);
}

// Each key of the store that a restore does not bring back needs a reason here.
TEST(Pack, NothingOfALongGameIsForgotten) {
    const std::vector<std::string> ofThisDevice = {"ResoulutionIndex",     "skip_tutorial", "skip_daily_gift",
                                                   "skip_offers",          "Rating",        "use_device_time",
                                                   "first_time_unlock_elo"},
                                   madeAnew = {"dailyquest_dataversion", "is_force_update",
                                               "shop_bank_hide_categories", "welcomemail_create_key"};
    for (const char* profile :
         {"places", "cards", "modes", "quests", "raid", "store", "passes", "events", "outbreak"}) {
        RealGame game(profile);
        game.GoToMap();
        DSystem::instance()->SaveGameLocal();
        const Value before = SettingsStore::Entries();
        DataPack::Pack().UnPack();
        const Value after = SettingsStore::Entries();
        for (const auto& [key, value] : before.AsObject()) {
            const bool hasReason =
                std::ranges::count(ofThisDevice, key) + std::ranges::count(madeAnew, key) > 0 ||
                key.starts_with("first_time_download");  // each device loads its own
            EXPECT_TRUE(hasReason || after.Find(key)) << profile << ": " << key << ": " << value.ToJson();
        }
    }
}
