#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Gives no value when there is no such file. Raises an error when the file exists, but can't be read.
std::optional<std::string> ReadFile(const std::string& path);

// Also creates missing folders. If the machine crashes during the call, the file has either all of its old
// bytes or all of the new ones.
void WriteFile(const std::string& path, std::string_view bytes);

// Whether a path such as "Config/Gun" stays inside the folder in which it is looked up. It must be
// relative and have no "..". Backslashes and colons are not allowed either, because they have a special
// meaning on some systems.
bool IsInnerPath(std::string_view path);

// A folder that exists as long as this object. It is empty at first, and is deleted with all its files.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::string& Path() const { return path; }

private:
    std::string path;
};

}  // namespace engine
