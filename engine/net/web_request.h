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

// What the game asks a web server for.
struct WebQuery {
    std::string url;
    std::string method = "GET";  // also "HEAD", "POST", "PUT"
    WebHeaders headers;          // {"Range", "bytes=0-99"} asks for a part
    std::string body;
    float timeout = 0;  // real seconds until the whole answer has to be there; 0 for no limit
    // Whether redirections are followed. The new address gets the headers above, too, even if it is on
    // another host. So `follows` must be false for a request whose headers hold a secret.
    bool follows = true;
};

// A request that was sent, and its answer. Its state changes only between two frames, so a routine can wait
// for IsDone.
class WebRequest {
public:
    ~WebRequest();

    bool IsDone() const { return isDone; }
    bool Succeeded() const { return isDone && error.empty() && status < 300; }
    int Status() const { return status; }  // the HTTP status; 0 until a server answers
    // Why there is no complete answer. Empty if the server has answered, even with a status such as 404.
    const std::string& Error() const { return error; }
    const std::string& Body() const { return body; }  // grows while the answer arrives
    // A header of the answer, empty if it is missing. Capital and small letters are the same in `name`.
    std::string Header(std::string_view name) const;
    // The part of the answer that has arrived, from 0 to 1. If the server doesn't tell the size, the result
    // stays 0 until the end.
    float Progress() const;

    // Ends the request at once, with an error. The handler that was given to WebRequests::Send is not called.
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
    // The request goes on even if the caller drops the result. `onDone` is called when the request has
    // succeeded or failed, but not when it was cancelled.
    static std::shared_ptr<WebRequest> Send(WebQuery query,
                                            std::function<void(const WebRequest&)> onDone = {});

    // Sends and receives what is due, and calls the handlers of requests that are done. Waits up to `seconds`
    // for something to arrive. This function is called at the start of each frame.
    static void Update(float seconds = 0);
    static bool IsAnyOpen();  // whether a request still waits for its complete answer
    // A game without a screen calls this before each frame. While a request is open, the game's clock stands
    // still, so that a run doesn't depend on the speed of the server. If the answers take more than
    // `patience` real seconds, the clock goes on at the speed of a real one, so that the game can give up on
    // the request. The wait also ends when `isStopped` returns true.
    static void WaitForAnswers(
        double patience, bool (*isStopped)() = [] { return false; });

    // For tests with a server of their own: from now on, only this certificate is trusted.
    static void TrustCertificate(std::string file);
};

// Makes a text fit to be a part of an address or of a form: "a b&c" becomes "a%20b%26c".
std::string EscapeForUrl(std::string_view text);

}  // namespace engine
