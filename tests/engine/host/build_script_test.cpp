// What ./play and ./test do before they build: tools/build.sh.
#include <gtest/gtest.h>

#include <cstdio>
#include <map>

#include "engine/core/error.h"
#include "engine/data/files.h"
#include "engine/host/options.h"
#include "engine/text/text.h"

namespace {

// What commands print after the script is read.
std::string Tell(const std::string& environment, const std::string& commands) {
    const std::string whole = "env -u JOBS -u CCACHE_DIR -u XDG_CACHE_HOME LC_ALL=C " + environment +
                              " bash -euo pipefail -c '. tools/build.sh; " + commands + "' 2>&1";
    std::FILE* const shell = popen(whole.c_str(), "r");
    std::string told;
    for (int letter; (letter = std::fgetc(shell)) != EOF;) told += static_cast<char>(letter);
    EXPECT_EQ(pclose(shell), 0) << told;
    return told;
}

}  // namespace

// On a machine with 16 cores and 60 GB. Files of 4 GB in a container's memory don't count, as a second build
// has them there.
TEST(BuildScript, StartsNoMoreCompilersThanAContainerHolds) {
    const std::string stat = "anon 1\nactive_file 1000000000\ninactive_file 1000000000\n",
                      oldStat = stat + "total_active_file 2000000000\ntotal_inactive_file 2000000000\n";
    const std::map<std::string, std::string> four{
        {"memory.max", "4294967296"}, {"memory.current", "2100000000"}, {"memory.stat", stat}};
    const struct {
        const char *what, *groups;
        std::map<std::string, std::string> files;
        int expected;
    } cases[] = {
        {"no groups", "", {}, 18},
        {"without a limit",
         "0::/user.slice",
         {{"user.slice/memory.max", "max"}, {"user.slice/cpu.max", "max 100000"}},
         18},
        {"4 GB", "0::/", four, 4},
        {"4 GB in a group around", "0::/a/b c", four, 4},
        {"older groups",
         "12:cpu,cpuacct:/docker/1\n4:memory:/docker/1\n0::/",
         {{"memory/memory.limit_in_bytes", "4294967296"},
          {"memory/memory.usage_in_bytes", "4100000000"},
          {"memory/memory.stat", oldStat}},
         4},
        {"nothing left", "0::/", {{"memory.max", "1000000000"}, {"memory.current", "999999999"}}, 1},
        {"one core and a half", "0::/", {{"cpu.max", "150000 100000"}}, 4},
        {"older groups with two cores",
         "1:cpu:/",
         {{"cpu/cpu.cfs_quota_us", "200000"}, {"cpu/cpu.cfs_period_us", "100000"}},
         4},
    };
    for (const auto& [what, groups, files, expected] : cases) {
        const engine::TemporaryFolder system;
        engine::WriteFile(system.Path() + "/proc/meminfo",
                          "MemTotal: 65000000 kB\nMemAvailable: 60000000 kB\n");
        if (*groups) engine::WriteFile(system.Path() + "/proc/self/cgroup", groups + std::string("\n"));
        for (const auto& [name, text] : files)
            engine::WriteFile(system.Path() + "/sys/fs/cgroup/" + name, text + "\n");
        EXPECT_EQ(Tell("OMP_NUM_THREADS=16 ORVALE_SYSTEM=\"" + system.Path() + "\"", "at_once 2"),
                  std::to_string(expected) + "\n")
            << what;
    }
}

TEST(BuildScript, CompilesWithoutAHomeToWriteTo) {
    const engine::TemporaryFolder home;
    const std::string compile =
        "find_cache; echo $CCACHE_DIR; ccache c++ -x c++ -c /dev/null -o \"" + home.Path() + "/nothing.o\"";
    EXPECT_EQ(Tell("CCACHE_DIR= HOME=\"" + home.Path() + "\"", compile), "\n");
    EXPECT_TRUE(Tell("HOME=/dev/null", compile).ends_with("/build/ccache\n"));
}

TEST(PlayScript, AnswersAtOnceWithTheOptionsOfTheGame) {
    using engine::HostOptions;
    const std::string help = HostOptions::Help();
    EXPECT_EQ(Tell("ORVALE_BUILD=live", "./play --help"), help);
    for (const char* wrong : {"--full", "file", "--size", "--server"})
        EXPECT_TRUE(Tell("ORVALE_BUILD=live", std::string("! ./play --seed 7 ") + wrong).ends_with(help))
            << wrong;
    for (const std::string& line : engine::Split(help, "\n")) {
        if (!line.starts_with("  --")) continue;
        const std::string option = engine::Split(line, " ", engine::EmptyParts::Drop).front();
        const char* const arguments[] = {"game", option.c_str(), "7"};
        try {
            HostOptions::Parse(3, arguments);
        } catch (const engine::Error& error) {
            EXPECT_NE(error.what(), "there is no option " + option);
        }
    }
}
