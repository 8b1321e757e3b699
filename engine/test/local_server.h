#pragma once

#include <functional>
#include <string>
#include <thread>

namespace engine::test {

// A web server on this machine, for tests of downloads and other requests. It has a thread of its own, and
// serves one connection after the other.
class LocalServer {
public:
    // One request. `status` is a text such as "200 OK". Headers are whole lines, each with "\r\n" at its end.
    struct Call {
        void Answer(const std::string& status, const std::string& body,
                    const std::string& headers = "") const;
        // `file` is the content of a file. The answer has all of it, the range that was asked for, or only
        // its length if the request's method is HEAD.
        void AnswerFile(const std::string& file, const std::string& headers = "") const;
        // Announces the whole body but sends only half of it, as when a connection breaks.
        void AnswerHalf(const std::string& body) const;
        void WaitForHangUp() const;  // until the client closes the connection

        int connection;    // the socket
        std::string text;  // the whole request
        std::string method, path, body;
    };

    // `serve` answers each request, in the server's thread. The connection is closed when it returns.
    explicit LocalServer(std::function<void(const Call&)> serve);
    ~LocalServer();

    std::string url;  // "http://127.0.0.1:PORT"

private:
    const int listener;  // the socket that takes new connections
    std::thread thread;
};

}  // namespace engine::test
