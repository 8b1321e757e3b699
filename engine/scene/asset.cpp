#include "engine/scene/asset.h"

#include <map>
#include <set>

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/resources.h"
#include "engine/text/text.h"

namespace engine {

DESCRIBE(Asset)

namespace {

// By type, and by path in small letters. Files that are missing or broken have an absent asset here.
PerRun<std::map<std::pair<const TypeInfo*, std::string>, Ref<Asset>>> loaded;
PerRun<std::set<std::string>> broken;  // paths, in small letters, of the files that could not be read

class OtherAssets final : public ReferenceFinder {
public:
    Referable* Find(std::string_view path, const TypeInfo& type) override {
        if (!type.IsA(Asset::DescribedType())) throw Error("an asset can only refer to assets");
        const Ref<Asset> asset = Assets::Load(type, path);
        // What is wrong with a broken file is in the log already.
        const bool isMissing = !asset && !broken->contains(ToLower(path));
        if (isMissing) throw Error("there is no " + type.name + " \"" + std::string(path) + "\"");
        return asset.Get();
    }
};

}  // namespace

ReferenceFinder& AssetFinder() {
    static OtherAssets finder;
    return finder;
}

bool Asset::Load() {
    const auto text = Resources::Text(path);
    if (!text) return false;
    ReadFields(this, DynamicType(), Value::ParseJson(*text), &AssetFinder());
    return true;
}

void Assets::Forget(std::string_view folder, bool destroysThem) {
    std::erase_if(*loaded, [destroysThem, prefix = ToLower(folder)](const auto& entry) {
        if (!entry.first.second.starts_with(prefix)) return false;
        if (Asset* asset = entry.second.Get(); asset && destroysThem) delete asset;
        return true;
    });
}

Ref<Asset> Assets::Load(const TypeInfo& type, std::string_view path) {
    if (path.empty()) return {};
    const auto [entry, isNew] = loaded->try_emplace({&type, ToLower(path)});
    if (!isNew) return entry->second;
    const Ref<Asset> asset = static_cast<Asset*>(type.create());
    asset->path = path;
    entry->second = asset;  // before the file is read, so that two assets can refer to each other
    bool found = false;
    try {
        found = asset->Load();
    } catch (const std::exception& error) {
        log::Error(std::string(path) + ": " + error.what());
        broken->insert(ToLower(path));
    }
    if (!found) loaded->at({&type, ToLower(path)}) = {};  // so that the file is not read again
    return found ? asset : Ref<Asset>();
}

}  // namespace engine
