#include "engine/render/free_middle.h"

#include "engine/render/stays_whole.h"

#include "drawn_game.h"

namespace {

using engine::FreeMiddle;

class FreeMiddles : public engine::test::DrawnGame {};

TEST_F(FreeMiddles, WhatGivesWayOpensBeforeWhatIsAimedAt) {
    constexpr const char* kThings[] = {
        R"({"at": [0, 0, 2], "GivesWay": {}, "Solids": {"model": "Models/Box"}})",
        R"({"at": [0, 0, 2], "Effect": {"stays": true}, "Sprite": {"size": [6, 6], "colour": "#FF0000"}})"};
    for (const char* json : kThings) {
        const auto thing = game.FromJson(json);
        const auto middleAndEdge = [&](float depth) {
            FreeMiddle::Current().depth = depth;
            Shoot();
            return std::pair(IsRed(0.5f), IsRed(0.5f, 0.75f));
        };
        EXPECT_EQ(middleAndEdge(0), std::pair(true, true)) << json;
        EXPECT_EQ(middleAndEdge(10), std::pair(false, true)) << json;
        EXPECT_EQ(middleAndEdge(1.4f), std::pair(true, true)) << json;  // it stands behind
        thing->DestroyNow();
    }
    for (const char* json : kThings) {
        const auto thing = game.FromJson(json);
        thing->Add<engine::StaysWhole>();
        FreeMiddle::Current().depth = 10;
        Shoot();
        EXPECT_FALSE(IsRed(0.5f)) << json;
        EXPECT_TRUE(IsRed(0.5f, 0.58f)) << json << " opens over the aimed head alone";
        thing->DestroyNow();
    }
    game.FromJson(R"({"at": [0, 0, 2], "Solids": {"model": "Models/Box"}})");
    FreeMiddle::Current().depth = 10;
    Shoot();
    EXPECT_TRUE(IsRed(0.5f));
}

}  // namespace
