/*
 * Sets the depth or the flakesTo of the one current FreeMiddle, draws a picture and looks whether
 * red is still seen at chosen points. What has GivesWay, and the sprite of an effect, gets a hole
 * in the middle when it stands nearer than the depth. StaysWhole makes that hole smaller, keeps
 * flakes from being cut, or as a sign keeps a picture visible. The FreeMiddle is shared, so each
 * check sets its value before it draws.
 */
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
        // Red in the middle and red a quarter of the picture away from it tell a hole from a thing
        // that is gone altogether.
        const auto middleAndEdge = [&](float depth) {
            FreeMiddle::Current().depth = depth;
            Shoot();
            return std::pair(IsRed(0.5f), IsRed(0.5f, 0.75f));
        };
        // Depth 0 opens nothing and 10 reaches past the thing at 2, while 1.4 ends before it.
        EXPECT_EQ(middleAndEdge(0), std::pair(true, true)) << json;
        EXPECT_EQ(middleAndEdge(10), std::pair(false, true)) << json;
        EXPECT_EQ(middleAndEdge(1.4f), std::pair(true, true)) << json;  // it stands behind
        // The next thing stands at the same place and would be covered by this one.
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
    // The same box without GivesWay stays closed at the same depth.
    game.FromJson(R"({"at": [0, 0, 2], "Solids": {"model": "Models/Box"}})");
    FreeMiddle::Current().depth = 10;
    Shoot();
    EXPECT_TRUE(IsRed(0.5f));
}

TEST_F(FreeMiddles, OnlyFlakesOfSkillsAreLeftBeforeWhoIsNear) {
    const auto thing =
        game.FromJson(R"({"at": [0, 0, 5], "scale": 2.5, "GivesWay": {}, "Solids": {"model": "Models/Box"}})");
    // Looks at 20 by 20 points from 0.4 to 0.59 in both directions. The box is scaled so that it
    // fills them all, thus 400 means untouched.
    const auto shown = [&](float flakesTo) {  // in parts of 400 places
        FreeMiddle::Current().flakesTo = flakesTo;
        Shoot();
        int count = 0;
        for (int i = 0; i < 400; ++i)
            count +=
                IsRed(0.4f + 0.01f * static_cast<float>(i % 20), 0.4f + 0.01f * static_cast<float>(i / 20));
        return count;
    };
    EXPECT_EQ(shown(10), 400) << "the fallen stay";
    // Until this is set flakesTo does nothing to the thing, as the check above shows with the same
    // 10.
    thing->Get<engine::GivesWay>()->leavesFlakes = true;
    EXPECT_EQ(shown(0), 400);
    EXPECT_EQ(shown(1), 400) << "it stands behind";
    const int left = shown(10);
    EXPECT_GT(left, 0);
    // At most two fifths of the points may still be red, but not none.
    EXPECT_LT(left, 160);
    thing->Add<engine::StaysWhole>();
    EXPECT_EQ(shown(10), 400) << "shots stay";
}

// A disc without a surface, and a picture.
TEST_F(FreeMiddles, SignsStayAndAreSeenThroughWhatLiesCloseBeforeThem) {
    engine::WriteFile(files.Path() + "/Models/Cover.json",
                      R"({"parts": [{"box": [1, 1, 1], "colour": "#00FF00"}]})");
    engine::WriteFile(files.Path() + "/Icons/White.json",
                      R"({"shapes": [{"disc": [0, 0, 90], "colour": "#FFFFFF"}]})");
    engine::Resources::SetRoot(files.Path());  // which knows the files that it found
    constexpr const char* kSigns[] = {
        R"({"at": [0, 0, 4], "Sprite": {"size": [3, 3], "colour": "#FF0000"}})",
        R"({"at": [0, 0, 4], "Sprite": {"size": [3, 3], "colour": "#FF0000", "picture": "Icons/White"}})"};
    for (const char* json : kSigns) {
        const auto sign = game.FromJson(json);
        const auto mark = sign->Add<engine::StaysWhole>();
        // Small and green: it hides the middle of the sign and cannot be taken for red.
        const auto cover = game.FromJson(R"({"scale": 0.2, "Solids": {"model": "Models/Cover"}})");
        // The sign stands at 4. A cover at 3 is close before it and lets a sign through, one at 1
        // is too far from it and hides it. Without isSign the cover at 3 hides it too.
        const auto isSeen = [&](bool isSign, float coverAt) {
            mark->isSign = isSign;
            cover->SetPosition({0, 0, coverAt});
            FreeMiddle::Current().depth = 10;
            Shoot();
            return IsRed(0.5f);
        };
        EXPECT_FALSE(isSeen(false, 3)) << json;
        EXPECT_TRUE(isSeen(true, 3)) << json;
        EXPECT_FALSE(isSeen(true, 1)) << json << " shows through what stands before the player";
        sign->DestroyNow();
        cover->DestroyNow();
    }
}

}  // namespace
