#include "engine/net/web_request.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>
#include <thread>

#include "engine/core/error.h"
#include "engine/core/frame_loop.h"
#include "engine/text/text.h"

using engine::WebRequest, engine::WebRequests;

namespace {

// Answers on 127.0.0.1, one connection after the other, in a thread.
class SmallServer {
public:
    SmallServer() : listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(listener, 8);
        socklen_t size = sizeof address;
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread = std::thread([this] {
            for (int connection; (connection = accept(listener, nullptr, nullptr)) >= 0; close(connection))
                Serve(connection);
        });
    }
    ~SmallServer() {
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    std::string url;

private:
    static void Serve(int connection) {
        std::string asked;
        char buffer[4096];
        const auto isWhole = [&] {
            const std::size_t end = asked.find("\r\n\r\n"), length = asked.find("Content-Length: ");
            if (end == asked.npos) return false;
            return length == asked.npos ||
                   asked.size() - end - 4 >= std::strtoul(&asked[length + 16], nullptr, 10);
        };
        while (!isWhole()) {
            const ssize_t count = read(connection, buffer, sizeof buffer);
            if (count <= 0) return;
            asked.append(buffer, count);
        }
        const std::string path = engine::Split(asked, " ")[1];
        const auto answer = [&](const std::string& status, const std::string& body,
                                const std::string& more = "") {
            const std::string text = "HTTP/1.1 " + status + "\r\n" + more +
                                     "Connection: close\r\nContent-Length: " + std::to_string(body.size()) +
                                     "\r\n\r\n" + body;
            send(connection, text.data(), text.size(), MSG_NOSIGNAL);
        };
        if (path == "/echo") answer("200 OK", asked, "X-Odd: a: b \r\n");
        if (path == "/moved") answer("302 Found", "not here", "Location: /echo\r\nX-Odd: old\r\n");
        if (path == "/broken") answer("500 Internal Server Error", "reason");
        if (path == "/file") answer("302 Found", "", "Location: file:///etc/passwd\r\n");
        if (path == "/silent") read(connection, buffer, sizeof buffer);  // until the other side gives up
        if (path == "/half") {
            const std::string text = "HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf";
            send(connection, text.data(), text.size(), MSG_NOSIGNAL);
            read(connection, buffer, sizeof buffer);
        }
    }

    const int listener;
    std::thread thread;
};

class WebRequestTest : public testing::Test {
protected:
    WebRequestTest() { setenv("no_proxy", "*", 1); }
    ~WebRequestTest() override { engine::FrameLoop::End(); }

    void Finish() {
        while (WebRequests::IsAnyOpen()) WebRequests::Update(1);
    }

    SmallServer server;
};

}  // namespace

TEST_F(WebRequestTest, SendsWhatItIsToldAndReadsTheAnswer) {
    const std::string body("a\0b", 3);
    int calls = 0;
    const auto post = WebRequests::Send({.url = server.url + "/echo",
                                         .method = "POST",
                                         .headers = {{"Content-Type", "application/x"}, {"auth-token", "t"}},
                                         .body = body},
                                        [&](const WebRequest& request) { calls += request.Succeeded(); });
    EXPECT_FALSE(post->IsDone());
    Finish();
    EXPECT_TRUE(post->Succeeded());
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(post->Status(), 200);
    EXPECT_EQ(post->Header("x-odd"), "a: b");
    EXPECT_TRUE(post->Body().starts_with("POST /echo")) << post->Body();
    EXPECT_TRUE(post->Body().ends_with("\r\n\r\n" + body));
    EXPECT_NE(post->Body().find("Content-Type: application/x\r\n"), std::string::npos);
    EXPECT_NE(post->Body().find("auth-token: t\r\n"), std::string::npos);

    const auto get = WebRequests::Send({.url = server.url + "/moved", .headers = {{"Range", "bytes=2-5"}}});
    const auto head = WebRequests::Send({.url = server.url + "/echo", .method = "HEAD"});
    const auto put = WebRequests::Send({.url = server.url + "/echo", .method = "PUT", .body = "{}"});
    Finish();
    EXPECT_NE(get->Body().find("Range: bytes=2-5\r\n"), std::string::npos);
    EXPECT_EQ(get->Header("X-Odd"), "a: b");
    EXPECT_TRUE(head->Succeeded());
    EXPECT_EQ(head->Body(), "");
    EXPECT_NE(head->Header("Content-Length"), "");
    EXPECT_TRUE(put->Body().starts_with("PUT /echo") && put->Body().ends_with("{}"));
}

TEST_F(WebRequestTest, TellsWhatWentWrong) {
    const auto broken = WebRequests::Send({.url = server.url + "/broken"});
    const auto file = WebRequests::Send({.url = server.url + "/file"});
    const auto nobody = WebRequests::Send({.url = "http://127.0.0.1:1"});
    const auto silent = WebRequests::Send({.url = server.url + "/silent", .timeout = 0.1f});
    Finish();
    EXPECT_FALSE(broken->Succeeded());
    EXPECT_EQ(broken->Status(), 500);
    EXPECT_EQ(broken->Body(), "reason");
    EXPECT_EQ(broken->Error(), "");
    for (const auto& request : {file, nobody, silent}) {
        EXPECT_TRUE(request->IsDone());
        EXPECT_FALSE(request->Succeeded());
        EXPECT_NE(request->Error(), "");
        EXPECT_EQ(request->Body(), "");
    }
    EXPECT_THROW(WebRequests::Send({.url = server.url, .headers = {{"name", "x\r\nother: y"}}}),
                 engine::Error);
}

TEST_F(WebRequestTest, CanBeCancelledOnItsWayAndByAnotherHandler) {
    bool isHeard = false;
    const auto half = WebRequests::Send({.url = server.url + "/half"}, [&](const auto&) { isHeard = true; });
    while (half->Body().size() < 4) WebRequests::Update(1);
    EXPECT_EQ(half->Progress(), 0.5f);
    half->Cancel();
    EXPECT_TRUE(half->IsDone());
    EXPECT_FALSE(half->Succeeded());
    EXPECT_FALSE(WebRequests::IsAnyOpen());

    std::shared_ptr<WebRequest> second;
    WebRequests::Send({.url = server.url + "/echo"}, [&](const auto&) { second->Cancel(); });
    second = WebRequests::Send({.url = server.url + "/silent"}, [&](const auto&) { isHeard = true; });
    Finish();
    EXPECT_FALSE(isHeard);
    WebRequests::Send({.url = server.url + "/silent"});  // left open at the end of the run
}

TEST(Url, EscapesWhatHasAMeaning) { EXPECT_EQ(engine::EscapeForUrl("a b&c=é~"), "a%20b%26c%3D%C3%A9~"); }
