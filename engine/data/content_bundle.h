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

// Assets that come in one piece, found by their names. One that comes with the game is a folder: "Toys.qzobj"
// is assets/bundles/Toys. A downloaded one is the same folder packed into a file, and takes the folder's
// place while it is open, so its assets refer to each other by the same paths ("bundles/Toys/Ball").
//
// An asset's name is that of its file, wherever in the folder it lies. A sub-folder named after a type
// ("Pictures", "Materials", "Clips", "Models", "Templates") holds only assets of that type, so that a gun's
// picture and its template can have one name. Where a table is a sub-folder, each file there is a part of
// that table, with a header line of its own.
class ContentBundle {
public:
    using BytesByName = std::map<std::string, std::string, std::less<>>;

    ContentBundle(std::string name, BytesByName texts) : name(std::move(name)), texts(std::move(texts)) {}

    static std::shared_ptr<const ContentBundle> BuiltIn(const std::string& name);
    static std::vector<std::string> BuiltInNames();  // without suffix

    // The file of a bundle, of files by their paths in it ("Sounds/Shot.wav") or of a built-in folder.
    static std::string Pack(const BytesByName& files);
    static std::string PackBuiltIn(const std::string& name);
    // Both raise an error for what is no such file.
    static BytesByName Unpack(std::string_view bytes);
    static std::shared_ptr<const ContentBundle> Open(const std::string& name, std::string_view bytes);
    static std::uint32_t Checksum(std::string_view bytes);

    const std::string& Name() const { return name; }
    bool Contains(std::string_view asset) const;
    std::optional<std::string> Text(std::string_view asset) const;

    // Absent when it has none of that name and type.
    template <class T>
    Ref<T> Load(std::string_view asset) const {
        return static_cast<T*>(Load(T::DescribedType(), asset).Get());
    }
    Ref<Asset> Load(const TypeInfo& type, std::string_view asset) const;
    // All sounds; of other types those in the type's sub-folder.
    template <class T>
    std::vector<Ref<T>> LoadAll() const {
        std::vector<Ref<T>> all;
        for (const Ref<Asset>& asset : LoadAll(T::DescribedType()))
            all.push_back(static_cast<T*>(asset.Get()));
        return all;
    }
    std::vector<Ref<Asset>> LoadAll(const TypeInfo& type) const;

    // It gives nothing any more. What was taken out of a downloaded one lives on, or else reads as absent;
    // packaged assets last for the run, like all built-in ones.
    void Unload(bool withObjects) const;

private:
    std::string Folder() const;
    std::string FindFile(std::string_view asset, const TypeInfo* type) const;

    std::string name;
    BytesByName texts;
    std::vector<std::string> files;  // paths below its folder, with extension
    bool isDownloaded = false;
    mutable bool isLoaded = true;
};

}  // namespace engine
