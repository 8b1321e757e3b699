// A save goes up from one device and comes down on another.
#include <gmock/gmock.h>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/data/settings_store.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "net/d_client.h"
#include "services/account/gpgs_manager.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/wrappers/popups.h"

using namespace Orvale;
using engine::SettingsStore, engine::Value;
using test::GameServer, test::RealGame;
using Trouble = GameServer::Trouble;

namespace {

// Plays one player on several devices against one test server, and checks which copy of his save
// wins. A device is changed by restarting the game from another store while the server keeps its
// table. Enter waits for the sign-in and its answers, Save and Load turn the callbacks of DClient
// into plain result codes, and the tests then compare the server's rows with the live data. Rows
// are also rewritten directly in the table to stand for another device or for damage.
DataNetworkTransfer::UserData& Player() { return *DSystem::instance()->userData; }
// Parsed back from the text, so that two packs can be compared field by field and a difference be
// named.
Value Packed() { return Value::ParseJson(DataPack::Pack().ToJson()); }

// The game is no member here, since each test starts its own with a profile and changed values. It
// is created after the fixture's server and gone before it.
class Cloud : public testing::Test {
protected:
    Cloud() { server.Announce("Ann"); }

    // Signed in by himself, and with what the server made of it.
    void Enter(RealGame& game) {
        game.GoToMap();
        const int asked = server.TimesAsked("LOAD_DATA");
        game.RunUntil(
            [&] { return GPGSManager::instance()->isSignedIn() && server.TimesAsked("LOAD_DATA") >= asked; },
            "the sign-in");
        WaitForAnswers(game);
    }
    // What follows from them has been asked and answered, too.
    static void WaitForAnswers(RealGame& game) {
        int quiet = 0;
        // A request seen at the fourth check sets the count to 0, and six more quiet checks are
        // needed from there.
        game.RunUntil([&] { return (quiet = engine::WebRequests::IsAnyOpen() ? 0 : quiet + 1) > 5; },
                      "the answers");
    }
    int Save(RealGame& game) {
        // Empty means not answered yet, which no result code could say without being mistaken for
        // an answer. The callback writes to this local, so the method must not return before it
        // has been called.
        std::optional<int> code;
        DClient::SaveUserData([&](int result) { code = result; });
        game.RunUntil([&] { return code.has_value(); }, "the backup");
        return *code;
    }
    int Load(RealGame& game) {
        std::optional<int> code;
        DClient::LoadUserData([&](int result) { code = result; });
        game.RunUntil([&] { return code.has_value(); }, "the restore");
        return *code;
    }
    std::size_t Copies() { return server.Ask("select user from saves").size(); }

    GameServer server;
};

}  // namespace

TEST_F(Cloud, ANewDeviceTakesTheWholeSaveOrNone) {
    // A name outside ASCII and an odd sum make the save easy to recognise, and show that the text
    // survives the way up and down.
    RealGame game("places", R"({"playerName": "Ann Ünique", "payMoney": "321"})");
    Enter(game);
    EXPECT_TRUE(Player().isSynchonized) << "the first sign-in has saved";
    ASSERT_EQ(Save(game), DClient::kDone);
    const Value there = Packed();

    // The second device: other progress, no name and no gold, while the server still holds the
    // first one's copy.
    game.RestartFrom(
        Value::ParseJson(R"({"BattleCompleted": "1|3|", "skip_tutorial": 1, "gameMoney": "77"})"));
    Enter(game);
    EXPECT_FALSE(Player().isSynchonized);
    const std::string before = Packed().ToJson();
    // Collects the store as it stood at each flush while the restore ran. Each one is a state in
    // which the game could have been closed.
    const auto stores = game.FlushesDuring([&] { ASSERT_EQ(Load(game), DClient::kDone); });
    for (const auto& store : stores) {
        game.RestartFrom(store);
        game.GoToMap();
        // The name tells which save a store holds, and gold and battles must agree with it. New
        // gold of 321 beside battles that end at 3 would be a half restored save.
        const bool isNew = Player().playerName == "Ann Ünique";
        EXPECT_EQ(Player().payMoney, isNew ? 321 : 0);
        EXPECT_EQ(Player().battleCompleted.Max() > 3, isNew);
    }
    EXPECT_EQ(Player().playerName, "Ann Ünique");

    const Value here = Packed();
    // Fields that may differ after a restore and a restart, so they are left out of the comparison
    // below.
    const std::vector<std::string> anew = {"piggyBank_CurStep",      // at least 1
                                           "EST_remainAdsToSpinV2",  // full without a time
                                           "EST_GunSkinData",        // made with the first load
                                           "SentBy",
                                           "dicMission",
                                           "backupList",
                                           "EnterGameCounter",
                                           "PlayingSession",
                                           "Lastplayinglocaltime",
                                           "LastTimePlayed"};
    for (const auto& [name, value] : there.AsObject())
        if (!IsOneOf(name, anew)) EXPECT_EQ(here.Find(name)->ToJson(), value.ToJson()) << name;
}

