#include <filesystem>
#include <set>

#include "core/util/device_id.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/input/screen.h"
#include "engine/render/solids.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/helpers/play_days.h"
#include "game/helpers/scene_tools.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "net/network_infos.h"
#include "ui/d_message_box.h"
#include "unused/battle/skinned_mesh_part.h"
#include "unused/core/util/local_files.h"
#include "unused/game/helpers/sharing.h"

using engine::DateTime, engine::Ref, engine::SceneObject, engine::TimeKind, engine::WallClock;
using Orvale::DSystem;
namespace DUtil = Orvale::DUtil;

namespace {

TEST(DeviceId, IsOneNobodyCanGuess) {
    engine::test::Game game;
    std::set<std::string> ids;
    for (int i = 0; i < 200; ++i) {
        const std::string id = DUtil::UDID::GenUserID();
        EXPECT_EQ(id.find_first_not_of("0123456789abcdefghijklmnopqrstuvwxyz"), id.npos) << id;
        EXPECT_GT(id.size(), 18u) << id;  // 16 bytes are 25 digits, rarely some fewer
        EXPECT_LE(id.size(), 25u) << id;
        ids.insert(id);
    }
    EXPECT_EQ(ids.size(), 200u);

    const std::string own = DUtil::UDID::deviceUniqueID();
    EXPECT_EQ(DUtil::UDID::deviceUniqueID(), own);
    DUtil::UDID::computeDeviceUniqueID();
    EXPECT_NE(DUtil::UDID::deviceUniqueID(), own);
}

class FirstSession : public testing::Test {
protected:
    ~FirstSession() override { WallClock::FollowSystem(); }
    engine::test::Game game;
    DataNetworkTransfer::UserData& user = *game.Add<DSystem>()->userData;
};

TEST_F(FirstSession, IsAskedByTheDayOfTheYear) {
    const struct {
        DateTime last, now;
        bool isFirst;
    } cases[] = {
        {{2024, 3, 2, 23, 59}, {2024, 3, 3, 0, 1}, true},
        {{2024, 3, 3, 8}, {2024, 3, 3, 20}, false},
        {{2023, 3, 3, 8}, {2025, 3, 3, 20}, false},
    };
    for (const auto& [last, now, isFirst] : cases) {
        user.hasCheckSession = false;
        user.lastTimePlayed = last.WithKind(TimeKind::Local).ToFileTime();
        WallClock::Set(now.WithKind(TimeKind::Local));
        DUtil::CheckFirstSession();
        EXPECT_EQ(user.isFirstSession, isFirst) << now.ToText();
        EXPECT_EQ(DateTime::FromFileTime(user.lastTimePlayed), now);
    }
    WallClock::Set({2026, 1, 1, 0, 0, 0, TimeKind::Local});
    DUtil::CheckFirstSession();  // once in a run
    EXPECT_FALSE(user.isFirstSession);
}

TEST_F(FirstSession, GoesByTheServersClock) {
    WallClock::Set(
        {2025, 3, 5, 12, 0, 0, TimeKind::Utc});  // whoever never played did so on a first of January
    user.lastTimePlayed = -5;
    const auto& server = Orvale::ServerConfigManager::instance();
    server->HaveServerTime = true;
    DUtil::CheckFirstSession();
    EXPECT_TRUE(user.isFirstSession);
    EXPECT_EQ(user.lastTimePlayed, server->lServerTime());
}

TEST(ServerClock, IsTheDevicesUntilTheServerTellsTheTime) {
    engine::test::Game game;
    WallClock::Set({2024, 5, 31, 12, 0, 0, TimeKind::Utc});
    WallClock::Advance(
        engine::TimeSpan::FromSeconds(90));  // the clock is first asked some time after the start
    const auto& server = Orvale::ServerConfigManager::instance();
    EXPECT_EQ(server->Now().ToText("HH:mm:ss"), "12:01:30");
    WallClock::Advance(engine::TimeSpan::FromSeconds(5));
    EXPECT_EQ(server->Now().ToText("HH:mm:ss"), "12:01:35");
    WallClock::FollowSystem();
}

TEST(LocalFiles, StayInThePlayersFolder) {
    engine::test::Game game;
    EXPECT_EQ(DUtil::LoadFile("news", ".txt"), std::nullopt);
    DUtil::SaveFile("news", "old", ".txt");
    EXPECT_EQ(DUtil::LoadFile("news", ".txt"), "old");
    DUtil::SaveLogs("log", "lines");
    EXPECT_EQ(engine::UserFiles::Read("log.txt"), "lines");
    EXPECT_THROW(DUtil::SaveFile("../../../x", "", ".txt"), engine::Error);
}

TEST(Sharing, AsksForPictures) {
    EXPECT_EQ(DUtil::GetPictureURL("42", {}, {}, "large"), "/42/picture?g&type=large&redirect=false");
    EXPECT_EQ(DUtil::GetPictureURL("42", 100, 50), "/42/picture?g&width=100&height=50&redirect=false");
    const std::pair<const char*, const char*> links[] = {
        {"https://a.b/pictures/123456_s.jpg?x=/y", "123456"}, {"nothing", "unknown"}, {"a/b.jpg", "unknown"}};
    for (const auto& [link, id] : links) EXPECT_EQ(DUtil::ParseUniqueIdFromAvatarUrlFB(link), id) << link;

    const auto answer = [](const char* json) {
        return DUtil::DeserializePictureURLObject(engine::Value::ParseJson(json));
    };
    EXPECT_EQ(answer(R"({"data": {"url": "x"}})"), "x");
    EXPECT_EQ(answer(R"({"data": {}})"), std::nullopt);
    EXPECT_EQ(answer(R"({"error": 1})"), std::nullopt);
}

TEST(Sharing, LinksNameThePictureAndTheGame) {
    engine::test::Game game;
    auto& addresses = Orvale::NetworkInfos::Servers();
    addresses.SocialShareLink = "https://example.com/share";
    EXPECT_EQ(DUtil::ShareLink(0, "/a b.png"), "https://example.com/share?picture=%2Fa%20b.png");
    EXPECT_TRUE(DUtil::ShareLink(1, "a").ends_with("?picture=a&hashtag=%23TorvaneFPSGame"));
    EXPECT_EQ(DUtil::ShareLink(2, "a"), DUtil::ShareLink(1, "a")) << "the game has no page yet";
    addresses.STORE_URL = "https://a.b";
    EXPECT_TRUE(DUtil::ShareLink(2, "a").ends_with("&hashtag=%23TorvaneFPSGame&href=https%3A%2F%2Fa.b"));
}

class Sharer : public engine::Component {
    DESCRIBED(Component)
public:
    void OnSceneStart() override { StartRoutine(DUtil::ShareScreenshotByNativeApp(1)); }
};
DESCRIBE(Sharer)

TEST(Sharing, KeepsThePictureAndOffersTheApp) {
    engine::test::Game game;
    game.Add<DSystem>();
    Orvale::NetworkInfos::Servers().SocialAppStorePage = "https://example.com";
    game.Add<Sharer>();
    engine::Screen::SetSize({320, 180});
    game.Frame();
    int pictures = 0;
    for (const auto& file : std::filesystem::directory_iterator(engine::UserFiles::Folder()))
        pictures += file.path().extension() == ".png" && file.file_size() > 100;
    EXPECT_EQ(pictures, 1);
    EXPECT_TRUE(Orvale::DMessageBox::instance()->IsMessageBoxShowing());
    game.Play("tap Yes");
    EXPECT_FALSE(Orvale::DMessageBox::instance()->IsMessageBoxShowing());
}

TEST(Pictures, AreScaledToTheShapeOfTheScreen) {
    engine::test::Game game;
    engine::Screen::SetSize({400, 200});
    const engine::Pixels source{2, 1, {0xFF000000, 0xFF0000FF}};
    const engine::Pixels scaled = DUtil::ScaleTexture(source, 4);
    EXPECT_EQ(scaled.height, 2);
    const std::vector<std::uint32_t> row{0xFF000000, 0xFF000080, 0xFF0000FF, 0xFF0000FF};
    EXPECT_EQ(std::vector(scaled.data.begin(), scaled.data.begin() + 4), row);
    EXPECT_EQ(std::vector(scaled.data.begin() + 4, scaled.data.end()), row);
}

TEST(SkinnedMeshPart, IsWornOnTheBonesOfTheFigure) {
    engine::test::Game game;
    const Ref<SceneObject> figure = game.FromJson(R"({"children": [
        {"name": "Hips", "children": [{"name": "Head"}]},
        {"name": "Hat", "Solids": {}, "SkinnedMeshPart": {"bonesName": ["Head", "Tail", "Hips"], "autoMapBones": true},
         "children": [{"name": "Head"}]}]})");
    game.Frame();
    const Ref<SceneObject> hat = figure->Find("Hat");
    const auto& bones = hat->Get<engine::Solids>()->Bones();
    ASSERT_EQ(bones.size(), 4u);
    EXPECT_EQ(bones[0], hat);
    EXPECT_EQ(bones[1], figure->Find("Hips/Head"));
    EXPECT_FALSE(bones[2]);
    EXPECT_EQ(bones[3], figure->Find("Hips"));
}

}  // namespace
