#include "engine/navigation/navigation.h"

#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/navigation/navigation_link.h"
#include "engine/navigation/navigation_surface.h"
#include "engine/test/game.h"

using engine::Navigation, engine::NavigationAgent, engine::NavigationLink, engine::NavigationPath,
    engine::Ref, engine::SceneObject, engine::Vec3;

namespace {

class NavigationTest : public testing::Test {
protected:
    // A square of 20 m with a wall across, open at its right end, and a raised floor behind that nobody can
    // climb.
    NavigationTest() {
        game.FromJson(R"({
            "NavigationSurface": { "obstacles": [9] },
            "children": [
                { "name": "Floor", "at": [0, -0.5, 0], "BoxCollider": { "size": [20, 1, 20] } },
                { "name": "Wall", "at": [-2, 0.5, 0], "layer": 9, "BoxCollider": { "size": [16, 3, 0.5] } },
                { "name": "Kerb", "at": [8, 0.08, -6], "BoxCollider": { "size": [4, 0.16, 8] } },
                { "name": "Loft", "at": [-5, 1, 7], "BoxCollider": { "size": [6, 2, 4] } } ]
        })",
                      "Yard");
    }

    Ref<NavigationAgent> Agent(Vec3 at, std::string_view json = "{}") {
        const auto object = game.FromJson(R"({ "NavigationAgent": )" + std::string(json) + " }", "Agent");
        object->SetPosition(at);
        return object->Get<NavigationAgent>();
    }

    engine::test::Game game;
};

}  // namespace

TEST_F(NavigationTest, FindsTheNearestGround) {
    EXPECT_EQ(*Navigation::Nearest({3, 0.1f, -4}, 0.2f), Vec3(3, 0, -4));
    EXPECT_EQ(*Navigation::Nearest({8, 0.1f, -6}, 0.1f), Vec3(8, 0.16f, -6)) << "on the kerb";
    EXPECT_EQ(*Navigation::Nearest({-5, 2.1f, 7}, 0.2f), Vec3(-5, 2, 7)) << "on the loft";
    EXPECT_FALSE(Navigation::Nearest({3, 0.3f, -4}, 0.2f)) << "too far above";
    EXPECT_FALSE(Navigation::Nearest({-2, 2, 0}, 0.5f)) << "on top of an obstacle";
    EXPECT_FALSE(Navigation::Nearest({-5, 1, 7}, 0.6f)) << "inside a solid";
    EXPECT_FALSE(Navigation::Nearest({NAN, 0, 0}, 5));
    const auto edge = Navigation::Nearest({3, 0, -40}, engine::kInfinity);
    ASSERT_TRUE(edge);
    EXPECT_NEAR(edge->z, -9.5f, 0.25f) << "an agent's width from the edge";
}

TEST_F(NavigationTest, FindsPaths) {
    const NavigationPath around = Navigation::Path({-2, 0, -3}, {-2, 0, 3});
    EXPECT_TRUE(around.IsComplete());
    EXPECT_EQ(around.corners.front(), Vec3(-2, 0, -3));
    EXPECT_EQ(around.corners.back(), Vec3(-2, 0, 3));
    ASSERT_GE(around.corners.size(), 3u);
    EXPECT_GT(around.corners[1].x, 6) << "past the end of the wall";
    EXPECT_NEAR(around.Length(), 18, 1);

    const NavigationPath up = Navigation::Path({0, 0, 7}, {-5, 2, 7});
    EXPECT_EQ(up.status, engine::PathStatus::Partial);
    EXPECT_NEAR(Distance(up.corners.back(), {-5, 0, 7}), 2.35f, 0.2f) << "right below the loft";

    EXPECT_FALSE(Navigation::Path({0, 0, -3}, {200, 0, 0}));
    EXPECT_FALSE(Navigation::Path({0, 0, -3}, {3, 0, -3}, {.agentType = 7}));
}

