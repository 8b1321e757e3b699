#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Downloaded bundles among the player's files: of each address the latest version.
class BundleCache {
public:
    static bool Has(const std::string& url, std::int64_t version);
    static std::optional<std::string> Read(const std::string& url, std::int64_t version);
    static void Write(const std::string& url, std::int64_t version, std::string_view bytes);
    static void Remove(const std::string& url);
    static void Clear();

    static std::int64_t Size();                 // of all together, in bytes
    static void SetFolder(std::string folder);  // below the player's data, for the rest of the run
};

}  // namespace engine
