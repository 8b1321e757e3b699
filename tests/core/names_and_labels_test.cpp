/*
 * Checks the generated user names, the random draws from the name table and the labels that take
 * their text from the resource table. The name tests run a small HTTP server on the loopback
 * address, write its URL into a temporary asset folder and drive the generator's routine by hand
 * until it ends. Tables are loaded from literal text, and the labels fill in once the texts are
 * marked as loaded.
 */
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "config/tables/screens/config_username.h"
#include "engine/data/resources.h"
#include "engine/net/web_request.h"
#include "engine/test/game.h"
#include "ui/localized_text_component.h"
#include "ui/resource_string_controller.h"
#include "unused/game/helpers/username_generator.h"

using engine::test::Game;
using testing::ElementsAre;
using namespace Orvale;

namespace {

// A name service that answers once.
class NameService {
public:
    // Binds to port 0, so the system picks a free port, which getsockname then reads back for the
    // URL. Listening begins before the thread starts, so a client that connects early waits in the
    // queue instead of being refused.
    explicit NameService(std::string answer) : listener(socket(AF_INET, SOCK_STREAM, 0)) {
        // Keeps a proxy set in the environment from taking the loopback request.
        setenv("no_proxy", "*", 1);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(listener, 1);
        socklen_t size = sizeof address;
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // The thread starts last, when the socket is ready, and holds its own copy of the answer
        // because the parameter ends with the constructor.
        thread = std::thread([this, answer] {
            const int connection = accept(listener, nullptr, nullptr);
            char buffer[4096];
            const ssize_t count = read(connection, buffer, sizeof buffer);
            // A failed read returns -1, which must not become a huge length.
            asked.assign(buffer, std::max<ssize_t>(count, 0));
            const std::string text =
                "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(answer.size()) +
                "\r\n\r\n" + answer;
            // The flag avoids a SIGPIPE that would end the test process if the client has already
            // gone.
            send(connection, text.data(), text.size(), MSG_NOSIGNAL);
            close(connection);
        });
    }
    // Joining waits for the one connection, so a test that creates a service must also send it a
    // request.
    ~NameService() {
        if (thread.joinable()) thread.join();
        close(listener);
    }
    // Joining first makes sure the thread has finished writing the request before it is read. It
    // can be called once, since a joined thread can't be joined again.
    std::string Asked() {
        thread.join();
        return asked.substr(0, asked.find(" HTTP"));
    }

    std::string url;

private:
    const int listener;
    std::string asked;
    std::thread thread;
};

// Runs the generator against the given URL and returns the names it hands out. The list ends with
// the empty name that marks the supply as used up, so an expected list ends with "" too.
std::vector<std::string> NamesFrom(Game& game, const std::string& url) {
    const engine::TemporaryFolder assets;
    engine::WriteFile(assets.Path() + "/Config/UsernameService.txt", url + "\n");
    engine::Resources::SetRoot(assets.Path());
    // The three rows hold the same name, so the expected list doesn't depend on which rows are
    // drawn or in what order.
    ConfigManager::instance()->configUsername.NewTable().LoadFromString("id\tname\n1\tada\n2\tada\n3\tada\n");
    const auto routine = game.Add<LocalizedText_Component>()->StartRoutine(UsernameGenerator::GenerateName());
    // The routine waits for the web request, so requests and frames must both advance here, or the
    // loop would never end.
    while (routine.IsRunning()) {
        engine::WebRequests::Update(0.1f);
        game.Frame();
    }
    engine::Resources::SetRoot("assets");
    std::vector<std::string> names;
    while (names.empty() || !names.back().empty()) names.push_back(UsernameGenerator::GetName());
    return names;
}

}  // namespace

TEST(UsernameGenerator, AsksTheServiceForThreeNames) {
    Game game;
    // Generating must discard names added earlier, so this one may not appear in the result.
    UsernameGenerator::AddUsername("left over");
    NameService service(R"({"data": [{"username": "jane.doe"}, {"username": "max"}, {"username": "a.b"}]})");
    // A name is cut at the first dot and gets a capital letter: "jane.doe" becomes "Jane".
    EXPECT_THAT(NamesFrom(game, service.url), ElementsAre("Jane", "Max", "A", ""));
    EXPECT_EQ(service.Asked(), "GET /api/v1/users?_quantity=3");
}

TEST(UsernameGenerator, TakesTheTablesNamesWhenTheServiceFails) {
    Game game;
    EXPECT_THAT(NamesFrom(game, ""), ElementsAre("Ada", "Ada", "Ada", ""));
    EXPECT_THAT(NamesFrom(game, "http://127.0.0.1:1"), ElementsAre("Ada", "Ada", "Ada", ""));
    NameService service(R"({"data": [{"username": "jane.doe"}]})");
    // The service gives one name of the three asked for. It is kept, and three table names follow
    // it.
    EXPECT_THAT(NamesFrom(game, service.url), ElementsAre("Jane", "Ada", "Ada", "Ada", ""));
}

TEST(ConfigUsername, DrawsDifferentNames) {
    Game game;
    auto& table = ConfigManager::instance()->configUsername;
    table.NewTable().LoadFromString("id\tname\n1\ta\n2\tb\n3\tc\n");
    // Asking for the whole table returns its rows in order, and asking for more than it has
    // returns none.
    EXPECT_EQ(table()->GetRandom(3), table()->records);
    EXPECT_TRUE(table()->GetRandom(4).empty());
    // Repeated because a single draw could differ by luck.
    for (int i = 0; i < 20; ++i) {
        const auto drawn = table()->GetRandom(2);
        EXPECT_NE(drawn.at(0), drawn.at(1));
    }
}

TEST(LocalizedTextComponent, WaitsForTheTexts) {
    Game game;
    const auto label = game.FromJson(R"({ "Label": { "text": "Before" },
        "LocalizedText_Component": { "idText": 7, "UpperCase_FirstLetter": true, "UpperCase_All": true } })")
                           ->Get<engine::Label>();
    // The texts are not loaded yet, so the label must keep its own text.
    game.Run(0.1f);
    EXPECT_EQ(label->Text(), "Before");
    ConfigManager::instance()->ConfigResourceString.NewTable().LoadFromString(
        "id\tVal\n7\tHELLO élan big  world\n8\tLevel 2 a\n9\t\n");
    game.Add<ResourceStringController>()->Loaded = true;
    game.Frame();
    // With both flags set, the first-letter form wins. It lowers the remaining letters, handles
    // the accented one and keeps the double space.
    EXPECT_EQ(label->Text(), "Hello Élan Big  World");

    const auto world = game.FromJson(
        R"({ "WorldText": { "text": "Before" }, "LocalizedText_Component": { "idText": 8, "UpperCase_All": true } })");
    // The texts are loaded by now, so the label is filled while it is being created, without
    // another frame.
    EXPECT_EQ(world->Get<engine::WorldText>()->Text(), "LEVEL 2 A");
    // Row 9 has an empty text, which leaves the old label standing.
    world->Get<LocalizedText_Component>()->SetText(9);
    EXPECT_EQ(world->Get<engine::WorldText>()->Text(), "LEVEL 2 A");
}
