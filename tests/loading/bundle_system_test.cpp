// The framework's own bundles, with a server.
#include "ui/framework/bundle_system.h"

#include "engine/data/resources.h"
#include "tests/loading/web_folder.h"

namespace Orvale::test {
namespace {

using engine::ContentBundle, engine::Resources;
using PimLibs::Delivery::BundleSystem, PimLibs::Delivery::DownloadPhase;

// Holds a web folder and a game whose packaged data version is 7, while the server's file for 7
// names version 8, so the bundles and their list are put under /data/8. The order of the fields
// matters: web is made before game and destroyed after it, so the server is still there while the
// game shuts down.
class FrameworkBundles : public testing::Test {
protected:
    // The fields are initialised before this body, so the system already exists when the files are
    // mounted. The address has to be set and the first list published before Setup.
    FrameworkBundles() {
        Resources::Mount("DataVersions.json", R"({"dataVersion": "7"})");
        // The size of Toys is 2 * 1024 * 1024 bytes, which downloadedSizeMb later gives as 2.
        Resources::Mount("BundlesConfig.json", R"({"Toys": {"Size": 2097152, "Mode": 0}, "AK47": {"Mode": 2},
                                                   "Convoy": {"Mode": 1}, "Nowhere": {"Mode": 2}})");
        web.Put("/data/7/bundle_server_version.json", R"({"version": "8", "buildNumber": "3", "new": 1})");
        Publish("ball", 1);
        bundles->ServerUrl = web.Url() + "/data";
        bundles->Setup();
    }
    // Replaces the Toys bundle and the list together. The checksum is taken from the very bytes
    // that are served, so the two agree until a test replaces one of them. The entry ../Toys is
    // there to be refused, which is why each published list comes with an expected error.
    void Publish(const std::string& note, int version) {
        const std::string bytes = ContentBundle::Pack({{"Note.txt", note}});
        web.Put("/data/8/Toys.vkb", bytes);
        web.Put("/data/8/crc32.txt", R"({"../Toys": {}, "Toys": {"Item1": )" +
                                         std::to_string(ContentBundle::Checksum(bytes)) + R"(, "Item3": )" +
                                         std::to_string(version) + "}}");
        game.ExpectError("No bundle can be called ../Toys");
    }
    // Waits until the record is neither queued nor downloading, which is also so after a failure;
    // callers have to look at Value or ErrorCode.
    BundleSystem::Record Fetch(const std::string& name) {
        const auto record = bundles->Download(name);
        EXPECT_TRUE(ComesTrue(game, [&] { return !record->IsQueued() && !record->IsDownloading(); })) << name;
        return record;
    }
    static std::string NoteIn(const PimLibs::Delivery::DownloadBundle& record) {
        return record.Value ? record.Value->Text("Note").value_or("") : "";
    }

