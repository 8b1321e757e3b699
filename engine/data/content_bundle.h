#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/asset.h"

namespace engine {

// A bundle holds the assets of one gun, event or other feature, so that they can be downloaded together. A
// bundle that comes with the game is a folder: "Toys.qzobj" is assets/bundles/Toys. A downloaded bundle is
// the same folder packed into a file. While it is open, its files replace those of the folder. So its assets
// refer to each other by the same paths in both cases, such as "bundles/Toys/Ball".
//
// An asset is found by the name of its file, in whichever sub-folder the file is. A sub-folder named after a
// type ("Pictures", "Materials", "Clips", "Models" or "Templates") holds only assets of that type, so that a
// gun's picture and its template can have the same name. A table can be a sub-folder with several files. Each
// of them begins with the table's header line.
class ContentBundle {
public:
    using BytesByName = std::map<std::string, std::string, std::less<>>;

    // A bundle without files. `texts` has its assets by their names. Tests use it.
    ContentBundle(std::string name, BytesByName texts) : name(std::move(name)), texts(std::move(texts)) {}

    // The bundle that comes with the game. It is empty if there is no folder for it.
    static std::shared_ptr<const ContentBundle> BuiltIn(const std::string& name);
    static std::vector<std::string> BuiltInNames();  // without the suffix ".qzobj"

    // Both return the bytes of a packed bundle. The keys of `files` are paths in the bundle, such as
    // "Sounds/Shot.wav".
    static std::string Pack(const BytesByName& files);
    static std::string PackBuiltIn(const std::string& name);
    // Both take the bytes of a packed bundle, and raise an error when they are none. Unpack only returns the
    // files. Open returns a bundle whose assets can be loaded.
    static BytesByName Unpack(std::string_view bytes);
    static std::shared_ptr<const ContentBundle> Open(const std::string& name, std::string_view bytes);
    // The CRC-32 of a packed bundle.
    static std::uint32_t Checksum(std::string_view bytes);

    const std::string& Name() const { return name; }
    bool Contains(std::string_view asset) const;
    std::optional<std::string> Text(std::string_view asset) const;  // joins the files of a table

    // Absent when the bundle has no asset of this name and type.
    template <class T>
    Ref<T> Load(std::string_view asset) const {
        return static_cast<T*>(Load(T::DescribedType(), asset).Get());
    }
    Ref<Asset> Load(const TypeInfo& type, std::string_view asset) const;
    // Loads all assets of type `T`. Sounds may be anywhere in the bundle, while other assets are only loaded
    // from the sub-folder that is named after their type.
    template <class T>
    std::vector<Ref<T>> LoadAll() const {
        std::vector<Ref<T>> all;
        for (const Ref<Asset>& asset : LoadAll(T::DescribedType()))
            all.push_back(static_cast<T*>(asset.Get()));
        return all;
    }
    std::vector<Ref<Asset>> LoadAll(const TypeInfo& type) const;

    // From now on the bundle finds no assets. `withObjects` also destroys the assets that were loaded from a
    // downloaded bundle, so that references to them become absent. Those of built-in bundles always stay.
    void Unload(bool withObjects) const;

private:
    std::string Folder() const;
    std::string FindFile(std::string_view asset, const TypeInfo* type) const;

    std::string name;                // mostly with the suffix ".qzobj"
    BytesByName texts;               // see the constructor
    std::vector<std::string> files;  // paths in the bundle's folder, with extensions
    bool isDownloaded = false;
    mutable bool isLoaded = true;  // false after Unload, which also works on a const bundle
};

}  // namespace engine
