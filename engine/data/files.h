#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// None when there is no such file; raises an error when it is there and cannot be read.
std::optional<std::string> ReadFile(const std::string& path);

// Makes missing folders. After a crash at any moment the file holds its old or its new bytes, whole.
void WriteFile(const std::string& path, std::string_view bytes);

// True for a path such as "Config/Gun" that cannot lead out of the folder it is looked up in: relative,
// without "..", and with no character that some system reads in its own way.
bool IsInnerPath(std::string_view path);

// A new empty folder that goes with its owner.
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
