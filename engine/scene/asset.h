#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"

// An asset is data that many objects share. Loaded assets stay for the whole run, unless Assets::Forget
// removes them; those made in code live as long as somebody refers to them. The file of an asset is
// `assets/PATH.json`, whose members are the fields in the type's DESCRIBE list. Types with another kind of
// file override Load.
namespace engine {

class Asset : public Referable {
    DESCRIBED(Referable)
public:
    const std::string& Path() const { return path; }  // empty for an asset made in code

protected:
    Asset() { MakeShared(); }

    // Reads the asset's file. The result is false if there is none. Raises an error if the file can't be
    // used.
    virtual bool Load();

private:
    friend class Assets;
    std::string path;
};

class Assets {
public:
    // Gives the same object each time for the same path, in any letter case. The result is absent if the file
    // is missing or faulty. The log says what is wrong with a faulty file.
    template <class T>
    static Ref<T> Load(std::string_view path) {
        return static_cast<T*>(Load(T::DescribedType(), path).Get());
    }
    static Ref<Asset> Load(const TypeInfo& type, std::string_view path);

    // Reads the original's file into a new asset, which can be changed without changing the original.
    template <class T>
    static Ref<T> Reread(const T& original) {
        const Ref<T> copy = Make<T>();
        Asset& asset = *copy;  // Assets is a friend of Asset, but not of T
        asset.path = original.Path();
        asset.Load();
        return copy;
    }

    // Forgets the assets below a folder, so that the next Load reads their files anew. With `destroysThem`
    // the old assets are destroyed, and references to them read as absent. Else they stay as long as somebody
    // uses them.
    static void Forget(std::string_view folder, bool destroysThem);

    // Both give an asset without a file. Make gives an empty one. Copy takes over the fields as they are now,
    // while Reread, above, takes what the file says.
    template <class T>
    static Ref<T> Make() {
        return new T();
    }
    template <class T>
    static Ref<T> Copy(const T& original) {
        const TypeInfo& type = original.DynamicType();
        const Ref<T> copy = static_cast<T*>(static_cast<Asset*>(type.create()));
        CopyFields(copy.Get(), &original, type);
        return copy;
    }
};

// Loads the assets to which the fields of another asset refer.
ReferenceFinder& AssetFinder();

}  // namespace engine
