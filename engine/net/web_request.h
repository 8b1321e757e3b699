#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using WebHeaders = std::vector<std::pair<std::string, std::string>>;

// What to ask a web server for.
struct WebQuery {
    std::string url;
    std::string method = "GET";  // also "HEAD", "POST", "PUT"
    WebHeaders headers;          // {"Range", "bytes=0-99"} asks for a part
    std::string body;
    float timeout = 0;  // real seconds for all of it; 0 waits as long as it takes
    // To where an answer leads. The headers above would go along, also to another host: not with a secret.
    bool follows = true;
};

// A request on its way, and then its answer. It moves on between frames only, so a routine can wait for
// IsDone.
class WebRequest {
public:
    ~WebRequest();

    bool IsDone() const { return isDone; }
    bool Succeeded() const { return isDone && error.empty() && status < 300; }
    int Status() const { return status; }               // 0 while no server has answered
    const std::string& Error() const { return error; }  // what kept the answer away; empty for a bad status
    const std::string& Body() const { return body; }    // grows while the answer comes in
    std::string Header(std::string_view name) const;  // of the answer, in any letter case; empty when missing
    float Progress() const;                           // of the answer, from 0 to 1

    // Done at once, with an error; its handler is not called.
    void Cancel();

private:
    friend class WebRequests;
    struct Transfer;

    std::unique_ptr<Transfer> transfer;
    WebHeaders headers;
    std::string body, error;
    std::int64_t expectedSize = 0;
    int status = 0;
    bool isDone = false;
};

class WebRequests {
public:
    // It goes on also when nobody keeps the request. The handler hears of every end but a cancelled one.
    static std::shared_ptr<WebRequest> Send(WebQuery query,
                                            std::function<void(const WebRequest&)> onDone = {});

    // Runs by itself before each frame: moves the requests on and delivers what has arrived. It may wait for
    // that, up to `seconds`.
    static void Update(float seconds = 0);
    static bool IsAnyOpen();
    // For who makes frames without a screen: the game's clock stands still while an answer is on its way, so
    // that a run doesn't depend on how fast the server is. Once one has taken so many seconds, the clock goes
    // on as fast as a real one, and the game's own limits end it.
    static void WaitForAnswers(
        double patience, bool (*isStopped)() = [] { return false; });

    // For a test server: for the rest of the run its certificate is trusted, and no other.
    static void TrustCertificate(std::string file);
};

// A text as part of an address or of a form: "a b&c" becomes "a%20b%26c".
std::string EscapeForUrl(std::string_view text);

}  // namespace engine
