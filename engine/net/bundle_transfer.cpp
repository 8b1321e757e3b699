#include "engine/net/bundle_transfer.h"

#include <chrono>

#include "engine/core/contain.h"
#include "engine/data/user_files.h"
#include "engine/net/bundle_files.h"
#include "engine/net/web_request.h"

namespace engine {

namespace {

// The game's own clocks stand still in a headless run while a request is open.
double MachineSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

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
    const auto cached = BundleFiles::Read(url, expected.version);
    if (cached && transfer->Open(*cached)) return transfer;
    if (cached) BundleFiles::Remove(url);
    transfer->error.clear();
    transfer->request = WebRequests::Send({.url = url});
    transfer->lastNewsAt = MachineSeconds();
    return transfer;
}

BundleTransfer::~BundleTransfer() {
    if (request) request->Cancel();
}

void BundleTransfer::Update() {
    if (!request) return;
    if (std::exchange(received, request->Body().size()) != request->Body().size())
        lastNewsAt = MachineSeconds();
    if (request->IsDone())
        Finish();
    else if (static_cast<std::int64_t>(received) > expected.size + (1 << 16))
        error = "the file is larger than listed";
    else if (MachineSeconds() - lastNewsAt > *patience)
        error = "the server does not answer";
    if (IsDone()) std::exchange(request, nullptr)->Cancel();
}

void BundleTransfer::Finish() {
    if (!request->Succeeded()) {
        error = request->Error().empty() ? "status " + std::to_string(request->Status()) : request->Error();
    } else if (Open(request->Body())) {
        Contain(nullptr, [&] { BundleFiles::Write(url, expected.version, request->Body()); });
    }
}

bool BundleTransfer::Open(const std::string& bytes) {
    try {
        if (static_cast<std::int64_t>(bytes.size()) != expected.size) throw engine::Error("wrong size");
        if (ContentBundle::Checksum(bytes) != expected.checksum) throw engine::Error("wrong checksum");
        bundle = ContentBundle::Open(url.substr(url.rfind('/') + 1), bytes);
    } catch (const std::exception& problem) {
        error = problem.what();
    }
    return bundle != nullptr;
}

float BundleTransfer::Progress() const { return bundle ? 1 : request ? request->Progress() : 0; }

}  // namespace engine
