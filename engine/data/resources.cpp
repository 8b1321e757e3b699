#include "engine/data/resources.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <map>
#include <utility>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/asset_view.h"
#include "engine/data/files.h"
#include "engine/text/text.h"

namespace engine {

namespace {

const std::initializer_list<std::string_view> kTextExtensions = {".txt", ".json"};

std::string& ChosenRoot() {
    static std::string folder;  // see Resources::SetRoot; empty for the usual folder
    return folder;
}

std::string WithSlash(std::string_view folder) {
    return std::string(folder) + (folder.ends_with('/') ? "" : "/");
}

std::string FindAssetRoot() {
    if (!ChosenRoot().empty()) return ChosenRoot();
    if (const char* folder = std::getenv("ORVALE_ASSETS")) return folder;
    std::error_code ignored;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", ignored);
    for (auto folder = program.parent_path(); folder.has_relative_path(); folder = folder.parent_path())
        if (std::filesystem::is_directory(folder / "assets", ignored)) return folder / "assets";
    log::Error("there is no folder \"assets\" beside or above " + program.string());
    return {};
}

// The list of all files below the root.
struct AssetFiles {
    explicit AssetFiles(std::string folder) : root(std::move(folder)) {
        if (root.empty()) return;
        const std::size_t rootSize = WithSlash(root).size();
        std::error_code error, ignored;
        auto entry = std::filesystem::recursive_directory_iterator(
            root, std::filesystem::directory_options::follow_directory_symlink, error);
        for (; !error && entry != end(entry); entry.increment(error)) {
            if (!entry->is_regular_file(ignored)) continue;
            const std::string path = entry->path().native().substr(rootSize);
            const auto [other, isNew] = files.emplace(ToLower(path), path);
            if (!isNew)
                log::Error("two assets differ only in letter case: " + other->second + " and " + path);
        }
        if (error) log::Error("cannot read the assets in " + root + ": " + error.message());
    }

    std::string root;
    // The path of each file below the root, by the same path in lower case. The map is sorted, so the files
    // of a folder follow each other.
    std::map<std::string, std::string, std::less<>> files;
};

AssetFiles& BuiltIn() {
    static AssetFiles index(FindAssetRoot());
    return index;
}

PerRun<std::map<std::string, std::string>> mountedFiles;  // the bytes of each file, by its path in lower case

// Returns the bytes of a mounted file, or nullptr.
const std::string* Mounted(std::string_view path, std::string_view extension) {
    if (!mountedFiles.Exists()) return nullptr;
    const auto mounted = mountedFiles->find(ToLower(path) + std::string(extension));
    return mounted == mountedFiles->end() ? nullptr : &mounted->second;
}

std::optional<std::string> ReadAsset(std::string_view path,
                                     std::initializer_list<std::string_view> extensions) {
    for (const std::string_view extension : extensions)
        if (const std::string* bytes = Mounted(path, extension)) return *bytes;
    const std::string file = Resources::File(path, extensions);
    return file.empty() ? std::nullopt : ReadFile(file);
}

}  // namespace

std::optional<std::string> Resources::Text(std::string_view path) { return ReadAsset(path, kTextExtensions); }

std::optional<std::string> Resources::Bytes(std::string_view path, std::string_view extension) {
    return ReadAsset(path, {extension});
}

std::shared_ptr<const std::string_view> ViewAsset(std::string_view path, std::string_view extension) {
    if (const std::string* mounted = Mounted(path, extension)) {
        // The view keeps a copy of the bytes, because the file may be unmounted while the view is used.
        struct Copy {
            std::string bytes;
            std::string_view view;
        };
        const auto copy = std::make_shared<Copy>();
        copy->bytes = *mounted;
        copy->view = copy->bytes;
        return {copy, &copy->view};  // a pointer to the view, which keeps the whole copy alive
    }
    const std::string name = Resources::File(path, {extension});
    if (name.empty()) return nullptr;
    const int file = open(name.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat state {};
    const std::size_t size = fstat(file, &state) == 0 ? static_cast<std::size_t>(state.st_size) : 0;
    constexpr off_t kFromStart = 0;
    void* bytes = MAP_FAILED;  // an empty file can't be mapped, and so raises the error below, too
    if (size > 0) bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, kFromStart);
    if (file >= 0) close(file);
    if (bytes == MAP_FAILED) throw Error("cannot read " + name);
    return {new std::string_view(static_cast<const char*>(bytes), size), [bytes](const auto* view) {
                munmap(bytes, view->size());
                delete view;
            }};
}

std::vector<std::string> Resources::FilesBelow(std::string_view folder) {
    const std::string prefix = WithSlash(ToLower(folder));
    std::vector<std::string> paths;
    const auto& files = BuiltIn().files;
    for (auto file = files.lower_bound(prefix); file != files.end() && file->first.starts_with(prefix);
         ++file)
        paths.push_back(file->second.substr(prefix.size()));
    return paths;
}

void Resources::Mount(std::string_view file, std::string bytes) {
    (*mountedFiles)[ToLower(file)] = std::move(bytes);
}

void Resources::Unmount(std::string_view folder) {
    std::erase_if(*mountedFiles,
                  [prefix = ToLower(folder)](const auto& file) { return file.first.starts_with(prefix); });
}

std::string Resources::File(std::string_view path, std::initializer_list<std::string_view> extensions) {
    if (!IsInnerPath(path)) return {};
    const std::string name = ToLower(path);
    for (const std::string_view extension : extensions) {
        const auto file = BuiltIn().files.find(name + std::string(extension));
        if (file != BuiltIn().files.end()) return BuiltIn().root + "/" + file->second;
    }
    return {};
}

std::vector<std::string> Resources::TextsIn(std::string_view folder) {
    std::vector<std::string> paths = TextsBelow(folder);
    const std::size_t nameBegins = WithSlash(folder).size();
    const auto isInSubFolder = [&](const std::string& path) {
        return path.find('/', nameBegins) != path.npos;
    };
    std::erase_if(paths, isInSubFolder);
    return paths;
}

std::vector<std::string> Resources::TextsBelow(std::string_view folder) {
    const std::string prefix = WithSlash(ToLower(folder));
    std::vector<std::string> paths;
    const auto& files = BuiltIn().files;
    for (auto file = files.lower_bound(prefix); file != files.end() && file->first.starts_with(prefix);
         ++file) {
        for (const std::string_view extension : kTextExtensions) {
            if (!file->first.ends_with(extension)) continue;
            std::string path = file->second.substr(0, file->second.size() - extension.size());
            // An asset may have both a .json and a .txt file, but is listed once.
            const bool isNew = paths.empty() || paths.back() != path;
            if (isNew) paths.push_back(std::move(path));
        }
    }
    return paths;
}

std::string Resources::Folder() { return BuiltIn().root; }

void Resources::SetRoot(const std::string& folder) {
    ChosenRoot() = folder;
    BuiltIn() = AssetFiles(FindAssetRoot());
}

}  // namespace engine
