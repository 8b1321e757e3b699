// What a restore brings back of a long game.
#include <gmock/gmock.h>

#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"
#include "game/user_data.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using engine::SettingsStore, engine::Value;
using test::RealGame;

namespace {

Value Packed() { return Value::ParseJson(DataPack::Pack().ToJson()); }

}  // namespace

TEST(Pack, KeepsTheFormOfEachMember) {
    RealGame game("new");
    game.GoToMap();
    const Value whole = Value::ParseJson(*engine::ReadFile("tests/net/whole_pack.json"));
    DataPack::Parse(whole.ToJson())->UnPack();
    const Value packed = Packed();
    const std::vector<std::string> lost = {"dicMission", "backupList", "EST_DicMission", "EST_BackupList"};
    for (const auto& [name, value] : whole.AsObject())
        if (std::ranges::count(lost, name) == 0) EXPECT_EQ(packed.Find(name)->ToJson(), value.ToJson()) << name;
    std::vector<std::string> names, expected;
    for (const auto& [name, value] : packed.AsObject()) names.push_back(name);
    for (const auto& [name, value] : whole.AsObject()) expected.push_back(name);
    EXPECT_EQ(names, expected);
}

// Each key of the store that a restore does not bring back needs a reason here.
TEST(Pack, NothingOfALongGameIsForgotten) {
    RealGame game("places");
    game.GoToMap();
    DSystem::instance()->SaveGameLocal();
    const Value before = SettingsStore::Entries();
    DataPack::Pack().UnPack();
    const Value after = SettingsStore::Entries();
    for (const auto& [key, value] : before.AsObject()) EXPECT_TRUE(after.Find(key)) << key << ": " << value.ToJson();
}
