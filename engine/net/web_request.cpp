#include "engine/net/web_request.h"

#include <curl/curl.h>

#include <chrono>

#include "engine/core/contain.h"
#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

// All requests share one multi handle of libcurl. It works only inside Update, on the main thread, except
// that libcurl looks up host names on a thread of its own. Servers' certificates are checked, as is the
// default of libcurl.
namespace engine {

namespace {

struct OpenRequests {
    OpenRequests() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
    }
    ~OpenRequests() {
        for (const auto& request : std::exchange(requests, {})) request->Cancel();
        curl_multi_cleanup(multi);
    }

    CURLM* multi = nullptr;
    std::string trustedCertificate;                     // a file; if empty, the system's certificates apply
    std::vector<std::shared_ptr<WebRequest>> requests;  // in the order in which they were sent
    // WaitForAnswers has given up on an open request, so the game's clock goes on without the answer.
    bool hasLostPatience = false;
};

PerRun<OpenRequests> openRequests;

const FrameJob updateRequests(FramePart::Input, [] { WebRequests::Update(); });

}  // namespace

// What libcurl needs for a request until the answer is complete.
struct WebRequest::Transfer {
    Transfer(WebRequest& request, WebQuery asked, std::function<void(const WebRequest&)> handler)
        : query(std::move(asked)), onDone(std::move(handler)) {
        for (const auto& [name, value] : query.headers) {
            // libcurl sends "Name;" as a header without a value. It would leave out "Name:".
            const std::string line = value.empty() ? name + ";" : name + ": " + value;
            headerLines = curl_slist_append(headerLines, line.c_str());
        }

        curl_easy_setopt(handle, CURLOPT_URL, query.url.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        const bool isEncrypted = query.url.starts_with("https:");  // redirections must then be encrypted, too
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isEncrypted ? "https" : "http,https");
        if (!openRequests->trustedCertificate.empty())
            curl_easy_setopt(handle, CURLOPT_CAINFO, openRequests->trustedCertificate.c_str());
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, long{query.follows});
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);  // signals could reach other threads
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headerLines);
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, ToInt<long>(query.timeout * 1000));
        curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, problem);
        if (query.method == "HEAD") {
            curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
        } else if (query.method != "GET") {
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(query.body.size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, query.body.c_str());
            if (query.method != "POST") curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, query.method.c_str());
        }
        curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, TakeHeader);
        curl_easy_setopt(handle, CURLOPT_HEADERDATA, &request);
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, TakeBody);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &request);
        curl_easy_setopt(handle, CURLOPT_PRIVATE, &request);  // Update finds the request by it
        curl_multi_add_handle(multi, handle);
    }
    ~Transfer() {
        curl_multi_remove_handle(multi, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(headerLines);
    }

    // libcurl calls this and TakeBody with what has arrived. The second argument is always 1.
    static std::size_t TakeHeader(char* data, std::size_t, std::size_t size, void* target) {
        auto& request = *static_cast<WebRequest*>(target);
        const std::string_view line(data, size);
        const std::size_t colon = line.find(':');
        const bool isNewAnswer = line.starts_with("HTTP/");
        if (isNewAnswer)
            request.headers.clear();  // the headers so far belong to a redirection
        else if (colon != line.npos)
            request.headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
        return size;
    }

    static std::size_t TakeBody(char* data, std::size_t, std::size_t size, void* target) {
        auto& request = *static_cast<WebRequest*>(target);
        curl_off_t expected = 0;
        curl_easy_getinfo(request.transfer->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
        request.expectedSize = expected;
        request.body.append(data, size);
        return size;
    }

    WebQuery query;
    std::function<void(const WebRequest&)> onDone;
    CURLM* const multi = openRequests->multi;
    CURL* const handle = curl_easy_init();
    curl_slist* headerLines = nullptr;
    char problem[CURL_ERROR_SIZE] = "";  // libcurl writes its error message here
    bool hasEnded = false;               // libcurl is done; the handler is called next
};

WebRequest::~WebRequest() = default;

std::string WebRequest::Header(std::string_view name) const {
    for (const auto& [key, value] : headers)
        if (EqualsIgnoringCase(key, name)) return value;
    return {};
}

float WebRequest::Progress() const {
    if (isDone) return 1;
    return expectedSize > 0 ? static_cast<float>(body.size()) / static_cast<float>(expectedSize) : 0;
}

void WebRequest::Cancel() {
    if (isDone) return;
    isDone = true;
    error = "cancelled";
    transfer.reset();
    if (!openRequests.Exists()) return;  // the run of the game is over
    std::erase_if(openRequests->requests, [this](const auto& request) { return request.get() == this; });
}

std::shared_ptr<WebRequest> WebRequests::Send(WebQuery query, std::function<void(const WebRequest&)> onDone) {
    for (const auto& [name, value] : query.headers) {
        const bool hasLineBreak = (name + value).find_first_of("\r\n") != std::string::npos;
        if (hasLineBreak)
            throw Error("the header " + name + " of a request to " + query.url + " holds a line break");
    }
    const auto request = std::make_shared<WebRequest>();
    request->transfer = std::make_unique<WebRequest::Transfer>(*request, std::move(query), std::move(onDone));
    openRequests->requests.push_back(request);
    return request;
}

void WebRequests::Update(float seconds) {
    if (!IsAnyOpen()) return;
    CURLM* multi = openRequests->multi;
    int unused = 0;  // libcurl writes counts here
    // The null pointers mean that the call waits for nothing but libcurl's own connections.
    if (seconds > 0) curl_multi_poll(multi, nullptr, 0, RoundToInt(seconds * 1000), nullptr);
    curl_multi_perform(multi, &unused);

    while (const CURLMsg* message = curl_multi_info_read(multi, &unused)) {
        WebRequest* request = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        long status = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &status);
        request->status = static_cast<int>(status);
        request->transfer->hasEnded = true;
        if (message->data.result == CURLE_OK) continue;
        const char* problem = request->transfer->problem;
        const bool hasMessage = *problem != 0;
        request->error = hasMessage ? problem : curl_easy_strerror(message->data.result);
    }

    const auto requests = openRequests->requests;  // a copy, because handlers may send and cancel requests
    for (const auto& request : requests) {
        if (request->isDone || !request->transfer->hasEnded) continue;
        const auto onDone = std::move(request->transfer->onDone);
        request->transfer.reset();
        request->isDone = true;
        std::erase(openRequests->requests, request);
        // Contain logs an error that the handler raises. With null, the log names no object.
        if (onDone) Contain(nullptr, [&] { onDone(*request); });
    }
}

void WebRequests::WaitForAnswers(double patience, bool (*isStopped)()) {
    using Clock = std::chrono::steady_clock;
    constexpr double kFrame = 1.0 / 60;  // seconds that a frame lasts in a game without a screen
    constexpr float kSecondsPerUpdate = 0.01f;
    if (!IsAnyOpen()) return;
    const double longest = openRequests->hasLostPatience ? kFrame : patience;
    const auto end = Clock::now() + std::chrono::duration<double>(longest);
    while (IsAnyOpen() && Clock::now() < end && !isStopped()) Update(kSecondsPerUpdate);
    openRequests->hasLostPatience = IsAnyOpen();
}

void WebRequests::TrustCertificate(std::string file) { openRequests->trustedCertificate = std::move(file); }

bool WebRequests::IsAnyOpen() { return openRequests.Exists() && !openRequests->requests.empty(); }

std::string EscapeForUrl(std::string_view text) {
    // The characters that have no special meaning in an address.
    constexpr std::string_view kPlain = "-._~0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    std::string result;
    for (const char letter : text) {
        if (kPlain.find(letter) != kPlain.npos)
            result += letter;
        else
            result += "%" + ToText(static_cast<unsigned char>(letter), "X2");
    }
    return result;
}

}  // namespace engine