TEST_F(Cloud, NobodyWithoutAnIdOrWithADamagedSaveReplacesACopy) {
    RealGame game("mission11");
    Enter(game);
    const auto copies = server.Ask("select data from saves");
    Player().ggid.clear();
    EXPECT_EQ(Save(game), DClient::kFailed);
    EXPECT_EQ(Load(game), DClient::kFailed);
    // The id is put back so that the next refusal can come only from the damaged save.
    Player().ggid = "Ann";
    DSystem::instance()->isDataLoadOK = false;
    EXPECT_EQ(Save(game), DClient::kFailed);
    // Compares the data itself, because a replaced copy would leave the number of rows unchanged.
    EXPECT_EQ(server.Ask("select data from saves"), copies);
}

TEST_F(Cloud, AnotherAccountIsNotOverwritten) {
    RealGame game("mission11");
    Enter(game);
    ASSERT_TRUE(Player().isSynchonized);
    server.Announce("Ben");
    // The text need not be a readable save. It only has to be found untouched at the end.
    server.Ask("insert into saves values ('Ben', 'his')");
    game.Restart();
    Enter(game);
    EXPECT_EQ(Player().ggid, "Ben");
    // Marks the data as changed, so that SaveGame has something to send. Otherwise the copy might
    // stay untouched merely because no backup was due.
    DSystem::instance()->isGameResourceChanged = true;
    DSystem::instance()->SaveGame();
    game.Run(1);
    EXPECT_EQ(server.Ask("select data from saves where user = 'Ben'")[0][0], "his");
}

// He plays here, then there, and here again.
TEST_F(Cloud, ANewerCopyOfAnotherDeviceIsNotOverwritten) {
    const auto gold = [this] {
        return Value::ParseJson(server.Ask("select data from saves")[0][0]).Find("PayMoney")->ToJson();
    };
    RealGame game("mission11", R"({"payMoney": "10"})");
    Enter(game);
    ASSERT_EQ(Save(game), DClient::kDone);
    // The first device as it would be found after closing now. It comes back further down, when
    // the second has saved in the meantime.
    const auto here = game.StoreIfClosed();

    game.RestartFrom(
        Value::ParseJson(R"({"BattleCompleted": "1|3|", "skip_tutorial": 1, "skip_offers": 1})"));
    Enter(game);
    game.RunUntil([] { return bool(Popup_SyncDataView::Live()); }, "the offer of his copy", 20);
    ASSERT_EQ(Load(game), DClient::kDone);
    // The restored save is played only after a restart. From then on this device counts as
    // synchronized and may save.
    game.Restart();
    Enter(game);
    EXPECT_TRUE(Player().isSynchonized);
    // 500 against the 10 of the first device, so the gold in the copy tells who wrote last.
    Player().payMoney = 500;
    ASSERT_EQ(Save(game), DClient::kDone);
    const std::string newer = gold();

    game.RestartFrom(here);
    Enter(game);
    DSystem::instance()->isGameResourceChanged = true;
    DSystem::instance()->SaveGame();
    // The first device finds a copy newer than the one it knows. It has to ask instead of sending
    // its own, and the question already knows the 500 from the cloud.
    game.RunUntil([] { return bool(Popup_SyncDataView::Live()); }, "the question", 20);
    EXPECT_FALSE(Player().isSynchonized);
    EXPECT_EQ(gold(), newer);
    EXPECT_EQ(CloudSave::Current().crtGoldOnCloud, 500);

    // A direct save replaces the newer copy after all, as this is the player's own choice. The
    // restart then finds both sides agreeing again.
    ASSERT_EQ(Save(game), DClient::kDone) << "he keeps what is here";
    game.Restart();
    Enter(game);
    EXPECT_TRUE(Player().isSynchonized);
}

