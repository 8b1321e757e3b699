// Bolts, chains and lasers between two places.
#include "effects/beams/laser_effect.h"
#include "effects/beams/lightting_effect.h"
#include "effects/beams/zeus_chain_effect.h"
#include "engine/test/game.h"
#include "services/auto_detect_country.h"

namespace {

using namespace Orvale;
using engine::Line, engine::Vec3;

TEST(Beams, ABoltBendsByItsLengthAndKind) {
    engine::test::Game game;
    const struct {
        float length;
        bool hasCore, isFromBoss;
        std::size_t corners;
    } bolts[] = {{50, true, false, 12}, {30, false, false, 17}, {5, true, true, 36}, {0, false, false, 17}};
    for (const auto& [length, hasCore, isFromBoss, corners] : bolts) {
        const auto bolt = game.Spawn<LighttingEffect>("Effects/EF_LightingEffect");
        bolt->StartAction({}, {0, 0, length}, hasCore, isFromBoss);
        EXPECT_EQ(bolt->Object().GetBelow<Line>()->Points().size(), corners) << length;
    }
}

TEST(Beams, AChainJoinsTwoPlacesOfTheWorldAndFades) {
    engine::test::Game game;
    const auto chain = game.Spawn<ZeusChainEffect>("Effects/EF_ZeusChain");
    chain->SetPosition({5, 0, 0});
    chain->StartAction({1, 2, 0}, {4, 2, 0});
    const auto line = chain->Object().GetBelow<Line>();
    ASSERT_EQ(line->Points().size(), 9u);
    EXPECT_EQ(line->Object().ToWorld(line->Points().back()), Vec3(4, 2, 0));
    game.Run(0.1f);
    EXPECT_NEAR(line->Colours().At(0).a, 0.5f, 0.1f);
}

TEST(Beams, ArcsTakeOtherColoursWhereGoreIsHidden) {
    engine::test::Game game;
    const auto arc = game.FromJson(R"({"Line": {"colours": ["#FF0000", "#FF0000"]},
        "Line_ChangeColor": {"lineRenderer": ".", "gradientChange": ["#0000FF", "#0000FF"]}})");
    using enum CountryUseLanguages;
    for (const auto& [country, red] : {std::pair(KR, 0), {None, 1}}) {
        *AutoDetectCountry::AutoCountryUseLanguages = country;
        arc->SetActive(false);
        arc->SetActive(true);
        EXPECT_EQ(arc->Get<Line>()->Colours().At(0).r, red);
    }
}

TEST(Beams, ALaserShowsTheImpactOfWhatItHits) {
    engine::test::Game game;
    const auto laser = game.Spawn<LaserEffect>("Effects/EF_LaserBeam");
    const auto onWall = laser->Object().Find("OnWall"), onEnemy = laser->Object().Find("OnEnemy");
    laser->StartAction({0, 1, 0}, {0, 1, 8}, true);
    EXPECT_EQ(onEnemy->Position(), Vec3(0, 1, 8));
    EXPECT_FALSE(onWall->IsActive());
    laser->StartAction({0, 1, 0}, {0, 1, 20}, false);
    game.Run(0.05f);
    EXPECT_EQ(laser->Object().GetBelow<Line>()->Points().back(), laser->EndPos());
    EXPECT_GT(onWall->Get<engine::ParticleSystem>()->LivingCount(), 0);
    laser->StopAction();
}

}  // namespace
