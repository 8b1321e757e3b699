#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Keeps downloaded bundles of assets (engine/data/content_bundle.h) among the player's files. For each
// address there is one version: a new version replaces the one before.
class BundleCache {
public:
    static bool Has(const std::string& url, std::int64_t version);
    static std::optional<std::string> Read(const std::string& url, std::int64_t version);
    // Raises an error if the file can't be written.
    static void Write(const std::string& url, std::int64_t version, std::string_view bytes);
    static void Remove(const std::string& url);
    static void Clear();

    static std::int64_t Size();  // of the whole cache, in bytes
    // Chooses another folder in the player's data folder, for the rest of the run.
    static void SetFolder(std::string folder);
};

}  // namespace engine
