#include "engine/host/host.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/host/application.h"
#include "engine/host/script.h"
#include "engine/net/web_request.h"
#include "engine/test/local_server.h"
#include "engine/ui/widgets.h"

using engine::HostOptions, engine::Script;

namespace {

// Plays a small game of its own, with a screen that has one button.
class Hosts : public testing::Test {
protected:
    struct Result {
        int code;
        std::string out, errors;
    };

    Hosts() {
        const std::string assets = std::filesystem::absolute("assets");
        std::filesystem::create_directory(folder.Path() + "/Scenes");
        std::filesystem::create_directory_symlink(assets + "/Shaders", folder.Path() + "/Shaders");
        engine::WriteFile(folder.Path() + "/Scenes/Demo.json",
                          R"({"children": [{"name": "Screen", "Canvas": {},
            "HostProbe": {}, "children": [{"name": "More", "Button": {"click": "OnMore"}}]}]})");
        engine::Resources::SetRoot(folder.Path());
    }
    ~Hosts() override { engine::Resources::SetRoot(std::filesystem::absolute("assets")); }

    Result Play(const std::string& script, std::vector<const char*> options = {}) {
        const std::string file = folder.Path() + "/script";
        engine::WriteFile(file, script);
        options.insert(options.begin(), {"game", "--headless", "--script", file.c_str()});
        testing::internal::CaptureStdout();
        testing::internal::CaptureStderr();
        const int code = engine::HeadlessHost().Run(static_cast<int>(options.size()), options.data());
        return {code, testing::internal::GetCapturedStdout(), testing::internal::GetCapturedStderr()};
    }

    const engine::TemporaryFolder folder;
};

class HostProbe : public engine::Component {
    DESCRIBED(Component)
    void OnSceneStart() override { runs = engine::SettingsStore::GetInt("runs") + 1; }
    void OnFrame() override {
        backs += engine::Input::BackPressed();
        count += engine::Input::KeyHeld("N");
    }
    void OnMore() { count += step; }
    void OnCreate() override { engine::Application::Ending->Add(this, &HostProbe::Save); }
    void Stop() { std::raise(SIGTERM); }
    void Save() {
        engine::SettingsStore::SetInt("runs", runs);
        engine::SettingsStore::Flush();
    }
    void Block() { engine::Input::Block(0.5f); }
    void Add(int a, int b) { count += a * b; }
    void Ask(const std::string& url) {
        const auto asked = engine::Time::Frame();
        engine::WebRequests::Send({url}, [this, asked](const engine::WebRequest& answer) {
            status = answer.Status();
            framesUntilAnswer = static_cast<int>(engine::Time::Frame() - asked);
        });
    }

    int count = 0, step = 1, backs = 0, runs = 0, status = 0, framesUntilAnswer = -1;
    std::string note;
};
DESCRIBE(HostProbe, count, step, backs, runs, status, framesUntilAnswer, note, OnMore, Stop, Save, Block, Add,
         Ask)

}  // namespace

TEST_F(Hosts, PlayAScript) {
    const std::string shot = folder.Path() + "/shot.png";
    const Result result = Play(R"(# A tour of the commands.
wait for More
call HostProbe.Block
tap More
tap /Screen/More   # by its path
set HostProbe.step 10
tap 0.5 0.5
hold More
wait 3 frames
release
call HostProbe.Add 20 5
print HostProbe.count
back
wait 0.5 seconds
drag 0.1 0.1 0.2 0.2 0.1
set HostProbe.note two words
print HostProbe.note
print HostProbe.backs
shot )" + shot + R"(
quit
print HostProbe.never
)",
                               {"--size", "320x180"});
    EXPECT_EQ(result.errors, "");
    EXPECT_EQ(result.out, "HostProbe.count = 122\nHostProbe.note = two words\nHostProbe.backs = 1\n");
    EXPECT_EQ(result.code, 0);
    EXPECT_EQ(engine::ReadFile(shot).value_or("").substr(1, 3), "PNG");
}

