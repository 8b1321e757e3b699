#include "engine/net/bundle_transfer.h"

#include "engine/core/contain.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/net/bundle_cache.h"
#include "engine/net/web_request.h"

namespace engine {

std::shared_ptr<BundleTransfer> BundleTransfer::BuiltIn(const std::string& name) {
    const auto transfer = std::make_shared<BundleTransfer>();
    transfer->url = name;
    transfer->bundle = ContentBundle::BuiltIn(name);
    return transfer;
}

std::shared_ptr<BundleTransfer> BundleTransfer::FromUserFile(const std::string& name) {
    const auto transfer = std::make_shared<BundleTransfer>();
    transfer->url = name;
    try {
        transfer->bundle = ContentBundle::Open(name, UserFiles::Read(name).value_or(""));
    } catch (const std::exception& problem) {
        transfer->error = problem.what();
    }
    return transfer;
}

std::shared_ptr<BundleTransfer> BundleTransfer::Download(const std::string& url, const Expected& expected) {
    const auto transfer = std::make_shared<BundleTransfer>();
    transfer->url = url;
    transfer->expected = expected;
    const auto cached = BundleCache::Read(url, expected.version);
    if (cached && transfer->Open(*cached)) return transfer;
    if (cached) BundleCache::Remove(url);  // the file is damaged, so the bundle is downloaded anew
    transfer->error.clear();               // Open has set it for the damaged file
    transfer->request = WebRequests::Send({.url = url});
    transfer->lastNewsAt = SteadySeconds();
    return transfer;
}

BundleTransfer::~BundleTransfer() {
    if (request) request->Cancel();
}

void BundleTransfer::Update() {
    // Open checks the exact size at the end. Only a download that is much larger than expected ends early.
    constexpr std::int64_t kMostSurplus = 1 << 16;  // bytes
    if (!request) return;
    const bool hasNews = received != request->Body().size();
    received = request->Body().size();
    if (hasNews) lastNewsAt = SteadySeconds();
    if (request->IsDone())
        Finish();
    else if (static_cast<std::int64_t>(received) > expected.size + kMostSurplus)
        error = "the file is larger than listed";
    else if (SteadySeconds() - lastNewsAt > *patience)
        error = "the server does not answer";
    if (!IsDone()) return;
    request->Cancel();
    request = nullptr;
}

void BundleTransfer::Finish() {
    if (!request->Succeeded()) {
        error = request->Error().empty() ? "status " + std::to_string(request->Status()) : request->Error();
    } else if (Open(request->Body())) {
        // If the file can't be written, the log says so, and the bundle can still be used. The error belongs
        // to no object of the game, so the first argument is null.
        Contain(nullptr, [&] { BundleCache::Write(url, expected.version, request->Body()); });
    }
}

bool BundleTransfer::Open(const std::string& bytes) {
    // The errors need the prefix `engine::`, because `Error` alone means this class's function Error().
    try {
        if (static_cast<std::int64_t>(bytes.size()) != expected.size) throw engine::Error("wrong size");
        if (ContentBundle::Checksum(bytes) != expected.checksum) throw engine::Error("wrong checksum");
        bundle = ContentBundle::Open(url.substr(url.rfind('/') + 1), bytes);
    } catch (const std::exception& problem) {
        error = problem.what();
    }
    return bundle != nullptr;
}

float BundleTransfer::Progress() const {
    if (bundle) return 1;
    return request ? request->Progress() : 0;
}

}  // namespace engine
