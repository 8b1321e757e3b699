#include "engine/net/bundle_cache.h"

#include <filesystem>

#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"
#include "engine/data/user_files.h"

namespace engine {

namespace {

PerRun<std::string> cacheFolder{"BundleCache"};

// Each address has a folder. The only file in this folder has the number of the cached version as its name.
std::string CacheFolderOf(const std::string& url) {
    return *cacheFolder + "/" + std::to_string(ContentBundle::Checksum(url));
}
std::string CacheFileOf(const std::string& url, std::int64_t version) {
    return CacheFolderOf(url) + "/" + std::to_string(version);
}
void RemoveFromCache(std::string_view folder) {
    std::error_code ignored;
    std::filesystem::remove_all(UserFiles::Path(folder), ignored);
}

}  // namespace

std::optional<std::string> BundleCache::Read(const std::string& url, std::int64_t version) {
    return UserFiles::Read(CacheFileOf(url, version));
}

void BundleCache::Write(const std::string& url, std::int64_t version, std::string_view bytes) {
    Remove(url);
    UserFiles::Write(CacheFileOf(url, version), bytes);
}

void BundleCache::Remove(const std::string& url) { RemoveFromCache(CacheFolderOf(url)); }

std::int64_t BundleCache::Size() {
    using Files = std::filesystem::recursive_directory_iterator;
    std::int64_t size = 0;
    std::error_code missing;  // a missing folder has no files
    for (const auto& file : Files(UserFiles::Path(*cacheFolder), missing))
        if (file.is_regular_file()) size += static_cast<std::int64_t>(file.file_size());
    return size;
}

void BundleCache::SetFolder(std::string folder) { cacheFolder = std::move(folder); }

bool BundleCache::Has(const std::string& url, std::int64_t version) {
    std::error_code ignored;
    return std::filesystem::exists(UserFiles::Path(CacheFileOf(url, version)), ignored);
}

void BundleCache::Clear() { RemoveFromCache(*cacheFolder); }

}  // namespace engine
