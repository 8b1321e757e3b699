// What nothing in the game reaches yet: records as bytes, a way to keep them in the cloud, the older client
// and the newer settings screen's store.
#include <gmock/gmock.h>

#include <limits>

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "net/network_infos.h"
#include "net/user_management.h"
#include "terms/e_show_damage.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/view.h"
#include "unused/net/fb_codec.h"
#include "unused/net/http_client.h"
#include "unused/net/user_records.h"
#include "unused/ui/screens/settings/setting_sub_store.h"

using namespace Orvale;
using namespace std::string_literals;
using engine::SettingsStore;
using test::GameServer, test::RealGame;
using testing::ElementsAre, testing::Pointee;

namespace {

struct Score : UserEncodableData {
    Score() = default;
    Score(int p, std::string n) : points(p), name(std::move(n)) {}
    DESCRIBED_USER_RECORD()
    int points = 0;
    float weight = 1;  // is left out, and uses up its key
    std::string name;
};
DESCRIBE(Score, points, weight, name)

struct Medal : UserEncodableData {
    DESCRIBED_USER_RECORD()
    int place = 0;
};
DESCRIBE(Medal, place)

template <class Add>
std::string Written(Add&& add) {
    FBEncode encoder;
    add(encoder);
    return encoder.toByteArray();
}

int payloadsHeard = 0;
void HearPayload(OnLoadAndSynchonizeDataEvent) { ++payloadsHeard; }

}  // namespace

TEST(Codec, WritesTheSameBytesEverywhere) {
    EXPECT_EQ(Written([](FBEncode& to) { to.addInt(5, 1); }), "\x02\x05\x01");
    EXPECT_EQ(Written([](FBEncode& to) { to.addInt(5, -1); }), "\x03\x05\x01");
    EXPECT_EQ(Written([](FBEncode& to) { to.addInt(5, 300); }), "\x02\x05\xAC\x02");
    EXPECT_EQ(Written([](FBEncode& to) { to.addBoolean(3, true); }), "\x00\x03"s);
    EXPECT_EQ(Written([](FBEncode& to) { to.addString(1, "abc"); }),
              "\x08\x01\x03"
              "abc");
    EXPECT_EQ(Written([](FBEncode& to) { to.addInt(-1, 0); }), "\x02\xFF\xFF\xFF\xFF\x0F\x00"s);
}

TEST(Codec, ReadsBackWhatItWrote) {
    constexpr auto least = std::numeric_limits<std::int64_t>::min();
    FBEncode inner, encoder;
    inner.addInt(1, -7);
    encoder.addInt(1, std::numeric_limits<std::int32_t>::min());
    encoder.addLong(2, least);
    encoder.addLong(3, 5);
    encoder.addUnixTime(4, FBTYPE_SHIFT_TIME);
    encoder.addUnixTime(5, FBTYPE_SHIFT_TIME + 100);
    encoder.addFloat(6, 0.5f);
    encoder.addDouble(7, -2.9);
    encoder.addString(8, "Ünique");
    encoder.addBinary(9, "\0\1"s);
    encoder.addBinary(10, "");
    encoder.addFBEncode(11, inner);
    encoder.addArrayShort(12, {-1, 2});
    encoder.addArrayInt(13, {});
    encoder.addArrayLong(14, {least, 1});
    encoder.addArrayFloat(15, {1.5f});
    encoder.addArrayDouble(16, {2.9, -2.9});
    encoder.addArrayString(17, {"", "b"});
    encoder.addArrayBinary(18, {{""}, {"x"}});
    encoder.addArrayFBEncode(19, {inner, inner});
    FBDecode decoder;
    ASSERT_TRUE(decoder.decode(encoder.toByteArray()));
    EXPECT_EQ(decoder.getInt(1, 0), std::numeric_limits<std::int32_t>::min());
    EXPECT_EQ(decoder.getLong(1), std::numeric_limits<std::int32_t>::min());
    EXPECT_EQ(decoder.getLong(2), least);
    EXPECT_EQ(decoder.getInt(3, 7), 7) << "a long is no int";
    EXPECT_EQ(decoder.getUnixTime(4), 0);
    EXPECT_EQ(decoder.getUnixTime(5), FBTYPE_SHIFT_TIME + 100);
    EXPECT_EQ(decoder.getUnixTime(1), -1);
    EXPECT_EQ(decoder.getFloat(6), 0.5f);
    EXPECT_EQ(decoder.getDouble(6), -1);
    EXPECT_EQ(decoder.getLong(7), -2);
    EXPECT_EQ(decoder.getString(8), "Ünique");
    EXPECT_THAT(decoder.getBinary(9), Pointee("\0\1"s));
    EXPECT_EQ(decoder.getBinary(10), nullptr);
    EXPECT_TRUE(decoder.containsKey(10));
    EXPECT_EQ(decoder.getFBDecode(11)->getInt(1, 0), -7);
    EXPECT_THAT(decoder.getArray<std::int16_t>(12), Pointee(ElementsAre(-1, 2)));
    EXPECT_EQ(decoder.getArray<std::int32_t>(13), nullptr);
    EXPECT_TRUE(decoder.containsKey(13));
    EXPECT_THAT(*decoder.getArrayLong(14), ElementsAre(least, 1));
    EXPECT_THAT(decoder.getArray<float>(15), Pointee(ElementsAre(1.5f)));
    EXPECT_THAT(*decoder.getArrayLong(16), ElementsAre(2, -2));
    EXPECT_THAT(decoder.getArray<std::string>(17), Pointee(ElementsAre("", "b")));
    EXPECT_THAT(decoder.getArray<FBBinary>(18), Pointee(ElementsAre(FBBinary{""}, FBBinary{"x"})));
    EXPECT_EQ(decoder.getArray<FBDecode::Record>(19)->size(), 2u);
    EXPECT_FALSE(decoder.getArrayLong(12).has_value());
}

