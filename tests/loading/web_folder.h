#pragma once

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "engine/test/game.h"
#include "engine/test/local_server.h"

namespace Orvale::test {

// Files on a web server, by their paths: "/QZ1/data.txt".
class WebFolder {
public:
    void Put(const std::string& path, std::string bytes) {
        const std::scoped_lock lock(mutex);
        files[path] = std::move(bytes);
    }
    void Silence(const std::string& path) {
        const std::scoped_lock lock(mutex);
        silent.insert(path);
    }
    int TimesAsked(const std::string& path) {
        const std::scoped_lock lock(mutex);
        return static_cast<int>(std::ranges::count(asked, path));
    }
    std::string LastRequest() {
        const std::scoped_lock lock(mutex);
        return lastRequest;
    }
    const std::string& Url() const { return server.url; }

private:
    static std::string Unescaped(const std::string& url) {
        std::string path;
        for (std::size_t i = 0; i < url.size() && url[i] != '?'; ++i) {
            const bool isCode = url[i] == '%';
            path += isCode ? static_cast<char>(std::stoi(url.substr(i + 1, 2), nullptr, 16)) : url[i];
            if (isCode) i += 2;
        }
        return path;
    }
    void Serve(const engine::test::LocalServer::Call& call) {
        std::unique_lock lock(mutex);
        const std::string path = Unescaped(call.path);
        asked.push_back(path);
        lastRequest = call.text;
        const bool isSilent = silent.contains(path), isThere = files.contains(path);
        const std::string bytes = isThere ? files.at(path) : "";
        lock.unlock();
        if (isSilent) return call.WaitForHangUp();
        call.Answer(isThere ? "200 OK" : "404 Not Found", bytes);
    }

    std::mutex mutex;
    std::map<std::string, std::string> files;
    std::set<std::string> silent;
    std::vector<std::string> asked;
    std::string lastRequest;
    engine::test::LocalServer server{[this](const auto& call) { Serve(call); }};
};

// Runs frames until it holds, for a minute at most.
inline bool ComesTrue(engine::test::Game& game, const std::function<bool()>& holds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!holds() && std::chrono::steady_clock::now() < end) game.Frame();
    return holds();
}

}  // namespace Orvale::test
