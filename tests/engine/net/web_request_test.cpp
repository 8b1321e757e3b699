/*
 * Sends real requests over HTTP and HTTPS to servers on this machine and checks what comes back. A
 * LocalServer passes each call to one function that picks the answer by path, and the echo path
 * returns the text of the request, so a test can see what was really sent. Sending returns an
 * unfinished request; the tests then call Update until nothing is open, and handlers run on the
 * way. Results are read after that loop, apart from the test that cancels a request halfway.
 */
#include "engine/net/web_request.h"

#include <gtest/gtest.h>

#include <cstdio>

#include "engine/core/error.h"
#include "engine/core/frame_loop.h"
#include "engine/data/files.h"
#include "engine/test/local_server.h"
#include "engine/text/text.h"

using engine::WebRequest, engine::WebRequests, engine::test::LocalServer;

namespace {

// The conditions stand alone instead of forming an else chain because "/half" needs two of them:
// it sends part of its answer and then holds the connection open, so the client sees a request
// that has begun but does not end.
void Serve(const LocalServer::Call& call) {
    // The value holds a colon and ends in a space, so a reader has to split at the first colon and
    // trim the rest to get "a: b".
    if (call.path == "/echo") call.Answer("200 OK", call.text, "X-Odd: a: b \r\n");
    if (call.path == "/moved") call.Answer("302 Found", "not here", "Location: /echo\r\nX-Odd: old\r\n");
    if (call.path == "/part") call.AnswerFile("0123456789", "ETag: x\r\n");
    if (call.path == "/broken") call.Answer("500 Internal Server Error", "reason");
    if (call.path == "/file") call.Answer("302 Found", "", "Location: file:///etc/passwd\r\n");
    if (call.path == "/half") call.AnswerHalf("halfhalf");
    if (call.path == "/silent" || call.path == "/half") call.WaitForHangUp();
}

class WebRequestTest : public testing::Test {
protected:
    // A destructor's body runs before the members are destroyed, so the frame loop ends while the
    // server still exists.
    ~WebRequestTest() override { engine::FrameLoop::End(); }

    // Returns when no request is open. A request to a path that stays silent therefore needs a
    // timeout or a Cancel, or this loop goes on waiting for it.
    void Finish() {
        while (WebRequests::IsAnyOpen()) WebRequests::Update(1);
    }

    LocalServer server{Serve};
};

}  // namespace

