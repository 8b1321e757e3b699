#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The player's own files, such as his save. All of them are in one folder, and names are paths below it. A
// name that leads out of the folder raises an error.
class UserFiles {
public:
    // The usual data folder of the player's system account, unless SetFolder has chosen another one.
    static const std::string& Folder();
    static void SetFolder(std::string folder);
    static void MakeFolder();  // raises an error when the game may not write into the folder

    static std::string Path(std::string_view name);                 // the full path
    static std::optional<std::string> Read(std::string_view name);  // gives no value for a missing file
    // If the machine crashes during the call, the file has either its old or its new bytes.
    static void Write(std::string_view name, std::string_view bytes);
    static void Append(std::string_view name, std::string_view bytes);
    static std::int64_t Size(std::string_view name);  // in bytes; 0 for a missing file
    static void Remove(std::string_view name);
};

}  // namespace engine
