/*
 * Takes the save through writing, loading, mending and damage, always with the real game. A
 * RealGame starts from given entries, DSystem loads them into UserData and writes them back
 * through SettingsStore, and a restart shows what really lasted. Damage falls into two kinds: a
 * possession that can't be read blocks all later writing, while a counter or switch is reset and
 * play goes on. Expected errors have to be announced before the step that raises them.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "config/tables/guns/config_weapon.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/save/save_walk.h"
#include "game/user_data.h"
#include "loading/transition_manager.h"
#include "terms/trade_feature.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"

using namespace Orvale;
using engine::SettingsStore, engine::Value;
using test::RealGame;

namespace {

// Every key that a save writes, each with a value of its own.
const Value& WholeSave() {
    // Read once and shared by the tests, so whoever wants to change a key works on a copy.
    static const Value save = Value::ParseJson(*engine::ReadFile("tests/game/whole_save.json"));
    return save;
}

std::string TextsOf(const engine::Component& screen) {
    std::string all;
    for (const auto& label : screen.Object().GetAllBelow<engine::Label>()) all += label->Text() + '\n';
    return all;
}

Value OnTheDisk() {
    // Closing first makes the store read its entries again, so the tests see what was written and
    // not what is only in memory.
    SettingsStore::Close();
    return SettingsStore::Entries();
}

}  // namespace

TEST(Save, WritesEveryKeyAsItWasRead) {
    RealGame game("new", WholeSave().ToJson());
    ASSERT_TRUE(DSystem::instance()->isDataLoadOK);
    // The entries the game started from would still be there and hide a key that the save forgets.
    // Only what SaveGameLocal writes now may count.
    SettingsStore::DeleteAll();
    DSystem::instance()->SaveGameLocal();

    Value expected = WholeSave();
    // Starting the game raises these three by one, so they can't come back as they were read.
    for (const char* countsStarts : {"SessionId", "Session_PerDay", "playingSession"})
        expected[countsStarts] = expected[countsStarts].AsInteger() + 1;
    expected["dayGetFreeFB"] = 0;  // never read
    for (const auto& [key, value] : expected.AsObject()) {
        // The skin text may contain more than was read, so it is enough that the original is still
        // in it.
        if (key.ends_with("gunSkinData"))
            EXPECT_THAT(SettingsStore::GetText(key), testing::HasSubstr(value.AsText()));
        else
            EXPECT_EQ(SettingsStore::Find(key).ToJson(), value.ToJson()) << key;
    }
    // The opposite direction: a key that the game writes but whole_save.json lacks fails here, so
    // a new key has to be added there too.
    for (const Value written = OnTheDisk(); const auto& [key, value] : written.AsObject())
        EXPECT_TRUE(expected.Find(key)) << key << " is missing in whole_save.json";
}

TEST(Save, ANewPlayerHasTheDefaults) {
    RealGame game("new");
    auto& user = *DSystem::instance()->userData;
    EXPECT_EQ(user.gameMoney, 45000);
    EXPECT_EQ(user.payMoney, 0);
    EXPECT_EQ(user.inventory.at(DSystem::instance()->GetDefaultGun(0)->idItem), 1);
    EXPECT_TRUE(DSystem::instance()->GetCurEquipedGun(0));
    EXPECT_EQ(SettingsStore::GetInt("NewUserVersion"), 79);
    EXPECT_EQ(SettingsStore::GetText("FirstStartTime"), std::to_string(engine::WallClock::Now().Ticks()));
}

TEST(Save, WaitsForTheSecondWinAndForAChange) {
    // The pair 1|1| means that only mission 1 is won, and with a single win even a direct save
    // writes nothing.
    RealGame game("mission3", R"({"BattleCompleted": "1|1|"})");
    DSystem& system = *DSystem::instance();
    game.Run(0.1f);
    system.SaveGameLocal();
    EXPECT_FALSE(SettingsStore::Has("gameMoney"));

    system.userData->battleCompleted.Add(2);
    // With two wins the save is allowed, but SaveGame still skips it while no resource has
    // changed. AddGameMoney sets off the one that is written.
    system.isGameResourceChanged = false;
    system.SaveGame();
    EXPECT_FALSE(SettingsStore::Has("gameMoney"));

    system.AddGameMoney(5, TradeFeature::Cheat);
    EXPECT_EQ(game.FlushesDuring([&] { system.SaveGame(); }).size(), 2u) << "one flush";
    EXPECT_EQ(SettingsStore::GetText("gameMoney"), "45005");
}

TEST(Save, MendsWhatOlderVersionsLeft) {
    // A negative number in this notation means east of UTC, so local time is seven hours ahead.
    engine::LocalTimeZone::Set("ICT-7");
    {
        // Each entry is in an old form or out of range. The won missions 3, 1, 2 and 7 become the
        // pairs 1 to 3 and 7 to 7, negative cash becomes 0, and the pig level is raised to 1.
        RealGame game("new", R"({"CompleteBattle": "3|1|2|7|", "gameMoney": "-5", "piggyBank_PigLevel": 0,
            "piggyBank_BuyingTime": "", "entergameCounter": 3, "lastLocalTimePlaying": "1000000000000",
            "AI_viewAdsCount": 4, "unbalanceuser": 0, "isFastAnim": 2,
            "EST_player_free_box_open_time": "1000000000000", "EST_last_time_recover_free_spin": "2025-03-05T11:00:00",
            "EST_dic_booster": "{\"Cash\": {\"Lv\": 2, \"TimeDisappear\": \"2025-03-05T13:00:00\"}}"})");
        const auto& user = *DSystem::instance()->userData;
        EXPECT_EQ(SettingsStore::GetText("BattleCompleted"), "1|3|7|7|");
        EXPECT_EQ(user.gameMoney, 0);
        EXPECT_EQ(user.piggyBank_PigLevel, 1);
        EXPECT_EQ(user.rewardedVideoAdsTimelifeCounter, 4);
        EXPECT_TRUE(user.isCheatingUser);
        EXPECT_FALSE(user.isFastAnim);
        // Local times become UTC. Seven hours are 252000000000 ticks of 100 nanoseconds, and
        // 1000000000000 less that is 748000000000; likewise 11:00 turns into 04:00. The second
        // round follows a restart and proves that the hours aren't taken off again.
        for (int start = 0; start < 2; ++start, game.Restart()) {
            EXPECT_EQ(SettingsStore::GetText("lastLocalTimePlaying"), "748000000000") << "seven hours, once";
            EXPECT_EQ(SettingsStore::GetText("EST_player_free_box_open_time"), "748000000000");
            EXPECT_THAT(SettingsStore::GetText("EST_last_time_recover_free_spin"),
                        testing::HasSubstr("T04:00"));
            EXPECT_THAT(SettingsStore::GetText("EST_dic_booster"), testing::HasSubstr("T06:00"));
        }
    }
    // The zone holds for the whole process, so it is set back for the tests that follow.
    engine::LocalTimeZone::Set("");
}

TEST(Save, OneDamagedSkinRecordCostsOnlyItsGunAndIsKept) {
    // The record of the AK47 has a letter where a number belongs; that of the M249 is whole. The
    // first gun falls back to skin 0, and its text is kept under a key of its own.
    RealGame game("mission3", R"({"gunSkinData": "AK47|10;x;|M249|11;0;0:0:7:1:|"})");
    DSystem& system = *DSystem::instance();
    EXPECT_TRUE(system.isDataLoadOK);
    EXPECT_EQ(system.userData->gunSkinData.at("AK47").CurrentIndex, 0);
    EXPECT_TRUE(system.isOwnedGunSkin("M249", 7));
    system.SaveGameLocal();
    EXPECT_EQ(SettingsStore::GetText("gunSkinData_damaged_AK47"), "10;x;");
}

TEST(Save, AnOutsideTextWithTheSeparatorDoesNotSpoilIt) {
    RealGame game;
    // The bar separates the fields of a stored list. If it were written as it is, the entries
    // behind it would shift, so the check is on entry 2, which follows the one with the bar.
    DSystem::instance()->AddUsedGiftCode("A|B");
    DSystem::instance()->userData->abTestUserData = {{1, "x|y"}, {2, "B"}};
    DSystem::instance()->SaveGameLocal();
    game.Restart();
    EXPECT_TRUE(DSystem::instance()->isDataLoadOK);
    EXPECT_EQ(DSystem::instance()->userData->abTestUserData.at(2), "B");
}

TEST(Save, ADamagedKeyOfAnyKindNeverCostsAnother) {
    RealGame game;
    // The list covers different ways to be wrong: letters in a number, an id that appears twice,
    // an id without an amount, a range without an end and a range from the smallest integer.
    for (const auto& [key, damage] :
         std::initializer_list<Value::Member>{{"gameMoney", "12x"},
                                              {"inventory", "1|1|1|2|"},
                                              {"GunLevel", "text"},
                                              {"inventory", "10|"},
                                              {"BattleCompleted", "1|3|5|"},
                                              {"BattleCompleted", "-2147483648|5|"},
                                              {"dailyQuestData", "1:"}}) {
        Value damaged = WholeSave();
        damaged[key] = damage;
        game.ExpectError("The save can't be read: " + key);
        game.RestartFrom(damaged);
        DSystem& system = *DSystem::instance();
        // After a failed load each of these ways of saving is tried, and none of them may change a
        // key of the damaged save, neither the broken one nor a sound one.
        system.SaveGameLocal();
        system.SaveDailyQuestLocal();
        system.SaveDicMissionPos();
        system.AddUsedGiftCode("NEW");
        const Value stored = OnTheDisk();
        for (const auto& [name, value] : damaged.AsObject())
            EXPECT_EQ(stored.Find(name)->ToJson(), value.ToJson()) << name << " after damage to " << key;
    }
}

TEST(Save, AFailedLoadIsToldAndNothingIsWrittenOverIt) {
    RealGame game;
    game.GoToMap();
    DSystem::instance()->SaveGameLocal();
    // An otherwise complete save gets one unreadable amount. The copy taken next is what the disk
    // must still hold at the end.
    SettingsStore::SetText("inventory", "10|x|");
    const Value before = OnTheDisk();

    game.ExpectError("The save can't be read: inventory");
    game.RestartFrom(before);
    game.RunUntil([] { return TransitionManager::instance()->BtnPlay->IsActive(); }, "the splash");
    EXPECT_TRUE(DMessageBox::instance()->IsMessageBoxShowing());
    // A copy of the damaged save is put aside as a file.
    EXPECT_THAT(*engine::UserFiles::Read("damaged-save.json"), testing::HasSubstr("10|x|"));

    DMessageBox::instance()->Hide();
    game.GoToMap();
    // The player may go on after the message. Passing days, new gold and a feature's own setting
    // all try to write, and nothing of it may reach the disk.
    game.Play("call TimeService.PassDays 2\nwait 1 seconds");
    DSystem::instance()->AddPayMoney(5, TradeFeature::Cheat);
    SettingsStore::SetInt("of a feature", 1);
    // The damage is still in the save, so the next start reports it again.
    game.ExpectError("The save can't be read: inventory");
    game.Restart();
    EXPECT_EQ(OnTheDisk().ToJson(1), before.ToJson(1));
}

// Who has won nothing goes into his first battle without a tap.
TEST(Save, HeReadsWhatIsLostBeforeHeBeginsAnew) {
    RealGame game;
    game.GoToMap();
    DSystem::instance()->SaveGameLocal();
    SettingsStore::SetText("highestMissionWonId", "x");
    game.ExpectError("The save can't be read: highestMissionWonId");
    game.RestartFrom(OnTheDisk());
    const auto isAtSplash = [] { return TransitionManager::instance()->BtnPlay->IsActive(); };
    game.RunUntil(isAtSplash, "the splash");
    // With nothing won the game would leave the splash by itself. Five seconds show that the open
    // message holds it back, and one second after closing is enough to go on.
    game.Run(5);
    EXPECT_TRUE(DMessageBox::instance()->IsMessageBoxShowing());
    EXPECT_TRUE(isAtSplash());
    DMessageBox::instance()->Hide();
    game.Run(1);
    EXPECT_FALSE(isAtSplash());
}

TEST(Save, ADamagedCounterOrSwitchBeginsAfreshAndThePlayerIsTold) {
    RealGame game;
    game.GoToMap();
    DSystem::instance()->SaveGameLocal();
    for (const auto& [key, damage] : std::initializer_list<Value::Member>{
             {"isFastAnim", "x"}, {"sensitivity", ""}, {"EST_afkStartTime", ""}, {"SessionId", "many"}}) {
        // All four keys are damaged in one save, and each needs its own expected error before the
        // restart.
        SettingsStore::SetText(key, damage.AsText());
        game.ExpectError("has been reset: " + key);
    }
    game.RestartFrom(OnTheDisk());
    game.RunUntil([] { return TransitionManager::instance()->BtnPlay->IsActive(); }, "the splash");
    // Four damaged keys give three themes, so a theme is named once however many of its keys were
    // hit.
    EXPECT_THAT(TextsOf(*DMessageBox::instance()),
                testing::HasSubstr("reset: Settings, Playing times, Events."));
    EXPECT_THAT(*engine::UserFiles::Read("damaged-save.json"), testing::HasSubstr("many"));
    DMessageBox::instance()->Hide();

    EXPECT_EQ(DSystem::instance()->userData->sensitivity, 1);
    // Unlike after an unreadable possession, saving goes on here: the gold survives the restart,
    // and the second start finds no damage left.
    DSystem::instance()->AddPayMoney(5, TradeFeature::Cheat);
    DSystem::instance()->SaveGameLocal();
    game.Restart();
    EXPECT_TRUE(SaveWalk::DamagedThemes().empty());
    EXPECT_EQ(DSystem::instance()->payMoney(), 5);
}

TEST(Save, ARefusedSaveIsToldOnTheMap) {
    RealGame game;
    game.GoToMap();
    game.Run(3);  // the services' first answers are stored
    // A file size limit of 0 makes writes to files fail as on a full disk. Only the soft limit is
    // lowered, so it can be raised again afterwards.
    const rlimit fullDisk{0, RLIM_INFINITY};
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // By default this signal ends the process when the limit is passed. Ignored, it lets the write
    // return an error that the game can report.
    const auto before = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &fullDisk);
    for (int save = 0; save < 2; ++save) {
        game.ExpectError("cannot save the settings");
        DSystem::instance()->AddPayMoney(5, TradeFeature::Cheat);
        DSystem::instance()->SaveGameLocal();
        game.Run(0.5f);
        // Only the first refusal brings up the message; the second is logged without disturbing
        // the player again.
        EXPECT_EQ(DMessageBox::instance()->IsMessageBoxShowing(), save == 0);
        DMessageBox::instance()->Hide();
    }
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, before);
    // The gold of both refused saves is still in memory, so the first save that succeeds writes 5
    // + 5.
    DSystem::instance()->SaveGameLocal();
    EXPECT_EQ(OnTheDisk()["payMoney"].AsText(), "10");
}

TEST(Save, TheLayoutOfTheControlsFallsBackToTheDefault) {
    RealGame game;
    // Aiming on the left is the default, so false shows that the stored layout was taken. Version
    // 0, null and broken text fall back, while an unknown extra key does no harm.
    for (const auto& [stored, isLeft] : {std::pair(R"({"Version": 1, "IsAimLeft": false})", false),
                                         {R"({"Version": 0, "IsAimLeft": false})", true},
                                         {R"({"Version": 1, "IsAimLeft": false, "Newer": 1})", false},
                                         {"null", true},
                                         {"{", true}}) {
        SettingsStore::SetText("CustomButtonsData", stored);
        DSystem::instance()->LoadCBD();
        EXPECT_EQ(DSystem::instance()->userData->CBDCurrent.IsAimLeft, isLeft) << stored;
    }
}