TEST_F(WebRequestTest, SendsWhatItIsToldAndReadsTheAnswer) {
    // The length is given because the text has a zero byte in the middle; without it the string
    // would end after "a".
    const std::string body("a\0b", 3);
    int calls = 0;
    // The handler adds 1 for a success and 0 for a failure, so a count of 1 means that exactly one
    // call reported success.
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
    // Sent as "X-Odd" and asked for as "x-odd": names of headers are found whatever their case.
    EXPECT_EQ(post->Header("x-odd"), "a: b");
    EXPECT_TRUE(post->Body().starts_with("POST /echo")) << post->Body();
    EXPECT_TRUE(post->Body().ends_with("\r\n\r\n" + body));
    EXPECT_NE(post->Body().find("Content-Type: application/x\r\n"), std::string::npos);
    EXPECT_NE(post->Body().find("auth-token: t\r\n"), std::string::npos);

    // "/moved" leads to "/echo", so the body shows the second request. The Range header must still
    // be in it, and X-Odd must come from the last answer and not be the "old" of the redirect.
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

TEST_F(WebRequestTest, TakesPartsAndGoesNowhereElseWhenToldSo) {
    // The file has ten bytes, 0 to 9. A range from 7 yields "789", and one from 10 begins just
    // past the last byte, which the server answers with 416.
    const auto part = WebRequests::Send({.url = server.url + "/part", .headers = {{"Range", "bytes=7-"}}});
    const auto beyond = WebRequests::Send({.url = server.url + "/part", .headers = {{"Range", "bytes=10-"}}});
    const auto head = WebRequests::Send({.url = server.url + "/part", .method = "HEAD"});
    // Without following, the redirect is itself the answer: its body can be read, but a 302 does
    // not count as success.
    const auto moved = WebRequests::Send({.url = server.url + "/moved", .follows = false});
    Finish();
    EXPECT_EQ(part->Status(), 206);
    EXPECT_EQ(part->Body(), "789");
    EXPECT_EQ(part->Header("Content-Range"), "bytes 7-9/10");
    EXPECT_EQ(beyond->Status(), 416);
    EXPECT_EQ(head->Header("Content-Length"), "10");
    EXPECT_EQ(moved->Body(), "not here");
    EXPECT_FALSE(moved->Succeeded());
}

TEST_F(WebRequestTest, TellsWhatWentWrong) {
    // An answer did arrive here, so status and body are filled and Error stays empty although the
    // request failed. The other three end without a usable answer: they have an error text and no
    // body.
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
    // A line break within a value would begin another header, so Send throws at once and returns
    // no request.
    EXPECT_THROW(WebRequests::Send({.url = server.url, .headers = {{"name", "x\r\nother: y"}}}),
                 engine::Error);
}

TEST_F(WebRequestTest, CanBeCancelledOnItsWayAndByAnotherHandler) {
    bool isHeard = false;
    const auto half = WebRequests::Send({.url = server.url + "/half"}, [&](const auto&) { isHeard = true; });
    while (half->Body().size() < 4) WebRequests::Update(1);
    // Four of the eight characters of "halfhalf" have come.
    EXPECT_EQ(half->Progress(), 0.5f);
    // Cancel takes effect at once, with no Update in between, and the handler is not called.
    half->Cancel();
    EXPECT_TRUE(half->IsDone());
    EXPECT_FALSE(half->Succeeded());
    EXPECT_FALSE(WebRequests::IsAnyOpen());

    // Declared before the first Send because that handler captures it by reference. It is filled
    // before Finish runs the handlers.
    std::shared_ptr<WebRequest> second;
    WebRequests::Send({.url = server.url + "/echo"}, [&](const auto&) { second->Cancel(); });
    second = WebRequests::Send({.url = server.url + "/silent"}, [&](const auto&) { isHeard = true; });
    Finish();
    EXPECT_FALSE(isHeard);
    WebRequests::Send({.url = server.url + "/silent"});  // left open at the end of the run
}

TEST_F(WebRequestTest, TakesOnlyACertificateThatItTrusts) {
    const engine::TemporaryFolder folder;
    // Makes a certificate that vouches for itself and names the address used in the URL, then
    // serves with it. Port 0 lets the system choose a free port, two accepted connections match
    // the two passes below, and the timeout ends the server if they never come.
    const std::string commands =
        "cd '" + folder.Path() +
        "' && openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -subj /CN=test"
        " -addext subjectAltName=IP:127.0.0.1 -keyout key.pem -out cert.pem 2>/dev/null"
        " && timeout 60 openssl s_server -www -naccept 2 -accept 127.0.0.1:0 -key key.pem -cert cert.pem "
        "2>/dev/null";
    std::FILE* secureServer = popen(commands.c_str(), "r");
    int port = 0;
    // The server prints the port it got. Lines of another form leave port at 0, so reading goes on
    // until the right line or the end of the output.
    for (char line[200]; !port && std::fgets(line, sizeof line, secureServer);)
        std::sscanf(line, "ACCEPT 127.0.0.1:%d", &port);
    // The refused attempt has to come first, since the certificate is handed over in the second
    // pass.
    for (const bool isTrusted : {false, true}) {
        if (isTrusted) WebRequests::TrustCertificate(folder.Path() + "/cert.pem");
        const auto request = WebRequests::Send({.url = "https://127.0.0.1:" + std::to_string(port)});
        Finish();
        EXPECT_EQ(request->Succeeded(), isTrusted) << request->Error();
    }
    pclose(secureServer);
}

// The letter é becomes its two UTF-8 bytes, C3 and A9, while ~ may stand in a URL as it is.
TEST(Url, EscapesWhatHasAMeaning) { EXPECT_EQ(engine::EscapeForUrl("a b&c=é~"), "a%20b%26c%3D%C3%A9~"); }
