#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The player's own files, by path below the data folder of this run. A path that leads out of it raises an
// error.
class UserFiles {
public:
    // The user's data folder, unless the host has given another.
    static const std::string& Folder();
    static void SetFolder(std::string folder);
    static void MakeFolder();  // raises an error where nothing can be written

    static std::string Path(std::string_view name);
    static std::optional<std::string> Read(std::string_view name);     // none when missing
    static void Write(std::string_view name, std::string_view bytes);  // whole, or not at all
    // For what comes in blocks: adds them to the end, and tells how much is there. 0 for a missing one.
    static void Append(std::string_view name, std::string_view bytes);
    static std::int64_t Size(std::string_view name);
    static void Remove(std::string_view name);
};

}  // namespace engine