TEST(Codec, OutlastsAnyBytes) {
    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep += "\x11\x01";
    for (const std::string& bytes :
         {"\x02"s, "\x02\x05"s, "\x14\x01"s, "\x02\x01\x01\x02\x01\x01"s,
          "\x08\x01\x7F"
          "abc"s,
          "\x0B\x01\xFF\xFF\xFF\xFF\x07"s, "\x0F\x01\xFF\xFF\xFF\x7F\x01"s, "\x13\x01\xFF\xFF\xFF\x7F\x01"s,
          "\x02\xFF\xFF\xFF\xFF\xFF\x01"s, deep}) {
        FBDecode decoder;
        EXPECT_FALSE(decoder.decode(bytes)) << bytes.substr(0, 9);
    }
    FBDecode decoder;
    EXPECT_TRUE(decoder.decode(""));
    EXPECT_TRUE(decoder.decode("\x0B\x01\xFF\xFF\xFF\xFF\x0F"s)) << "-1 elements are none";
    decoder.Clear();
    EXPECT_TRUE(decoder.decode("\x02\x01\x05\x12rest"s)) << "the record has ended";
    EXPECT_EQ(decoder.getInt(1, 0), 5);
    EXPECT_FALSE(decoder.containsKey(114));
}

TEST(CloudRecords, TravelUnderTheirNamesAndTellWhenTheyAreNewer) {
    RealGame game("mission11");
    game.Run(1);
    EXPECT_EQ(UserManagement::GetLocalVersion(), 1);
    UserRecords::AddUserRecord<Score>("scores", {{1, "a"}});
    UserRecords::AddUserRecord<Score>("scores", {{2, "b"}, {3, "c"}});
    UserRecords::AddUserRecord<Medal>("medals", {});
    FBEncode encoder;
    UserRecords::SaveAndSynchonizeData(encoder);
    FBDecode decoder;
    ASSERT_TRUE(decoder.decode(encoder.toByteArray()));
    EXPECT_EQ(decoder.getInt(UserRecords::UserKeyDataVersion, 0), 2);
    EXPECT_EQ(decoder.getInt(UserRecords::UserKeyDataLengh, 0), 2);
    const auto scores = UserRecords::LoadUserRecord<Score>(decoder, "scores");
    ASSERT_EQ(scores.size(), 2u);
    EXPECT_EQ(scores[1].points, 3);
    EXPECT_EQ(scores[1].name, "c");
    EXPECT_TRUE(UserRecords::LoadUserRecord<Score>(decoder, "others").empty());
    EXPECT_FALSE(UserRecord<Score>("one") == UserRecord<Medal>("one"));

    payloadsHeard = 0;
    DSystem::Events().AddEventHandler<&HearPayload>();
    UserRecords::LoadAndSynchonizeData(decoder);  // another device has saved since
    UserManagement::IncreaseLocalVersion();
    UserRecords::LoadAndSynchonizeData(decoder);
    EXPECT_EQ(payloadsHeard, 1);
}

TEST(OlderClient, AsksWhereTheInstallCameFrom) {
    GameServer server;
    server.Announce();
    RealGame game("mission11");
    game.GoToMap();
    DSystem::instance()->Object().Add<HttpClient>();
    HttpClient& client = *HttpClient::instance;
    std::vector<std::string> answers;
    const auto ask = [&] {
        client.SendCmdAskConversionData(
            [&](const engine::Value& answer) { answers.push_back(answer.ToJson()); });
    };
    ask();
    game.RunUntil([&] { return !answers.empty(); }, "the answer");
    EXPECT_NE(answers[0].find("developers-install"), std::string::npos);
    client.waitTime = 0.5f;
    server.Plan("install", {GameServer::Trouble::Silent, GameServer::Trouble::Error});
    for (int asked = 2; asked <= 3; ++asked) {
        ask();
        game.RunUntil([&] { return server.TimesAsked("install") == asked; }, "the question");
        game.Run(1);
    }
    EXPECT_EQ(answers.size(), 1u);
    NetworkInfos::Servers().SERVER_CONVERSION_DATA_URL.clear();
    ask();
    game.Run(1);
    EXPECT_EQ(server.TimesAsked("install"), 3);
}

TEST(SettingsStoreOfTheNewerScreen, AppliesWhatIsAcceptedAndDrawsAfterEachAction) {
    RealGame game("mission11");
    game.GoToMap();
    SettingSubStore store({});
    EXPECT_EQ(SettingSubStore::State().SettingData.CurSceneID, SceneID::Map);
    EXPECT_EQ(SettingSubStore::State().SettingData.UserId, DSystem::instance()->GetUserId());
    SettingViewData data = SettingSubStore::State().SettingData;
    store.Dispatch({Query::Create(SettingAction::CopyId, {}), data});
    EXPECT_EQ(SettingSubStore::State().SettingData.UserId, "") << "nothing has been accepted yet";

    data.UserDataIsEnableSoundBG = false;
    data.UserDataShowDamageType = eShowDamage::Alway;
    store.Dispatch({Query::Create(SettingAction::Accept, {"currentMap=1"}), data});
    EXPECT_EQ(SettingSubStore::State().SettingData.UserDataShowDamageType, eShowDamage::Alway);
    game.Restart();
    game.GoToMap();
    EXPECT_FALSE(DSystem::instance()->userData->isEnableSoundBG());
    EXPECT_EQ(DSystem::instance()->userData->showDamageType, 2);
}