TEST_F(NavigationTest, AnAgentWalksAroundAWallAndStops) {
    const auto agent = Agent({-2, 0, -3}, R"({ "speed": 3, "stoppingDistance": 0.5 })");
    ASSERT_TRUE(agent->SetDestination({-2, 0, 3}));
    EXPECT_TRUE(agent->IsPathPending());
    game.Frame();
    EXPECT_FALSE(agent->IsPathPending());
    EXPECT_TRUE(agent->Path().IsComplete());
    EXPECT_NEAR(agent->RemainingDistance(), 18, 1);
    game.Run(2);
    EXPECT_NEAR(agent->Velocity().Length(), 3, 0.1f);
    EXPECT_NEAR(Angle(agent->Object().Forward(), agent->Velocity()), 0, 5);
    game.Run(6);
    EXPECT_NEAR(Distance(agent->Position(), {-2, 0, 3}), 0.5f, 0.05f);
    EXPECT_EQ(agent->Velocity(), Vec3());
    EXPECT_TRUE(agent->HasPath());
    const Vec3 rest = agent->Position();
    game.Run(1);
    EXPECT_EQ(agent->Position(), rest);
}

TEST_F(NavigationTest, AFastAgentDoesNotOvershoot) {
    const auto agent = Agent({-8, 0, -3}, R"({ "speed": 20, "acceleration": 1000 })");
    agent->SetDestination({8, 0, -3});
    float furthest = 0;
    for (int i = 0; i < 90; ++i) {
        game.Frame();
        furthest = std::max(furthest, agent->Position().x);
    }
    EXPECT_NEAR(agent->Position().x, 8, 0.02f);
    EXPECT_LT(furthest, 8.02f);
}

TEST_F(NavigationTest, StopsAndGoesOn) {
    const auto agent = Agent({-8, 0, -5});
    agent->SetDestination({8, 0, -5});
    game.Run(1);
    agent->SetStopped(true);
    agent->SetVelocity({});
    const Vec3 rest = agent->Position();
    game.Run(1);
    EXPECT_EQ(agent->Position(), rest);
    EXPECT_TRUE(agent->HasPath());
    agent->SetStopped(false);
    game.Run(1);
    EXPECT_GT(agent->Position().x, rest.x + 1);
    agent->ResetPath();
    EXPECT_FALSE(agent->HasPath());
    game.Run(1);
    EXPECT_EQ(agent->Velocity(), Vec3());
    EXPECT_EQ(agent->Destination(), agent->Position());
}

TEST_F(NavigationTest, AgentsGoAroundEachOther) {
    const auto one = Agent({-6, 0, -5}), other = Agent({6, 0, -5});
    one->SetDestination({6, 0, -5});
    other->SetDestination({-6, 0, -5});
    float nearest = 100;
    for (int i = 0; i < 600; ++i) {
        game.Frame();
        nearest = std::min(nearest, Distance(one->Position(), other->Position()));
    }
    EXPECT_GT(nearest, 0.65f);
    EXPECT_NEAR(one->Position().x, 6, 0.1f);
    EXPECT_NEAR(other->Position().x, -6, 0.1f);
}

TEST_F(NavigationTest, OnlyTheLessImportantMakesWay) {
    const auto king = Agent({-6, 0, -5}, R"({ "priority": 1 })"),
               page = Agent({0, 0, -5}, R"({ "priority": 60 })");
    king->SetDestination({6, 0, -5});
    float aside = 0;
    for (int i = 0; i < 600; ++i) {
        game.Frame();
        aside = std::max(aside, std::abs(king->Position().z + 5));
    }
    EXPECT_NEAR(king->Position().x, 6, 0.1f);
    EXPECT_LT(aside, 0.01f);
    EXPECT_GT(Distance(page->Position(), {0, 0, -5}), 0.3f) << "it was in the way";
}

TEST_F(NavigationTest, FollowsWhatMovesItsObject) {
    const auto agent = Agent({0, 0, -5});
    agent->SetDestination({0, 0, -8});
    game.Frame();
    agent->SetPosition({0.1f, 0, -1});  // pushed against the wall
    game.Frame();
    EXPECT_LT(agent->Position().z, -0.55f) << "not into the wall";
    agent->SetPosition({-6, 0.5f, 3});  // carried to the other side
    game.Frame();
    EXPECT_NEAR(agent->Position().y, 0, 0.01f);
    EXPECT_GT(agent->RemainingDistance(), 15) << "it finds the way from there";
    agent->SetPosition({0, 30, 0});  // and into the air
    game.Run(0.5f);
    EXPECT_FALSE(agent->IsOnMesh());
    EXPECT_EQ(agent->Position(), Vec3(0, 30, 0));
    EXPECT_TRUE(agent->Warp({0, 1, -6}));
    EXPECT_EQ(agent->Position(), Vec3(0, 0, -6));
    EXPECT_FALSE(agent->Warp({0, 90, 0}));
    EXPECT_EQ(agent->Position(), Vec3(0, 0, -6));
}