    WebFolder web;
    engine::test::Game game;
    const engine::Ref<BundleSystem> bundles = game.Add<BundleSystem>();
};

TEST_F(FrameworkBundles, ComeOnceInEachVersion) {
    const auto toys = Fetch("Toys");
    EXPECT_EQ(NoteIn(*toys), "ball");
    EXPECT_TRUE(toys->IsCached());
    EXPECT_EQ(toys->downloadedSizeMb(), 2);
    EXPECT_EQ(Fetch("Toys"), toys);
    EXPECT_EQ(toys->Phase, DownloadPhase::None);

    // Removing the record leaves the stored file: the next Fetch has the note again, and the
    // server's count stays at 1.
    bundles->RemoveBundle("Toys", false);
    EXPECT_EQ(NoteIn(*Fetch("Toys")), "ball");
    EXPECT_EQ(web.TimesAsked("/data/8/Toys.vkb"), 1);

    bundles->Object().DestroyNow();
    Publish("kite", 2);
    const auto next = game.Add<BundleSystem>();
    next->ServerUrl = web.Url() + "/data";
    next->BypassCaches = true;
    next->Setup();
    // Fetch would use the fixture's own system, which has been destroyed, so the new one is asked
    // and awaited directly.
    const auto record = next->Download("Toys");
    EXPECT_TRUE(ComesTrue(game, [&] { return bool(record->Value); }));
    EXPECT_EQ(NoteIn(*record), "kite");
    EXPECT_NE(web.LastRequest().find("no-store"), std::string::npos);
}

TEST_F(FrameworkBundles, ComeFromThePackageWhenTheServerLacksThem) {
    // AK47 has mode 2: the server is asked once, has no such file, and the packaged bundle is
    // used. Convoy has mode 1 and comes without a request.
    EXPECT_TRUE(Fetch("AK47")->Value);
    EXPECT_TRUE(Fetch("Convoy")->Value);
    EXPECT_EQ(web.TimesAsked("/data/8/AK47.vkb"), 1);
    EXPECT_EQ(web.TimesAsked("/data/8/Convoy.vkb"), 0);
    // Nowhere is in the config but cannot be found and ends with -3, whereas Unheard is not in the
    // config at all and ends with 404.
    EXPECT_EQ(Fetch("Nowhere")->ErrorCode, -3);
    EXPECT_EQ(Fetch("Unheard")->ErrorCode, 404);
}

TEST_F(FrameworkBundles, AreNeverOpenedUnlessTheyAreTheListedOnes) {
    // Only the bytes change; the list still has the checksum of the old ones.
    web.Put("/data/8/Toys.vkb", "<html>");
    std::string told;
    const auto toys = bundles->GetBundle("Toys");
    bundles->DownloadBundle(toys, {[](float) {}, [&](const std::string& error) { told = error; }, [] {}});
    EXPECT_TRUE(ComesTrue(game, [&] { return !told.empty(); }));
    EXPECT_EQ(told, "BundleNotFound");
    EXPECT_TRUE(toys->IsDownloadFailed());

    web.Silence("/data/8/Toys.vkb");
    BundleSystem::RequestTimeout = 0.1f;
    // A server that accepts the request but stays silent gives -2 once the timeout, cut to 0.1,
    // has passed.
    EXPECT_EQ(Fetch("Toys")->ErrorCode, -2);
    EXPECT_EQ(bundles->downloadCount, 0);
}

TEST_F(FrameworkBundles, TheLastListServesWhenTheServerHasNone) {
    // This first fetch is needed so that a good list and the Toys bundle are stored before the
    // server's list is spoiled.
    Fetch("Toys");
    bundles->Object().DestroyNow();
    web.Put("/data/8/crc32.txt", "<html>");
    game.ExpectError("BundleSystem");                     // the page is no list
    game.ExpectError("No bundle can be called ../Toys");  // in the stored one
    const auto next = game.Add<BundleSystem>();
    next->ServerUrl = web.Url() + "/data";
    next->CheckSystemReady();
    EXPECT_TRUE(ComesTrue(game, [&] { return next->IsReady(); }));
    EXPECT_TRUE(next->GetBundle("Toys")->IsCached());
}

TEST(FrameworkBundlesWithoutAServer, AreOnlyThePackagedOnes) {
    engine::test::Game game;
    Resources::Mount("BundlesConfig.json", R"({"Convoy": {"Mode": 1}, "Toys": {}})");
    const auto bundles = game.Add<BundleSystem>();
    bundles->Setup();
    const auto own = bundles->Download("Convoy"), other = bundles->Download("Toys");
    game.Run(1);
    EXPECT_TRUE(own->Value);
    EXPECT_EQ(other->ErrorCode, -1);
    // The name is cut at its first dot, not its last, but a dot at the very start does not count.
    EXPECT_EQ(BundleSystem::strimExt("a.b.c"), "a");
    EXPECT_EQ(BundleSystem::strimExt(".b"), ".b");
}

}  // namespace
}  // namespace Orvale::test
