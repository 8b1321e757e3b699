#include "engine/data/content_bundle.h"

#include <zlib.h>

#include <algorithm>

#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

// A packed bundle begins with `kBundleMark`. Then each of its files has a line "SIZE PATH",
// followed by SIZE bytes.
namespace engine {

namespace {

constexpr std::string_view kBundleMark = "QZOBJ 1\n";
constexpr std::string_view kBundlesFolder = "bundles/";
constexpr std::string_view kTypeFolders[] = {"Pictures/", "Materials/", "Clips/", "Models/", "Templates/"};
constexpr std::string_view kHasExtension;  // empty, for paths that contain their extension

std::string_view WithoutExtension(std::string_view file) { return file.substr(0, file.rfind('.')); }
std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// The folder of the type Picture is "Pictures/".
bool IsInFolderOf(std::string_view file, const TypeInfo& type) { return file.starts_with(type.name + "s/"); }

// Whether a file may be an asset of this type.
bool CanHold(std::string_view file, const TypeInfo& type) {
    if (type.name == "SoundClip") return file.ends_with(".wav");
    const bool isInTypeFolder =
        std::ranges::any_of(kTypeFolders, [&](auto folder) { return file.starts_with(folder); });
    return file.ends_with(".json") && (!isInTypeFolder || IsInFolderOf(file, type));
}

}  // namespace

std::string ContentBundle::Folder() const {
    return std::string(kBundlesFolder) + name.substr(0, name.find('.')) + "/";
}

std::shared_ptr<const ContentBundle> ContentBundle::BuiltIn(const std::string& name) {
    const auto bundle = std::make_shared<ContentBundle>(name, /*texts=*/BytesByName());
    bundle->files = Resources::FilesBelow(bundle->Folder());
    return bundle;
}

std::vector<std::string> ContentBundle::BuiltInNames() {
    std::vector<std::string> names;
    for (const std::string& file : Resources::FilesBelow(kBundlesFolder)) {
        const std::size_t end = file.find('/');
        if (end == std::string::npos) continue;  // a file beside the bundles' folders
        const std::string name = file.substr(0, end);
        const bool isNew = names.empty() || names.back() != name;  // files of one folder follow each other
        if (isNew) names.push_back(name);
    }
    return names;
}

std::string ContentBundle::Pack(const BytesByName& files) {
    std::string bytes(kBundleMark);
    for (const auto& [path, content] : files)
        bytes += std::to_string(content.size()) + " " + path + "\n" + content;
    return bytes;
}

std::string ContentBundle::PackBuiltIn(const std::string& name) {
    const auto bundle = BuiltIn(name);
    BytesByName files;
    for (const std::string& file : bundle->files)
        files[file] = Resources::Bytes(bundle->Folder() + file, kHasExtension).value_or("");
    return Pack(files);
}

ContentBundle::BytesByName ContentBundle::Unpack(std::string_view bytes) {
    if (!bytes.starts_with(kBundleMark)) throw Error("this is not a content bundle");
    bytes.remove_prefix(kBundleMark.size());
    BytesByName files;
    while (!bytes.empty()) {
        const std::size_t blank = bytes.find(' '), end = bytes.find('\n');
        if (end == std::string_view::npos || blank > end) throw Error("the content bundle is damaged");
        const auto size = ParseInt(bytes.substr(0, blank));
        const std::string_view path = bytes.substr(blank + 1, end - blank - 1);
        bytes.remove_prefix(end + 1);
        // A negative size becomes a huge number here, and so is found, too.
        const bool isComplete = size && static_cast<std::size_t>(*size) <= bytes.size();
        if (!isComplete || !IsInnerPath(path)) throw Error("the content bundle is damaged");
        files.emplace(path, bytes.substr(0, *size));
        bytes.remove_prefix(*size);
    }
    return files;
}

std::shared_ptr<const ContentBundle> ContentBundle::Open(const std::string& name, std::string_view bytes) {
    BytesByName content = Unpack(bytes);
    const auto bundle = std::make_shared<ContentBundle>(name, /*texts=*/BytesByName());
    bundle->isDownloaded = true;
    Assets::Forget(bundle->Folder(), /*destroysThem=*/false);  // later loads use the downloaded files
    for (auto& [file, fileBytes] : content) {
        bundle->files.push_back(file);
        const bool isScene = file.starts_with("Scenes/");
        // Scenes::Load doesn't look into bundles. So scenes are also mounted outside of the bundle's folder.
        if (isScene) Resources::Mount(file, fileBytes);
        Resources::Mount(bundle->Folder() + file, std::move(fileBytes));
    }
    return bundle;
}

std::uint32_t ContentBundle::Checksum(std::string_view bytes) {
    return static_cast<std::uint32_t>(
        crc32_z(/*crc=*/0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// Returns the file of an asset, or an empty text. `asset` is a name, or a path in the bundle. `type` may be
// nullptr for any type. If several files fit, the one in the type's own folder is taken.
std::string ContentBundle::FindFile(std::string_view asset, const TypeInfo* type) const {
    std::string found;
    if (!isLoaded) return found;
    for (const std::string& file : files) {
        const std::string_view path = WithoutExtension(file);
        if (!EqualsIgnoringCase(LastPart(path), asset) && !EqualsIgnoringCase(path, asset)) continue;
        if (type && !CanHold(file, *type)) continue;
        const bool isPreferred = type && IsInFolderOf(file, *type);
        if (found.empty() || isPreferred) found = file;
    }
    return found;
}

bool ContentBundle::Contains(std::string_view asset) const {
    if (!isLoaded) return false;
    if (texts.contains(asset) || !FindFile(asset, /*type=*/nullptr).empty()) return true;
    const std::string tableFolder = std::string(asset) + "/";
    return std::ranges::any_of(files, [&](const std::string& file) { return file.starts_with(tableFolder); });
}

std::optional<std::string> ContentBundle::Text(std::string_view asset) const {
    if (!isLoaded) return std::nullopt;
    if (const auto text = texts.find(asset); text != texts.end()) return text->second;
    std::optional<std::string> table;  // the rows of all files, below the header line of the first
    for (const std::string& file : files) {
        if (!file.starts_with(std::string(asset) + "/")) continue;
        std::string part = Resources::Bytes(Folder() + file, kHasExtension).value_or("");
        if (!part.ends_with('\n')) part += '\n';
        const std::size_t endOfHeader = part.find('\n') + 1;
        table = table ? *table + part.substr(endOfHeader) : part;
    }
    if (table) return table;
    const std::string file = FindFile(asset, /*type=*/nullptr);
    return file.empty() ? std::nullopt : Resources::Bytes(Folder() + file, kHasExtension);
}

Ref<Asset> ContentBundle::Load(const TypeInfo& type, std::string_view asset) const {
    const std::string file = FindFile(asset, &type);
    return file.empty() ? Ref<Asset>() : Assets::Load(type, Folder() + std::string(WithoutExtension(file)));
}

std::vector<Ref<Asset>> ContentBundle::LoadAll(const TypeInfo& type) const {
    std::vector<Ref<Asset>> all;
    if (!isLoaded) return all;
    for (const std::string& file : files) {
        const bool isWanted = file.ends_with(".wav") || IsInFolderOf(file, type);
        if (!CanHold(file, type) || !isWanted) continue;
        const Ref<Asset> asset = Assets::Load(type, Folder() + std::string(WithoutExtension(file)));
        if (asset) all.push_back(asset);
    }
    return all;
}

void ContentBundle::Unload(bool withObjects) const {
    const bool wasLoaded = isLoaded;
    isLoaded = false;
    if (!wasLoaded || !isDownloaded) return;
    Resources::Unmount(Folder());
    Assets::Forget(Folder(), withObjects);
}

}  // namespace engine
