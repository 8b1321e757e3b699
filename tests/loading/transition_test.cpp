#include "engine/core/time.h"
#include "engine/render/picture.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/transition_manager.h"
#include "tests/support/real_game.h"
#include "unused/game/helpers/d_ultil.h"

using namespace Orvale;

namespace {

// A cover of its own, whose whole fade takes a second.
class Cover : public testing::Test {
protected:
    void Show(const std::string& settings) {
        const auto tree = engine::SceneObject::CreateInert("Cover");
        const std::string json = R"({"TransitionManager": {"SplashScreenFadingTime": 0.5, )" + settings +
                                 R"(}, "Canvas": {}, "children": [
            {"name": "fadingTexture", "anchor": "Fill", "Image": {}}, {"name": "imgBM3D", "CanvasGroup": {}},
            {"name": "tune", "SoundSource": {}},
            {"name": "BtnPlay", "active": false}]})";
        engine::ReadTree(*tree, engine::Value::ParseJson(json), "test");
        cover = engine::SceneObject::Clone(*tree);
    }

    float Alpha() const { return TransitionManager::instance()->fadingTexture->Colour().a; }
    std::string Slide() const {
        const auto logo = cover->Find("Logo texture");
        return logo ? logo->Get<engine::Image>()->ShownPicture()->Path() : "";
    }

    engine::test::Game game;
    engine::Ref<engine::SceneObject> cover;
};

TEST_F(Cover, SplashPicturesGoByThemselvesAndTheStoryWaitsForTaps) {
    Show(
        R"("SplashScreenContents": ["Icons/Loot/Cash", "Icons/Loot/Gold"], "ClickThroughStory": ["Icons/Loot/Box"])");
    game.Run(3.9f);
    EXPECT_EQ(Slide(), "Icons/Loot/Cash");
    EXPECT_EQ(Alpha(), 0);
    game.Run(1.5f);
    EXPECT_EQ(Slide(), "Icons/Loot/Gold");
    game.Play("tap 0.5 0.5\nwait 1 seconds");
    EXPECT_EQ(Slide(), "Icons/Loot/Box");
    game.Run(10);
    EXPECT_EQ(Slide(), "Icons/Loot/Box");
    game.Play("tap 0.5 0.5\nwait 2 seconds");
    EXPECT_EQ(Slide(), "");
    EXPECT_EQ(Alpha(), 0);
}

TEST_F(Cover, ItsOwnPauseComesByTheBackKeyAndGoesByATap) {
    Show(R"("DetectPauseRequest": true, "PauseTexture": "Icons/Loot/Box")");
    game.Play("wait 2 frames\nback\nwait 5 frames");
    EXPECT_EQ(engine::Time::Scale(), 0);
    EXPECT_EQ(Alpha(), 0.25f);
    EXPECT_TRUE(cover->Find("Pause texture"));
    game.Play("tap 0.5 0.5\nwait 5 frames");
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_FALSE(cover->Find("Pause texture"));
}

TEST(LanguageChooser, ChangesTheSplashsTextsAndGoesWithPlay) {
    test::RealGame game;
    game.Play("wait for BtnPlay\ntap btnLanguage\nwait 1 seconds\ntap DE\ntap Done\nwait 1 seconds");
    EXPECT_EQ(DUtil::GetString(31019), "Sprache");
    game.GoToMap();
    EXPECT_EQ(DUtil::GetString(31019), "Sprache");
    EXPECT_FALSE(DSystem::instance()->goLangChoose);
}

TEST(DownloadAsset, GivesWhatADownloadedBundleHolds) {
    test::RealGame game;
    game.GoToMap();
    EXPECT_TRUE(DUtil::DownloadAsset<engine::Template>("Blaster.qzobj", "Blaster_model"));
    EXPECT_FALSE(DUtil::DownloadAsset<engine::Template>("Nowhere.qzobj", "Blaster_model"));
}

}  // namespace
