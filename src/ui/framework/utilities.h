#pragma once

#include <map>

#include "engine/render/picture.h"
#include "ui/framework/view_types.h"

namespace engine {
class Box;
class SceneObject;
}  // namespace engine

namespace PimLibs::UI {

ViewLayerType GetLayerTypeByString(std::string_view name);  // Main for what names no layer

struct UIUtilities {
    static void StretchRectTransform(engine::SceneObject& object);  // all over its parent
    static void CopyRectTransform(const engine::Box& from, engine::Box& to);
    static void LayOver(const engine::Box& from, engine::Box& to);  // as it shows now, on whatever canvas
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

// Lists of images, under the names that they were loaded with.
class Utilities {
public:
    static Utilities& GetInstance();

    engine::Ref<ImageList> LoadImageList(const std::string& name, std::string_view path);
    engine::Ref<ImageList> GetImageList(const std::string& name) const;
    void UnloadImageList(const std::string& name) { imageList.at(name) = nullptr; }
    static Color GetColor(float r = 1, float g = 1, float b = 1, float a = 1) { return {r, g, b, a}; }

private:
    std::map<std::string, engine::Ref<ImageList>> imageList;
};

}  // namespace Utilities
}  // namespace PimLibs::UI
