// The real program, ended from outside while it saves.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <optional>

#include "engine/core/error.h"
#include "engine/core/random.h"
#include "engine/data/files.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "tests/support/battles.h"

namespace {

// Sanitized builds run much slower, so they get a tenth of the kills.
constexpr int kKills = Orvale::test::kIsSanitized ? 20 : 200;
constexpr int kSavesOfARun = 400;
constexpr const char* kCounters[] = {"gameMoney", "payMoney", "gunLevel", "totalCashEarn"};

// One run of the game without a screen, on a script and a folder of its own.
class Program {
public:
    // Starts the program that lies beside the test's own executable and ties its standard output
    // to a pipe. The data folder depends only on the given folder, so a second Program on the same
    // one continues from what the first saved.
    Program(const engine::TemporaryFolder& folder, const std::string& commands) {
        const std::string program =
            std::filesystem::read_symlink("/proc/self/exe").replace_filename("orvale_headless");
        const std::string script = folder.Path() + "/script.txt", data = folder.Path() + "/data";
        engine::WriteFile(script, commands);
        // All run where it is noon at first: a midnight between two would bring the next day's gift.
        static const std::string noon = engine::Format("Noon{0}", std::time(nullptr) / 3600 % 24 - 12);
        int ends[2];
        if (pipe(ends) != 0) throw engine::Error("no pipe");
        id = fork();
        if (id == 0) {
            dup2(ends[1], STDOUT_FILENO);
            // A positive number in TZ means west of UTC: at 15 o'clock UTC the zone is Noon3 and
            // the local time 12.
            setenv("TZ", noon.c_str(), 1);
            execl(program.c_str(), program.c_str(), "--script", script.c_str(), "--data", data.c_str(),
                  nullptr);
            // Reached only if execl fails. _exit ends the child without running the test program's
            // exit handlers or flushing its copied buffers, and the reader then sees the end of
            // the output.
            _exit(127);
        }
        // The parent must give up its own writing end, or reading would never come to an end after
        // the child is gone.
        close(ends[1]);
        output = fdopen(ends[0], "r");
    }
    // Until waitpid collects it, an ended child keeps its id, so the signal can't hit another
    // process. Waiting also ensures that the next Program doesn't share the folder with a living
    // one.
    ~Program() {
        Signal(SIGKILL);
        waitpid(id, nullptr, 0);
        std::fclose(output);
    }

    void Signal(int number) const { kill(id, number); }

    // What the script prints next; none when the program has ended.
    std::optional<int> NextNumber() {
        // Waits for output and skips lines of any other form. The name is matched but not stored,
        // so a result of 1 means that the number was read.
        for (char line[1000]; std::fgets(line, sizeof line, output);)
            if (int number; std::sscanf(line, "UserData.%*s = %d", &number) == 1) return number;
        return std::nullopt;
    }

private:
    pid_t id;
    std::FILE* output;
};

// All counters get the same number, so a mixture of two saves shows at once. The print follows the
// save: a number that was read belongs to a finished save.
std::string SaveCommands(int number) {
    std::string commands;
    for (const char* counter : kCounters)
        commands += engine::Format("set UserData.{0} {1}\n", counter, number);
    return commands + "call DSystem.SaveGameLocal\nprint UserData.gameMoney\n";
}

}  // namespace

