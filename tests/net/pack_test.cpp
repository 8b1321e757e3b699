// What a restore brings back of a long game.
#include <gmock/gmock.h>

#include "core/is_one_of.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "tests/support/ledger.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using engine::Value;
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
        if (!IsOneOf(name, lost)) EXPECT_EQ(packed.Find(name)->ToJson(), value.ToJson()) << name;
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

TEST(Pack, HoldsThePlayersOwnSoundWhileTheGameIsMuted) {
    RealGame game("mission3");
    game.GoToMap();
    DSystem& system = *DSystem::instance();
    system.gameNextState = GameState::GAME_STATE_IGM;
    system.SwitchState(GameState::GAME_STATE_LOADING_MAP);
    EXPECT_FALSE(system.userData->isEnableSoundBG());
    const Value pack = PackedHere();
    for (const char* sound : {"IsEnableSoundBG", "IsEnableSoundEffect"})
        EXPECT_TRUE(pack.Find(sound)->AsBool()) << sound;
}

TEST(Pack, IsAsStrongAsItsGunLevelIsHere) {
    RealGame game("raid");
    game.GoToMap();
    Value pack = Value::ParseJson(DataPack::Pack().ToJson());
    pack["powerCalculateDataNew"]["BaseRankPower"] = Value(1e9);  // of a version whose levels did more
    EXPECT_NEAR(DataPack::Parse(pack.ToJson())->Power(), GunSystem::instance()->GetFirePowerUI(), 1);
}

TEST(Pack, NothingOfALongGameIsForgotten) {
    for (const char* profile :
         {"places", "cards", "modes", "quests", "raid", "store", "passes", "events", "outbreak"}) {
        RealGame game(profile, R"({"EST_dailyQuestData": "1:0:"})");  // he was in the Outbreak in another run
        game.GoToMap();
        test::ExpectABackupHoldsAll(profile);
    }
}
