/*
 * Turns names into full paths below one data folder and reads, writes, appends, measures and
 * removes the files there. Every file operation goes through Path, which checks the name and asks
 * Folder for the prefix. The folder is shared state for the whole process, so SetFolder has to
 * come before the first use, or earlier files stay behind in the old folder.
 */
#include "engine/data/user_files.h"

#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/core/error.h"
#include "engine/data/files.h"

namespace engine {

namespace {

// The advice at the end of error messages.
const std::string kOtherFolder = " choose another folder with ./play --data FOLDER";

std::string& UserFolder() {
    static std::string folder;  // empty until UserFiles::SetFolder or UserFiles::Folder is called
    return folder;
}

}  // namespace

const std::string& UserFiles::Folder() {
    std::string& folder = UserFolder();
    // Once a folder is set, the environment isn't read again.
    if (!folder.empty()) return folder;
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    // Only absolute paths count. With XDG_DATA_HOME=/data the folder is /data/orvale. If that
    // variable is unset or relative, HOME=/home/me gives /home/me/.local/share/orvale.
    if (data && data[0] == '/')
        folder = std::string(data) + "/orvale";
    else if (home && home[0] == '/')
        folder = std::string(home) + "/.local/share/orvale";
    else
        throw Error("there is no folder for the player's files: neither XDG_DATA_HOME nor HOME is set;" +
                    kOtherFolder);
    return folder;
}

// An empty `folder` makes the next call of Folder choose from the environment again.
void UserFiles::SetFolder(std::string folder) { UserFolder() = std::move(folder); }

void UserFiles::MakeFolder() {
    std::error_code problem;
    // A folder that already exists is no error here, so the access check must follow.
    std::filesystem::create_directories(Folder(), problem);
    const bool canWrite = !problem && access(Folder().c_str(), W_OK | X_OK) == 0;
    // `errno` still holds the reason from `access`, so no other system call may come between.
    if (!problem && !canWrite) problem.assign(errno, std::generic_category());
    if (problem)
        throw Error("cannot store the player's files in " + Folder() + ": " + problem.message() + ";" +
                    kOtherFolder);
}

std::string UserFiles::Path(std::string_view name) {
    if (!IsInnerPath(name)) throw Error("\"" + std::string(name) + "\" is not a path below the data folder");
    return Folder() + "/" + std::string(name);
}

std::optional<std::string> UserFiles::Read(std::string_view name) { return ReadFile(Path(name)); }

void UserFiles::Write(std::string_view name, std::string_view bytes) { WriteFile(Path(name), bytes); }

void UserFiles::Append(std::string_view name, std::string_view bytes) {
    const std::filesystem::path path = Path(name);
    // A name such as "logs/a.txt" needs its subfolder before the stream can create the file.
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary | std::ios::app);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // The stream buffers its output, so a full disk may show only at the flush. A failed opening
    // is also caught here, because the stream stays in its failed state.
    if (!file.flush()) throw Error("cannot write to " + path.string());
}

std::int64_t UserFiles::Size(std::string_view name) {
    std::error_code isMissing;
    // The error code overload doesn't throw, and any failure to get a size counts as 0.
    const auto size = std::filesystem::file_size(Path(name), isMissing);
    return isMissing ? 0 : static_cast<std::int64_t>(size);
}

void UserFiles::Remove(std::string_view name) {
    std::error_code error;
    // Removing a file that doesn't exist sets no error, so callers needn't check first.
    std::filesystem::remove(Path(name), error);
    if (error) throw Error("cannot remove " + Path(name) + ": " + error.message());
}

}  // namespace engine