TEST_F(NavigationTest, ItsObjectMayGoItsOwnWay) {
    const auto agent = Agent({-6, 0.2f, -5}, R"({ "baseOffset": 0.2 })");
    agent->SetMovesObject(false);
    agent->SetTurnsObject(false);
    agent->SetDestination({6, 0, -5});
    game.Run(2);
    EXPECT_EQ(agent->Position(), Vec3(-6, 0.2f, -5));
    EXPECT_GT(agent->NextPosition().x, -4);
    agent->SetMovesObject(true);
    EXPECT_EQ(agent->Position(), agent->NextPosition() + Vec3(0, 0.2f, 0));
    agent->SetNextPosition({2, 0, -7});
    EXPECT_EQ(agent->Position(), Vec3(2, 0.2f, -7));
    EXPECT_EQ(agent->Object().Forward(), Vec3::Forward());
}

TEST_F(NavigationTest, EveryWriteIsSafe) {
    const auto away = Agent({500, 0, 0}), off = Agent({0, 0, -5});
    off->SetEnabled(false);
    for (const auto& agent : {away, off}) {
        EXPECT_FALSE(agent->IsOnMesh());
        EXPECT_FALSE(agent->SetDestination({0, 0, -8}));
        EXPECT_EQ(agent->Destination(), agent->Position());
        EXPECT_EQ(agent->RemainingDistance(), engine::kInfinity);
        agent->ResetPath();
        agent->SetStopped(true);
        agent->SetVelocity({1, 0, 0});
        agent->SetNextPosition({0, 0, 0});
        agent->SetSpeed(-3);
        agent->SetRadius(-1);
        agent->SetMovesObject(false);
        agent->SetMovesObject(true);
        EXPECT_FALSE(agent->Link());
        game.Run(0.1f);
        EXPECT_TRUE(agent->Warp({0, 0, -5}));
        EXPECT_EQ(agent->Position(), Vec3(0, 0, -5));
    }
    EXPECT_TRUE(away->SetDestination({3, 0, -5}));
    EXPECT_FALSE(away->SetDestination({0, NAN, 0}));
    away->SetVelocity({NAN, 0, 0});
    away->SetStopped(false);
    game.Run(0.5f);
    EXPECT_LT(Distance(away->Position(), {0, 0, -5}), 0.1f) << "it has no speed of its own";
    away->SetSpeed(NAN);
    game.Run(0.1f);
    away->SetSpeed(2);
    game.Run(4);
    EXPECT_LT(Distance(away->Position(), {3, 0, -5}), 0.02f);
}

TEST_F(NavigationTest, AgentsStayWhereTheyAreWhenTheGroundIsMadeAnew) {
    std::vector<Ref<NavigationAgent>> agents;
    for (const Vec3 place : {Vec3(-8, 0, -8), Vec3(0, 0, -5), Vec3(3, 0, 8), Vec3(8, 0.16f, -6)})
        agents.push_back(Agent(place));
    game.Frame();
    game.FromJson(R"({ "layer": 9, "BoxCollider": { "size": [1, 3, 14] } })")->SetPosition({4.5f, 0.5f, -3});
    engine::FindFirst<engine::NavigationSurface>()->Bake();
    for (const auto& agent : agents) {
        const Vec3 before = agent->Position();
        EXPECT_FALSE(agent->Warp({500, 0, 0}));
        game.Run(0.1f);
        EXPECT_LT(Distance(agent->Position(), before), 0.01f);
        EXPECT_TRUE(agent->SetDestination(before + Vec3(-1, 0, 0)));
        game.Run(2);
        EXPECT_LT(Distance(agent->Position(), before + Vec3(-1, 0, 0)), 0.05f);
    }
}

