#include "engine/data/content_bundle.h"

#include <zlib.h>

#include <algorithm>

#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

// A bundle's file is its mark and then, for each file in it, a line "SIZE PATH" and that many bytes.
namespace engine {

namespace {

constexpr std::string_view kBundleMark = "QZOBJ 1\n";
constexpr std::string_view kBundlesFolder = "bundles/";
constexpr std::string_view kTypeFolders[] = {"Pictures/", "Materials/", "Clips/", "Models/", "Templates/"};

std::string_view WithoutExtension(std::string_view file) { return file.substr(0, file.rfind('.')); }
std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

bool IsInFolderOf(std::string_view file, const TypeInfo& type) { return file.starts_with(type.name + "s/"); }

bool CanHold(std::string_view file, const TypeInfo& type) {
    if (type.name == "SoundClip") return file.ends_with(".wav");
    const bool isTyped =
        std::ranges::any_of(kTypeFolders, [&](auto folder) { return file.starts_with(folder); });
    return file.ends_with(".json") && (!isTyped || IsInFolderOf(file, type));
}

}  // namespace

std::string ContentBundle::Folder() const {
    return std::string(kBundlesFolder) + name.substr(0, name.find('.')) + "/";
}

std::shared_ptr<const ContentBundle> ContentBundle::BuiltIn(const std::string& name) {
    const auto bundle = std::make_shared<ContentBundle>(name, BytesByName());
    bundle->files = Resources::FilesBelow(bundle->Folder());
    return bundle;
}

std::vector<std::string> ContentBundle::BuiltInNames() {
    std::vector<std::string> names;
    for (const std::string& file : Resources::FilesBelow(kBundlesFolder)) {
        const std::size_t end = file.find('/');
        if (end != std::string::npos && (names.empty() || names.back() != file.substr(0, end)))
            names.push_back(file.substr(0, end));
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
        files[file] = Resources::Bytes(bundle->Folder() + file, "").value_or("");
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
        if (!size || static_cast<std::size_t>(*size) > bytes.size() || !IsInnerPath(path))
            throw Error("the content bundle is damaged");
        files.emplace(path, bytes.substr(0, *size));
        bytes.remove_prefix(*size);
    }
    return files;
}

std::shared_ptr<const ContentBundle> ContentBundle::Open(const std::string& name, std::string_view bytes) {
    BytesByName content = Unpack(bytes);
    const auto bundle = std::make_shared<ContentBundle>(name, BytesByName());
    bundle->isDownloaded = true;
    Assets::Forget(bundle->Folder(), false);
    for (auto& [file, text] : content) {
        bundle->files.push_back(file);
        if (file.starts_with("Scenes/")) Resources::Mount(file, text);
        Resources::Mount(bundle->Folder() + file, std::move(text));
    }
    return bundle;
}

std::uint32_t ContentBundle::Checksum(std::string_view bytes) {
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// The one in the type's own folder goes first.
std::string ContentBundle::FindFile(std::string_view asset, const TypeInfo* type) const {
    std::string found;
    if (!isLoaded) return found;
    for (const std::string& file : files) {
        const std::string_view path = WithoutExtension(file);
        if (!EqualsIgnoringCase(LastPart(path), asset) && !EqualsIgnoringCase(path, asset)) continue;
        if (type && !CanHold(file, *type)) continue;
        if (found.empty() || (type && IsInFolderOf(file, *type))) found = file;
    }
    return found;
}

bool ContentBundle::Contains(std::string_view asset) const {
    if (!isLoaded) return false;
    const std::string table = std::string(asset) + "/";
    return texts.contains(asset) || !FindFile(asset, nullptr).empty() ||
           std::ranges::any_of(files, [&](const std::string& file) { return file.starts_with(table); });
}

std::optional<std::string> ContentBundle::Text(std::string_view asset) const {
    if (!isLoaded) return std::nullopt;
    if (const auto text = texts.find(asset); text != texts.end()) return text->second;
    std::optional<std::string> table;
    for (const std::string& file : files) {
        if (!file.starts_with(std::string(asset) + "/")) continue;
        std::string part = Resources::Bytes(Folder() + file, "").value_or("");
        if (!part.ends_with('\n')) part += '\n';
        table = table ? *table + part.substr(part.find('\n') + 1) : part;
    }
    if (table) return table;
    const std::string file = FindFile(asset, nullptr);
    return file.empty() ? std::nullopt : Resources::Bytes(Folder() + file, "");
}

Ref<Asset> ContentBundle::Load(const TypeInfo& type, std::string_view asset) const {
    const std::string file = FindFile(asset, &type);
    return file.empty() ? Ref<Asset>() : Assets::Load(type, Folder() + std::string(WithoutExtension(file)));
}

std::vector<Ref<Asset>> ContentBundle::LoadAll(const TypeInfo& type) const {
    std::vector<Ref<Asset>> all;
    if (!isLoaded) return all;
    for (const std::string& file : files) {
        if (!CanHold(file, type) || !(file.ends_with(".wav") || IsInFolderOf(file, type))) continue;
        if (const Ref<Asset> asset = Assets::Load(type, Folder() + std::string(WithoutExtension(file))))
            all.push_back(asset);
    }
    return all;
}

void ContentBundle::Unload(bool withObjects) const {
    if (!std::exchange(isLoaded, false) || !isDownloaded) return;
    Resources::Unmount(Folder());
    Assets::Forget(Folder(), withObjects);
}

}  // namespace engine
