#include "engine/test/local_server.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <optional>

#include "engine/text/text.h"

namespace engine::test {

namespace {

constexpr std::string_view kHeadEnd = "\r\n\r\n";  // stands between a request's headers and its body

bool IsWholeRequest(const std::string& text) {
    constexpr std::string_view kLength = "Content-Length: ";
    const std::size_t headEnd = text.find(kHeadEnd), length = text.find(kLength);
    if (headEnd == text.npos) return false;
    if (length == text.npos) return true;
    const std::size_t bodySize = text.size() - headEnd - kHeadEnd.size();
    return bodySize >= std::strtoul(&text[length + kLength.size()], nullptr, 10);
}

// Gives nothing if the whole request does not arrive within some seconds, because all other connections wait
// for this one.
std::optional<std::string> ReadRequest(int connection) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::seconds(10);
    std::string text;
    while (!IsWholeRequest(text)) {
        char buffer[65536];
        pollfd arrival{connection, POLLIN, 0};
        const auto timeLeft = std::chrono::duration_cast<std::chrono::milliseconds>(end - Clock::now());
        const bool hasArrived = poll(&arrival, 1, std::max(static_cast<int>(timeLeft.count()), 0)) == 1;
        if (!hasArrived) return std::nullopt;
        const ssize_t count = read(connection, buffer, sizeof buffer);
        if (count <= 0) return std::nullopt;
        text.append(buffer, count);
    }
    return text;
}

// `head` has the status and the headers, as whole lines. `length` is the announced size of the body.
void SendAnswer(int connection, const std::string& head, std::size_t length, const std::string& body) {
    const std::string text = "HTTP/1.1 " + head +
                             "Connection: close\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n" +
                             body;
    send(connection, text.data(), text.size(), MSG_NOSIGNAL);
}

}  // namespace

LocalServer::LocalServer(std::function<void(const Call&)> serve)
    : listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    setenv("no_proxy", "*", /*overwrite=*/1);  // requests to this server must not go through a proxy
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
    constexpr int kWaitingConnections = 32;
    listen(listener, kWaitingConnections);
    socklen_t size = sizeof address;
    // The port was 0 until now, so bind has chosen a free one.
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    thread = std::thread([this, serve = std::move(serve)] {
        while (true) {
            const int connection = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
            if (connection < 0) return;  // the destructor has shut the listener down
            if (const auto text = ReadRequest(connection)) {
                const auto words = Split(text->substr(0, text->find("\r\n")), " ");  // "GET /path HTTP/1.1"
                const std::string body = text->substr(text->find(kHeadEnd) + kHeadEnd.size());
                if (words.size() >= 2) serve({connection, *text, words.at(0), words.at(1), body});
            }
            close(connection);
        }
    });
}

LocalServer::~LocalServer() {
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
}

void LocalServer::Call::Answer(const std::string& status, const std::string& body,
                               const std::string& headers) const {
    SendAnswer(connection, status + "\r\n" + headers, body.size(), body);
}

void LocalServer::Call::AnswerFile(const std::string& file, const std::string& headers) const {
    if (method == "HEAD") return SendAnswer(connection, "200 OK\r\n" + headers, file.size(), "");
    const std::size_t range = text.find("\r\nRange: bytes=");
    if (range == text.npos) return Answer("200 OK", file, headers);
    std::size_t first = 0, last = file.size() - 1;
    std::sscanf(&text[range], "\r\nRange: bytes=%zu-%zu", &first, &last);
    last = std::min(last, file.size() - 1);
    if (first > last) return Answer("416 Range Not Satisfiable", "", headers);
    const std::string sentRange = std::to_string(first) + "-" + std::to_string(last);
    Answer("206 Partial Content", file.substr(first, last - first + 1),
           headers + "Content-Range: bytes " + sentRange + "/" + std::to_string(file.size()) + "\r\n");
}

void LocalServer::Call::AnswerHalf(const std::string& body) const {
    SendAnswer(connection, "200 OK\r\n", body.size(), body.substr(0, body.size() / 2));
}

void LocalServer::Call::WaitForHangUp() const {
    char byte;
    while (read(connection, &byte, 1) > 0) continue;
}

}  // namespace engine::test