TEST_F(Cloud, WhoHasChosenHisCopyIsNotAskedAgain) {
    RealGame game("mission11");
    Enter(game);
    ASSERT_EQ(Save(game), DClient::kDone);
    game.RestartFrom(
        Value::ParseJson(R"({"BattleCompleted": "1|3|", "skip_tutorial": 1, "skip_offers": 1})"));
    Enter(game);
    game.RunUntil([] { return bool(Popup_SyncDataView::Live()); }, "the offer of his copy", 20);
    game.Play("wait 1 seconds\ntap btnCloudAction\nwait 1 seconds\ntap Yes");
    game.RunUntil([] { return SettingsStore::IsFrozen(); }, "the restored save", 10);
    // Taken after the restore and before the change below, which belongs to the save just given
    // up. If that change were sent, the row would differ after the restart.
    const auto copy = server.Ask("select data from saves");
    DSystem::instance()->isGameResourceChanged = true;  // the day's gift comes behind the notice
    game.Play("wait 1 seconds\ntap OKBackkey\nwait 1 seconds");
    game.Restart();
    EXPECT_EQ(server.Ask("select data from saves"), copy);
    Enter(game);
    game.Run(5);
    EXPECT_TRUE(Player().isSynchonized);
    // The choice must outlast the restart, or the same copy would be offered to him again.
    EXPECT_FALSE(Popup_SyncDataView::Live());
}

// Neither a no nor a failure keeps him from being asked for good.
TEST_F(Cloud, ANoHoldsUntilAnotherDeviceSavesAgain) {
    RealGame game("mission11", R"({"payMoney": "10"})");
    Enter(game);
    int saves = 0;
    // Only the sender changes, and it is a new one each time: "another 1", then "another 2". That
    // is enough to make the copy news, even after a no to the one before.
    const auto saveElsewhere = [&] {
        Value newer = Value::ParseJson(server.Ask("select data from saves")[0][0]);
        newer["SentBy"] = engine::Format("another {0}", ++saves);
        server.Ask("update saves set data = ?", {newer.ToJson()});
    };
    // Restarts first, so the result depends on what was stored and not on what the running game
    // remembers. The popup gets three more seconds after the last answer to appear.
    const auto isAsked = [&] {
        game.Restart();
        Enter(game);
        game.Run(1);
        WaitForAnswers(game);  // which take longer on a busy machine
        game.Run(3);
        return bool(Popup_SyncDataView::Live());
    };
    saveElsewhere();
    ASSERT_TRUE(isAsked());
    EXPECT_TRUE(isAsked()) << "closing the game is no answer";
    game.Play("wait 1 seconds\ntap btnCancel\nwait 1 seconds");
    // Cancel is a real answer and holds for this copy, while closing the game above was none.
    EXPECT_FALSE(isAsked());
    saveElsewhere();
    ASSERT_TRUE(isAsked());

    // The restore he chooses next fails, so nothing has been decided and the question must come
    // back.
    server.Plan("LOAD_DATA", {Trouble::Error});
    game.Play("wait 1 seconds\ntap btnCloudAction\nwait 1 seconds\ntap Yes\nwait 1 seconds\ntap OKBackkey");
    ASSERT_TRUE(isAsked()) << "a choice that failed is none";
    game.Play("wait 1 seconds\ntap btnLocalAction\nwait 1 seconds\ntap Yes\nwait 1 seconds\ntap OKBackkey");
    EXPECT_FALSE(isAsked());
    // 10 and 5 make 15. The trade goes up without a call to Save, which shows that keeping the
    // local save has let backups run again.
    Trade{}.Make([] { DSystem::instance()->AddPayMoney(5, TradeFeature::ShopIAP); });
    WaitForAnswers(game);
    EXPECT_EQ(Value::ParseJson(server.Ask("select data from saves")[0][0]).Find("PayMoney")->AsText(), "15");
}

