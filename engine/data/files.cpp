#include "engine/data/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "engine/core/error.h"

namespace engine {

namespace {

[[noreturn]] void FailOnFile(const char* what, const std::string& path) {
    throw Error("cannot " + std::string(what) + " " + path + ": " + std::strerror(errno));
}

class OpenFile {
    static constexpr mode_t kReadAndWriteForAll = 0666;  // the process's umask takes away what it forbids

public:
    OpenFile(const std::string& path, int flags)
        : handle(open(path.c_str(), flags | O_CLOEXEC, kReadAndWriteForAll)) {}
    ~OpenFile() {
        if (handle >= 0) close(handle);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    const int handle;  // below 0 when the file could not be opened
};

std::string FolderOf(const std::string& path) {
    const std::string folder = std::filesystem::path(path).parent_path();
    return folder.empty() ? "." : folder;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    constexpr std::size_t kSmallestBuffer = 4096;  // bytes
    const OpenFile file(path, O_RDONLY);
    const bool isMissing = file.handle < 0 && (errno == ENOENT || errno == ENOTDIR);
    if (isMissing) return std::nullopt;
    struct stat state {};
    if (file.handle < 0 || fstat(file.handle, &state) != 0) FailOnFile("read", path);

    // Some files, such as those in /proc, report a size of 0. So this reads until no more bytes come. The
    // buffer has one byte more than the file, so that the last call of `read` has room, too.
    std::string bytes(static_cast<std::size_t>(state.st_size) + 1, '\0');
    std::size_t done = 0;
    while (true) {
        if (done == bytes.size()) bytes.resize(std::max<std::size_t>(done * 2, kSmallestBuffer));
        const ssize_t count = read(file.handle, bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) FailOnFile("read", path);
        if (count == 0) break;
        done += count;
    }
    bytes.resize(done);
    return bytes;
}

void WriteFile(const std::string& path, std::string_view bytes) {
    std::error_code ignored;  // if the folder can't be created, opening the file fails with a clearer error
    std::filesystem::create_directories(FolderOf(path), ignored);
    const std::string newPath = path + ".new";
    {
        const OpenFile file(newPath, O_WRONLY | O_CREAT | O_TRUNC);
        if (file.handle < 0) FailOnFile("write", path);
        while (!bytes.empty()) {
            const ssize_t count = write(file.handle, bytes.data(), bytes.size());
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) FailOnFile("write", path);
            bytes.remove_prefix(count);
        }
        if (fsync(file.handle) != 0) FailOnFile("write", path);
    }
    if (std::rename(newPath.c_str(), path.c_str()) != 0) FailOnFile("write", path);
    const OpenFile folder(FolderOf(path), O_RDONLY);
    if (folder.handle >= 0) fsync(folder.handle);  // writes the renaming to the disk, too
}

bool IsInnerPath(std::string_view path) {
    if (path.empty() || path.front() == '/') return false;
    constexpr std::string_view kForbidden("\\:\0", 3);  // the length, because the last character is a zero
    if (path.find_first_of(kForbidden) != path.npos) return false;
    std::size_t begin = 0;
    while (begin <= path.size()) {
        const std::size_t end = std::min(path.find('/', begin), path.size());
        if (path.substr(begin, end - begin) == "..") return false;
        begin = end + 1;
    }
    return true;
}

TemporaryFolder::TemporaryFolder() : path(std::filesystem::temp_directory_path() / "orvale-XXXXXX") {
    if (!mkdtemp(path.data())) FailOnFile("make the folder", path);
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

}  // namespace engine
