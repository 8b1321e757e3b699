// What comes with events beside the events: effects of skins, and texts of older ones.
#include <gmock/gmock.h>

#include "engine/test/game.h"
#include "liveops/event_statics.h"
#include "unused/liveops/older_events.h"

namespace Orvale::test {
namespace {

TEST(EventStatics, TellsWhichSkinsBringEffects) {
    engine::test::Game game;
    EventStatics::DoLoadAffectResourceConfig(R"({
        "TRAIL_BULLET_INFOS": [{"key": "AC12", "value": [6, 7]}],
        "FLAME_BULLET_INFOS": [{"key": "SoundBreaker", "value": [2]}, {"key": "AK47", "value": [1]}],
        "BODY_EFFECT_INFOS": [{"key": "Blaster", "value": ["empty", "DataEvents/PS_Xmas", "Guns/{0}/Glow&MGL"]}]})");
    EXPECT_TRUE(EventStatics::Lists(*EventStatics::TrailBulletInfo, "AC12", 7));
    EXPECT_EQ(EventStatics::OfSkin(*EventStatics::BodyEffectInfo, "Blaster", 2), "Guns/MGL/Glow");
    const std::pair<const char*, const char*> bundles[] = {{"MyTrail_AC12_6", "AC12_6"},
                                                           {"MyTrail_AC12_6c", "AC12_6"},
                                                           {"EF_ShockWave_2", "SoundBreaker_2"},
                                                           {"PS_Xmas", "Blaster_1"}};
    for (const auto& [effect, bundle] : bundles)
        EXPECT_EQ(EventStatics::skinEffectDataInfo->at(effect), bundle);
    EXPECT_FALSE(EventStatics::skinEffectDataInfo->contains("empty"));
}

TEST(OlderEvents, ReadTheirSettings) {
    engine::test::Game game;
    EXPECT_EQ(OlderEvents::GetColorFromName("CYAN"), (engine::Colour{0, 1, 1, 1}));
    EXPECT_EQ(OlderEvents::GetColorFromName("Red"), engine::Colour::White());
    EXPECT_FLOAT_EQ(OlderEvents::GetColorFromComplexStr("\"255/255\"", "51/255", "0/255").g, 0.2f);
    const auto products = OlderEvents::ConvertStringToListEventIAPInfo(
        R"([{"index": 0, "iap": "x", "price": 0.99, "type": "gold", "value": 500}])");
    ASSERT_EQ(products.size(), 1u);
    EXPECT_EQ(products[0].rewardValue, 500);
    EXPECT_EQ(OlderEvents::ConvertStringToListEventIAPInfoLite(
                  R"([{"key": "a", "index": -1, "newiap": "x"}, {"key": "b", "index": 2, "newiap": "y"}])")
                  .size(),
              1u);
}

}  // namespace
}  // namespace Orvale::test
