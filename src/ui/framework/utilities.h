#pragma once

#include <map>

#include "engine/render/picture.h"
#include "ui/framework/view_types.h"

namespace engine {
class Box;
class SceneObject;
}  // namespace engine

namespace PimLibs::UI {

ViewLayerType GetLayerTypeByString(std::string_view name);  // Main if no layer has this name

struct UIUtilities {
    static void StretchRectTransform(engine::SceneObject& object);  // makes the object fill its parent
    // The following functions put `to` where `from` is. CopyRectTransform copies the layout settings, so it
    // is right only if the parents of both boxes have the same size. LayOver gives `to` the place and size
    // that `from` has on the screen at this moment, whatever their parents are.
    static void CopyRectTransform(const engine::Box& from, engine::Box& to);
    static void LayOver(const engine::Box& from, engine::Box& to);
};

namespace Utilities {

using Color = engine::Colour;

struct ImageData {
    DESCRIBED_RECORD()
    std::string Name;
    engine::Ref<engine::Picture> Sprite;

    const std::string& GetName() const { return Name; }
    float GetWidth() const { return Sprite->Size().x; }
    float GetHeight() const { return Sprite->Size().y; }
};

class ImageList : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    int GetNumImage() const { return static_cast<int>(Images.size()); }
    const ImageData* GetImage(std::string_view name) const;
    const ImageData* GetImage(int index) const { return &Images.at(index); }

    std::vector<ImageData> Images;
};

// Keeps lists of images. LoadImageList gives a list the name by which it is found later.
class Utilities {
public:
    static Utilities& GetInstance();

    engine::Ref<ImageList> LoadImageList(const std::string& name, std::string_view path);
    engine::Ref<ImageList> GetImageList(const std::string& name) const;
    // Raises an error for an unknown name.
    void UnloadImageList(const std::string& name) { imageList.at(name) = nullptr; }
    static Color GetColor(float r = 1, float g = 1, float b = 1, float a = 1) { return {r, g, b, a}; }

private:
    std::map<std::string, engine::Ref<ImageList>> imageList;
};

}  // namespace Utilities
}  // namespace PimLibs::UI
