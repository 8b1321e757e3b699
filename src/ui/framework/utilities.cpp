#include "ui/framework/utilities.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/ui/box.h"
#include "engine/ui/canvas.h"

namespace PimLibs::UI {

ViewLayerType GetLayerTypeByString(std::string_view name) {
    for (int i = 0; i < engine::Index(ViewLayerType::Count); ++i)
        if (engine::ToText(ViewLayerType{i}) == name) return ViewLayerType{i};
    return ViewLayerType::Main;
}

void UIUtilities::StretchRectTransform(engine::SceneObject& object) {
    object.SetLocalScale(engine::Vec3::One());
    object.SetLocalPosition({});
    object.SetLocalTurn({});
    const auto box = object.Get<engine::Box>();
    if (!box) return;
    box->SetAnchor(engine::Anchor::Fill());
    box->SetPivot({0.5f, 0.5f});
    box->SetSize({});  // with this anchor, 0 means the same size as the parent
    box->SetOffset({});
}

void UIUtilities::CopyRectTransform(const engine::Box& from, engine::Box& to) {
    engine::CopyFields(&to, &from, engine::Box::DescribedType());
    to.Object().SetPlace(from.Position(), from.Turn());
    to.Object().SetLocalScale(from.Object().LocalScale());
    to.ContentChanged();  // so that the box is laid out anew
}

void UIUtilities::LayOver(const engine::Box& from, engine::Box& to) {
    const engine::Vec3 scale = from.Object().Scale(), parentScale = to.Object().Parent()->Scale();
    to.SetAnchor({});  // a point of the parent, so that the parent's size doesn't change that of `to`
    to.SetMargin({});
    to.SetPivot(from.Pivot());
    to.SetSize(from.Size());
    to.Object().SetLocalScale({scale.x / parentScale.x, scale.y / parentScale.y, 1});
    engine::Canvas::LayoutNow();  // otherwise `to` would get its new size only at the end of the frame
    to.Object().SetPlace(from.Position(), from.Turn());
}

namespace Utilities {

DESCRIBE(ImageData, Name, Sprite)
DESCRIBE(ImageList, Images)

const ImageData* ImageList::GetImage(std::string_view name) const {
    const auto image = std::ranges::find(Images, name, &ImageData::Name);
    return image == Images.end() ? nullptr : &*image;
}

Utilities& Utilities::GetInstance() {
    static engine::PerRun<Utilities> instance;
    return *instance;
}

engine::Ref<ImageList> Utilities::LoadImageList(const std::string& name, std::string_view path) {
    const auto list = engine::Assets::Load<ImageList>(path);
    if (list) imageList[name] = list;
    return list;
}

engine::Ref<ImageList> Utilities::GetImageList(const std::string& name) const {
    if (const auto list = imageList.find(name); list != imageList.end()) return list->second;
    engine::log::Info("Utilities.GetImageList: " + name + " is NULL");
    return nullptr;
}

}  // namespace Utilities
}  // namespace PimLibs::UI
