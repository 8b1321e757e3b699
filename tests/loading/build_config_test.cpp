/*
 * Feeds small XML documents to the store configuration and checks which record becomes the current
 * one. One helper builds a store record and the other wraps records together with the name of the
 * chosen store. The tests cover a normal choice, an unknown name, a missing file and records that
 * fail to parse halfway.
 */
#include "unused/ui/framework/build_config.h"
#include "engine/test/game.h"

namespace {

using PimLibs::Build::BuildConfig;

// `more` goes in just before the closing tag, so optional elements such as low_res can be added;
// left out, low_res reads as 0.
std::string StoreText(const std::string& id, const std::string& isDebug, const std::string& more = "") {
    return "<store><ID>" + id +
           "</ID><bundle_identifier>com.example.game</bundle_identifier><bundle_version>2.1</bundle_version>"
           "<bundle_version_code>7</bundle_version_code><apk_name>Game</apk_name>"
           "<build_version>12</build_version><device_filter>3</device_filter><is_debug>" +
           isDebug +
           "</is_debug><time_stamp>1.5</time_stamp><is_goldspin>false</is_goldspin>"
           "<is_rateinstore>true</is_rateinstore><linkrateinstore>a</linkrateinstore>"
           "<idfanpapefacebook>b</idfanpapefacebook><is_tapjoy>false</is_tapjoy>"
           "<defaultlanguage>2</defaultlanguage><ischoiselanguage>true</ischoiselanguage>" +
           more + "</store>";
}
std::string DocumentText(const std::string& current, const std::string& stores) {
    return "<config><curstore>" + current + "</curstore>" + stores + "</config>";
}

TEST(BuildConfig, TakesTheCurrentStoresRecord) {
    engine::test::Game game;
    BuildConfig config;
    // "TRUE" in capitals checks that the flag is read regardless of case.
    config.LoadConfig("stores", DocumentText("Other", StoreText("Apple", "TRUE", "<low_res>1</low_res>") +
                                                          StoreText("Other", "false")));
    EXPECT_EQ(config.CurrentConfigStore().bundleVersion, "2.1");
    EXPECT_EQ(config.CurrentConfigStore().isLowRes, 0);
    EXPECT_TRUE(config.dicConfigStore.at("Apple").isDebug);
    EXPECT_EQ(config.dicConfigStore.at("Apple").isLowRes, 1);
    EXPECT_EQ(config.dicConfigStore.at("Apple").defaultLanguage, 2);

    // No record is called "Nobody", so the current store falls back to the default version.
    config.LoadConfig("stores", DocumentText("Nobody", StoreText("Apple", "false")));
    EXPECT_EQ(config.CurrentConfigStore().bundleVersion, BuildConfig::DEFAULT_BUNDLE_VERSION);
    EXPECT_FALSE(config.dicConfigStore.contains("Other")) << "each load starts from the plain stores";
    config.LoadConfig("/no/such/file.xml");
    EXPECT_EQ(config.dicConfigStore.size(), 2u);
}

// The first two broken records are well-formed XML and fail only when reached, so Apple's debug
// flag is already set. The unclosed "<store>" spoils the whole document, so not even Apple, which
// stands before it, is read.
TEST(BuildConfig, KeepsWhatWasReadBeforeAFailure) {
    engine::test::Game game;
    for (const std::string& broken :
         {StoreText("Google", "perhaps"), std::string("<store><ID>Google</ID></store>"),
          std::string("<store>")}) {
        BuildConfig config;
        // Each failed load reports two errors in this order, the general message and then its
        // reason.
        game.ExpectError("Fail to read configuration file: stores");
        game.ExpectError("");  // the reason
        config.LoadConfig("stores", DocumentText("Apple", StoreText("Apple", "true") + broken));
        EXPECT_EQ(config.dicConfigStore.at("Apple").isDebug, broken != "<store>") << broken;
        EXPECT_FALSE(config.CurrentConfigStore().isDebug) << "Google's stays the current one";
    }
}

}  // namespace