TEST_F(NavigationTest, AnAgentStandsOnWallsAndCeilings) {
    game.FromJson(R"({ "children": [
        { "name": "Side", "at": [9, 3, 4], "turn": [-90, 90, 0], "NavigationWall": { "size": [2, 4] } },
        { "name": "Roof", "at": [5, 5, 4], "turn": [0, 0, 180], "NavigationWall": { "size": [6, 2] } },
        { "name": "Foot", "at": [8, 0, 4], "NavigationLink": { "end": "../Up" } },
        { "name": "Up", "at": [9, 1.5, 4] },
        { "name": "Top", "at": [9, 4.5, 4], "NavigationLink": { "end": "../Roof" } } ]
    })",
                  "Porch");
    engine::FindAll<engine::NavigationSurface>().front()->Bake();
    EXPECT_LT(Distance(Navigation::Nearest({8.97f, 3.3f, 4.4f}, 0.05f).value(), {9, 3.3f, 4.4f}), 0.01f);
    EXPECT_LT(Distance(Navigation::Nearest({3, 4.5f, 4}, 1).value(), {3, 5, 4}), 0.01f);
    EXPECT_FALSE(Navigation::Nearest({3, 4.5f, 4}, 1, {.areas = engine::AreaMask::Named("Ground")}));

    const auto agent = Agent({3, 0, 4}, R"({ "speed": 4 })");
    for (const auto& [goal, up] : {std::pair{Vec3(9, 4, 4), -Vec3::Right()},
                                   {Vec3(3, 5, 4), -Vec3::Up()},
                                   {Vec3(3, 0, 4), Vec3::Up()}}) {
        agent->SetDestination(goal);
        game.Run(8);
        EXPECT_LT(Distance(agent->Position(), goal), 0.05f);
        EXPECT_LT(Angle(agent->Object().Up(), up), 5);
    }
}

TEST_F(NavigationTest, LinksLeadWhereTheGroundDoesNot) {
    const auto link = game.FromJson(R"({
        "NavigationLink": { "start": "From", "end": "To", "bothWays": false, "area": "Jump" },
        "children": [ { "name": "From", "at": [0, 0, 7] }, { "name": "To", "at": [-3, 2, 7] } ]
    })",
                                    "Ladder")
                          ->Get<NavigationLink>();
    EXPECT_TRUE(Navigation::Path({3, 0, 7}, {-5, 2, 7}).IsComplete());
    EXPECT_FALSE(Navigation::Path({-5, 2, 7}, {3, 0, 7}).IsComplete()) << "one way";
    EXPECT_FALSE(
        Navigation::Path({3, 0, 7}, {-5, 2, 7}, {.areas = engine::AreaMask::Named("Ground")}).IsComplete());

    const auto agent = Agent({3, 0, 7}, R"({ "speed": 2 })");
    agent->SetDestination({-6, 2, 7});
    bool crossed = false;
    for (int i = 0; i < 400; ++i) {
        game.Frame();
        crossed |= agent->Link() == link;
    }
    EXPECT_TRUE(crossed);
    EXPECT_EQ(agent->Link(), nullptr);
    EXPECT_LT(Distance(agent->Position(), {-6, 2, 7}), 0.05f);

    link->SetEnabled(false);
    EXPECT_FALSE(Navigation::Path({3, 0, 7}, {-5, 2, 7}).IsComplete());
    game.Run(0.1f);
    EXPECT_TRUE(agent->IsOnMesh());
}

TEST(NavigationRun, TheSameSeedGivesTheSameWalk) {
    const auto walk = [] {
        engine::test::Game game(5);
        game.FromJson(R"({ "BoxCollider": { "size": [12, 0.2, 12] }, "NavigationSurface": {} })");
        std::vector<Ref<NavigationAgent>> agents;
        for (int i = 0; i < 30; ++i) {
            const auto agent = game.Add<NavigationAgent>();
            agent->SetPosition(
                {engine::Random::Range(-5.0f, 5.0f), 0.1f, engine::Random::Range(-5.0f, 5.0f)});
            agents.push_back(agent);
        }
        for (int i = 0; i < 5; ++i) {
            for (const auto& agent : agents)
                agent->SetDestination(
                    {engine::Random::Range(-5.0f, 5.0f), 0.1f, engine::Random::Range(-5.0f, 5.0f)});
            game.Run(1);
        }
        std::vector<float> places;
        for (const auto& agent : agents)
            places.insert(places.end(), {agent->Position().x, agent->Position().z});
        return places;
    };
    EXPECT_EQ(walk(), walk());
}
