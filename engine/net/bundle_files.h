#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The files of the cache of bundles: of each address the latest one.
class BundleFiles {
public:
    static std::optional<std::string> Read(const std::string& url, std::int64_t version);
    static void Write(const std::string& url, std::int64_t version, std::string_view bytes);
    static void Remove(const std::string& url);

    static std::int64_t Size();                 // of all together, in bytes
    static void SetFolder(std::string folder);  // below the player's data, for the rest of the run
};

}  // namespace engine