// Earlier versions named the sender alone.
TEST_F(Cloud, ACopyOfAnEarlierVersionIsOnlyNewsFromAnotherDevice) {
    RealGame game("mission11");
    Enter(game);
    ASSERT_EQ(Save(game), DClient::kDone);
    const std::string here = SettingsStore::GetText("sender_of_backups");
    // His own name comes first and must pass in silence. The same copy under another name must
    // bring the question and end the synchronized state.
    for (const std::string& sender : {here, std::string("another")}) {
        Value copy = Value::ParseJson(server.Ask("select data from saves")[0][0]);
        copy["SentBy"] = sender;
        server.Ask("update saves set data = ?", {copy.ToJson()});
        game.Restart();
        Enter(game);
        game.Run(5);
        EXPECT_EQ(bool(Popup_SyncDataView::Live()), sender != here);
        EXPECT_EQ(Player().isSynchonized, sender == here);
    }
}

TEST_F(Cloud, TheQuestionWaitsForTheEndOfAnIntroduction) {
    // Introductions are left on here, since the test needs one that can hold the question back.
    RealGame game("mission11", R"({"skip_tutorial": 0})");
    Enter(game);
    Value copy = Value::ParseJson(server.Ask("select data from saves")[0][0]);
    copy["SentBy"] = "another";
    server.Ask("update saves set data = ?", {copy.ToJson()});
    game.Restart();
    Enter(game);
    QuickTutorial::Push([] { return QuickTutorial::ShowNPC("Look here!"); }, TutorialPriority::Default);
    game.Run(5);
    // Without this check a missing popup would prove nothing, as the introduction might already be
    // over.
    ASSERT_TRUE(QuickTutorial::IsLeading());
    EXPECT_FALSE(Popup_SyncDataView::Live());
    QuickTutorial::Instance()->OnButtonSkipTutorial();
    game.RunUntil([] { return bool(Popup_SyncDataView::Live()); }, "the question", 20);
}

// Whoever closes the game on its result finds it on the other device.
TEST_F(Cloud, ABattleGoesUpWithItsResult) {
    RealGame game("mission11");
    Enter(game);
    game.StartBattle(11);
    Gameplay::instance()->DoWin();
    // One second and the open requests are all it gets. Nobody leaves the result screen, so the
    // backup must have been sent by the victory itself.
    game.Run(1);
    WaitForAnswers(game);
    const Value copy = Value::ParseJson(server.Ask("select data from saves")[0][0]);
    // The mission is a number in the copy but the money is read as text, hence the two ways of
    // comparing.
    EXPECT_EQ(copy.Find("HighestMissionWonId")->ToJson(), "11");
    EXPECT_EQ(copy.Find("GameMoney")->AsText(), std::to_string(Player().gameMoney));
}

TEST_F(Cloud, AGameLeftOpenLooksWhetherAnotherDeviceHasSaved) {
    RealGame game("mission11");
    Enter(game);
    // Forces a save and returns how many times the game asked for the copy because of it.
    const auto saves = [&] {
        const int asked = server.TimesAsked("LOAD_DATA");
        DSystem::instance()->isGameResourceChanged = true;
        DSystem::instance()->SaveGame();
        WaitForAnswers(game);
        return server.TimesAsked("LOAD_DATA") - asked;
    };
    // He has just signed in, so the copy was looked at a moment ago and the save does without
    // another look. After 61 seconds it takes one.
    EXPECT_EQ(saves(), 0);
    game.Run(61);
    EXPECT_EQ(saves(), 1);
    Value newer = Value::ParseJson(server.Ask("select data from saves")[0][0]);
    newer["SentBy"] = "another";
    // Newer by its number as well as by its sender.
    newer["UserDataVersion"] = 1'000'000;
    server.Ask("update saves set data = ?", {newer.ToJson()});
    game.Play("call TimeService.PassDays 0");
    // This time no further minute is played, yet the save looks again. It finds the other device's
    // copy and must leave it exactly as it is.
    EXPECT_EQ(saves(), 1);
    EXPECT_FALSE(Player().isSynchonized);
    EXPECT_EQ(server.Ask("select data from saves")[0][0], newer.ToJson());
}

