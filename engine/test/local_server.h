#pragma once

#include <functional>
#include <string>
#include <thread>

namespace engine::test {

// A web server on 127.0.0.1. It serves one connection after the other, in a thread of its own.
class LocalServer {
public:
    // One request. The connection is closed when the handler returns.
    struct Call {
        void Answer(const std::string& status, const std::string& body,
                    const std::string& headers = "") const;
        // All of it, the range that was asked for, or just how long it is.
        void AnswerFile(const std::string& file, const std::string& headers = "") const;
        void AnswerHalf(const std::string& body) const;  // after announcing all of it
        void WaitForHangUp() const;

        int connection;
        std::string text;  // all that was sent
        std::string method, path, body;
    };

    explicit LocalServer(std::function<void(const Call&)> serve);
    ~LocalServer();

    std::string url;  // "http://127.0.0.1:PORT"

private:
    const int listener;
    std::thread thread;
};

}  // namespace engine::test