TEST_F(Hosts, EndWithTheLineThatFailed) {
    struct Case {
        const char* script;
        const char* error;
    };
    const Case cases[] = {
        {"wait 1 frames\ntap Nothing\nprint HostProbe.count",
         "script:2: there is no \"Nothing\" on any canvas now"},
        {"set HostProbe.step many", "script:1: \"many\" is not a valid integer"},
        {"set HostProbe.size 1", "script:1: HostProbe has no field \"size\""},
        {"call HostProbe.Add 1", "script:1: HostProbe.Add needs 2 arguments"},
        {"print Nobody.count", "script:1: there is no type called Nobody"},
        {"wait for Nobody", "script:1: after 60 s there is still no \"Nobody\""},
        {"wait until HostProbe.count > 0", "script:1: after five minutes HostProbe.count is still 0"},
        {"back\nprofile other", "script:2: write profile NAME, in the first line"},
        {"profile nobody", "there is no profile tours/profiles/nobody.json"},
        {"back\n\njump", "script:3: there is no command \"jump\""},
        {"wait 5 hours", "script:1: write wait 60 frames"},
    };
    for (const Case& one : cases) {
        const Result result = Play(one.script);
        EXPECT_EQ(result.code, 1) << one.script;
        EXPECT_NE(result.errors.find(one.error), std::string::npos)
            << one.script << " gave " << result.errors;
        EXPECT_EQ(result.out, "") << one.script;
    }
}

TEST_F(Hosts, KeepDataOnlyWhereTheyAreTold) {
    const std::string data = folder.Path() + "/data";
    const std::string script = "wait 1 frames\nprint HostProbe.runs";
    EXPECT_EQ(Play(script).out, "HostProbe.runs = 1\n");
    EXPECT_EQ(Play(script).out, "HostProbe.runs = 1\n");
    EXPECT_EQ(Play(script, {"--data", data.c_str()}).out, "HostProbe.runs = 1\n");
    EXPECT_EQ(Play(script, {"--data", data.c_str()}).out, "HostProbe.runs = 2\n");
}

TEST_F(Hosts, WaitForAValueWhileAKeyIsHeld) {
    const Result result = Play(
        "hold key N\nwait until HostProbe.count >= 30\nrelease key N\nwait 5 frames\n"
        "print HostProbe.count\nset TimeService.delay 2\nwait until TimeService.delay 2");
    EXPECT_EQ(result.out + result.errors, "HostProbe.count = 30\n");
}

TEST_F(Hosts, NeverPutAProfileOverASave) {
    const std::string data = folder.Path() + "/data";
    EXPECT_EQ(Play("profile\nwait 1 frames", {"--data", data.c_str()}).code, 0);
    EXPECT_NE(Play("profile\nwait 1 frames", {"--data", data.c_str()}).errors.find("already has a save"),
              std::string::npos);
}

TEST_F(Hosts, TellWhereNothingCanBeKept) {
    const Result result = Play("wait 1 frames", {"--data", "/dev/null/home"});
    EXPECT_EQ(result.errors,
              "error: cannot store the player's files in /dev/null/home: Not a directory; choose another "
              "folder with ./play --data FOLDER\n");
    EXPECT_EQ(result.code, 1);
}

TEST_F(Hosts, TellTheGameWhenTheSystemEndsThem) {
    const std::string data = folder.Path() + "/data";
    Play("wait 1 frames\ncall HostProbe.Stop\nwait 5 frames\nprint HostProbe.never",
         {"--data", data.c_str()});
    EXPECT_EQ(Play("wait 1 frames\nprint HostProbe.runs", {"--data", data.c_str()}).out,
              "HostProbe.runs = 2\n");
}

TEST_F(Hosts, StandStillUntilAWebRequestIsAnswered) {
    const engine::test::LocalServer server([](const engine::test::LocalServer::Call& call) {
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        call.Answer("204 No Content", "");
    });
    const Result result = Play("call HostProbe.Ask " + server.url +
                               "/\nwait 2 frames\nprint HostProbe.status\nprint HostProbe.framesUntilAnswer");
    EXPECT_EQ(result.out, "HostProbe.status = 204\nHostProbe.framesUntilAnswer = 0\n") << result.errors;
}

TEST(HostOptions, AreChecked) {
    const auto parse = [](std::vector<const char*> options) {
        options.insert(options.begin(), "game");
        return HostOptions::Parse(static_cast<int>(options.size()), options.data());
    };
    const HostOptions options =
        parse({"--scene", "Street", "--size", "800x600", "--seed", "7", "--headless"});
    EXPECT_EQ(options.scene, "Street");
    EXPECT_EQ(options.width, 800);
    EXPECT_EQ(options.height, 600);
    EXPECT_EQ(options.seed, 7u);
    for (const auto& wrong : std::vector<std::vector<const char*>>{
             {"--scene"}, {"--size", "800"}, {"--size", "0x600"}, {"--seed", "x"}, {"--full"}, {"file"}})
        EXPECT_THROW(parse(wrong), engine::Error) << wrong[0];
}