TEST(Kill, AtAnyMomentLeavesTheLastWholeSave) {
    const engine::TemporaryFolder folder;
    engine::RandomSource random(1);
    // The temporary Program is killed at the end of this statement, after its first save has been
    // reported.
    int lastSaved = Program(folder, "profile mission3\n" + SaveCommands(1)).NextNumber().value();
    int killsDuringSaves = 0;
    for (int run = 1; run <= kKills; ++run) {
        std::string commands;
        for (const char* counter : kCounters) commands += engine::Format("print UserData.{0}\n", counter);
        // Numbers never repeat between runs: run 1 writes 400 to 799 and run 2 starts at 800.
        for (int save = 0; save < kSavesOfARun; ++save) commands += SaveCommands(run * kSavesOfARun + save);
        Program program(folder, commands + "wait 600 seconds");

        const int found = program.NextNumber().value();
        // One more than the last reported number is allowed, because the kill may fall between a
        // finished save and its print.
        ASSERT_TRUE(found == lastSaved || found == lastSaved + 1) << found << " after " << lastSaved;
        for (std::size_t other = 1; other < std::size(kCounters); ++other)
            ASSERT_EQ(program.NextNumber(), found) << kCounters[other] << " is of another save";

        // The first save of this run must be seen before the kill. Otherwise a run killed at 500
        // could be followed by an unreported 800, and the check for lastSaved + 1 would fail.
        lastSaved = program.NextNumber().value();
        usleep(random.Range(0, 4000));
        program.Signal(SIGKILL);
        while (const auto saved = program.NextNumber()) lastSaved = *saved;
        // The last save of a run has a number such as 799, and 800 % 400 is 0. Any other remainder
        // means that the kill came before the saves were through; the test needs at least one of
        // those to prove anything.
        killsDuringSaves += (lastSaved + 1) % kSavesOfARun != 0;
    }
    EXPECT_GT(killsDuringSaves, 0);
}

TEST(Kill, AnOrderlyEndSavesFirst) {
    // 0 stands for no signal: the script then ends the program itself with quit.
    for (const int signal : {0, SIGTERM, SIGHUP}) {
        const engine::TemporaryFolder folder;
        {
            Program program(
                folder,
                "profile mission3\nwait 5 frames\nset UserData.payMoney 77\nprint UserData.payMoney\n" +
                    std::string(signal ? "wait 100000 seconds" : "quit"));
            // The print shows that the value is set but not that it is saved, since the script
            // never asks for a save.
            ASSERT_EQ(program.NextNumber(), 77);
            if (signal) program.Signal(signal);
            // Waits for the end of the output, so the program finishes in its own way before the
            // destructor would kill it.
            EXPECT_EQ(program.NextNumber(), std::nullopt);
        }
        EXPECT_EQ(Program(folder, "print UserData.payMoney").NextNumber(), 77) << signal;
    }
}

// Each picture of the tour is a stage of his way.
TEST(Kill, ANewPlayerIsNewOrThroughAndNothingInBetween) {
    const std::string tour = engine::Replace(*engine::ReadFile("tours/tutorial.txt"), "profile new", "");
    // The shots become comments, which take no picture but still mark the places where a run can
    // be cut off.
    const std::string whole = engine::Replace(tour, "\nshot ", "\n#shot ");
    const std::string possessions = "\nprint UserData.gunLevel\nprint UserData.gameMoney\n";
    int stage = 0;
    for (std::size_t end = whole.find("#shot"); end != whole.npos; end = whole.find("#shot", end + 1)) {
        // The stage is counted in sanitized builds only, where every fourth one is tried.
        if (Orvale::test::kIsSanitized && ++stage % 4 != 0) continue;
        SCOPED_TRACE(whole.substr(end, 30));
        const engine::TemporaryFolder folder;
        // Plays up to the mark and waits for a printed value as proof of having got there; the end
        // of the statement then kills the program.
        ASSERT_TRUE(Program(folder, whole.substr(0, end) + possessions + "wait 100000 seconds").NextNumber());

        // Before the third battle the second run must be able to play the whole tour from the
        // start. From there on it must go straight on to mission 4.
        const bool isThrough = end > whole.find("# Battle 3");
        Program again(folder,
                      possessions + (isThrough ? "tap BtnPlay\nwait for Mission 4" : whole) + possessions);
        // The numbers come in the order of the script: gun level and cash right after the start,
        // then the gun level at the end. A new player shows 1 and 45000 first, and both ways end
        // at level 10.
        EXPECT_EQ(again.NextNumber(), isThrough ? 10 : 1);
        EXPECT_EQ(again.NextNumber() == 45000, !isThrough);
        EXPECT_EQ(again.NextNumber(), 10);
    }
}
