#include <algorithm>
#include <filesystem>

#include "engine/text/text.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"

using Orvale::test::GameServer, Orvale::test::RealGame;

namespace {

std::vector<std::string> TourNames() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator("tours"))
        if (file.path().extension() == ".txt") names.push_back(file.path().stem());
    std::ranges::sort(names);
    return names;
}

class Tour : public testing::TestWithParam<std::string> {};

}  // namespace

TEST_P(Tour, PlaysToItsEndAndLeavesASaveThatLoads) {
    std::optional<GameServer> server;
    if (GetParam() == "cloud") {
        server.emplace().SetTime("2025/03/05 12:00:00");
        server->AddSamples();
        server->Announce();
    }
    RealGame game(RealGame::ProfileOfTour(GetParam()));
    game.PlayTour(GetParam());
    game.Restart();
    game.Run(1);
}

TEST_P(Tour, IsListedInTheReadme) {
    const std::string entry = "`" + GetParam() + ".txt`";
    EXPECT_NE(engine::ReadFile("tours/README.md")->find(entry), std::string::npos);
}

INSTANTIATE_TEST_SUITE_P(All, Tour, testing::ValuesIn(TourNames()),
                         [](const auto& tour) { return engine::Replace(tour.param, "-", "_"); });
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(Tour);