TEST_F(Cloud, ABackupWhoseAnswerWasLostIsHisOwn) {
    RealGame game("mission11");
    Enter(game);
    ASSERT_EQ(Save(game), DClient::kDone);
    server.Plan("BACKUP_DATA", {Trouble::BreaksOff});
    // The game sees a failure although the copy may have arrived. At the next start it must know
    // that copy as its own and not take it for another device's.
    EXPECT_EQ(Save(game), DClient::kFailed);
    game.Restart();
    Enter(game);
    EXPECT_TRUE(Player().isSynchonized);
}

TEST_F(Cloud, ADamagedCopyChangesNothing) {
    RealGame game("mission11");
    Enter(game);
    const std::string sound = server.Ask("select data from saves")[0][0];
    // badGuns is copied before the money is removed, so each of the two has a single fault.
    Value noMoney = Value::ParseJson(sound), badGuns = noMoney;
    noMoney["PayMoney"] = nullptr;
    badGuns["inventory"] = "none";
    // No JSON at all, an object without fields, a text cut in half, a missing sum and an inventory
    // of the wrong type.
    for (const std::string& copy : {std::string("rubbish"), std::string("{}"),
                                    sound.substr(0, sound.size() / 2), noMoney.ToJson(), badGuns.ToJson()}) {
        server.Ask("update saves set data = ?", {copy});
        const std::string before = SettingsStore::Entries().ToJson();
        EXPECT_EQ(Load(game), DClient::kFailed);
        // The whole store is compared, because a restore that notices the fault halfway must not
        // have written the first half.
        EXPECT_EQ(SettingsStore::Entries().ToJson(), before);
    }
    Value more = Value::ParseJson(sound);  // other writers know more, or less
    more["NewThing"] = Value::ParseJson(R"({"a": [1]})");
    // A null is accepted here but not for PayMoney above: some fields can be missing from a sound
    // copy, others cannot. Unknown fields do no harm either.
    more["BoosterData"] = nullptr;
    server.Ask("update saves set data = ?", {more.ToJson()});
    EXPECT_EQ(Load(game), DClient::kDone);
}

TEST_F(Cloud, ARefusedBackupIsNone) {
    RealGame game("mission11");
    Enter(game);
    // Used up in this order, one for each save, so the fourth meets a server that works again.
    server.Plan("BACKUP_DATA", {Trouble::Nothing, Trouble::Error, Trouble::NoContent});
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Save(game), DClient::kFailed);
    EXPECT_EQ(Save(game), DClient::kDone);
}

TEST_F(Cloud, TheScreenClosesWithTheAnswerAndTheNoticeFollows) {
    RealGame game("mission11");
    Enter(game);
    // Success and failure must look alike up to the notice: the screen may neither stay open after
    // an error nor close before an answer.
    for (const Trouble trouble : {Trouble::None, Trouble::Error}) {
        server.Plan("BACKUP_DATA", {trouble});
        CloudSave::QuickRemindUserSyncData({});
        game.RunUntil([] { return bool(Popup_SyncDataView::Live()); }, "the screen");
        game.Play("wait 1 seconds\ntap btnLocalAction\nwait 1 seconds\ntap Yes");
        game.RunUntil([] { return !Popup_SyncDataView::Live(); }, "its end", 5);
        game.RunUntil([] { return DMessageBox::instance()->IsMessageBoxShowing(); }, "the notice", 5);
        // The notice has to be gone before the next round, whose wait for a box it would otherwise
        // satisfy.
        game.Play("wait 1 seconds\ntap OKBackkey\nwait 1 seconds");
    }
}
