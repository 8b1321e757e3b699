#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"

// Data that many objects share: it lives as long as somebody refers to it, and the built-in ones for the
// whole run. The file of an asset is `assets/PATH.json`, whose members are the described fields; types with
// files of their own kind override Load.
namespace engine {

class Asset : public Referable {
    DESCRIBED(Referable)
public:
    const std::string& Path() const { return path; }  // empty for one made in code

protected:
    Asset() { MakeShared(); }

    // False when there is no such file; raises an error when there is one that can't be used.
    virtual bool Load();

private:
    friend class Assets;
    std::string path;
};

class Assets {
public:
    // The same object for the same path, without regard to letter case. Absent when the file is missing or
    // wrong; what is wrong is in the log.
    template <class T>
    static Ref<T> Load(std::string_view path) {
        return static_cast<T*>(Load(T::DescribedType(), path).Get());
    }
    static Ref<Asset> Load(const TypeInfo& type, std::string_view path);

    // Another asset from the original's file, so that changing it leaves the original as it is.
    template <class T>
    static Ref<T> Reread(const T& original) {
        const Ref<T> copy = Make<T>();
        Asset& asset = *copy;
        asset.path = original.Path();
        asset.Load();
        return copy;
    }

    // Those below a folder are read anew when they are next asked for. The old ones stay as long as somebody
    // uses them, or are destroyed and read as absent.
    static void Forget(std::string_view folder, bool destroysThem);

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

// Finds what fields of an asset refer to: other assets.
ReferenceFinder& AssetFinder();

}  // namespace engine
