#include "debug/look/asset_kind.h"

#include "engine/scene/component.h"

namespace Orvale::Look {

AssetKind KindOf(std::string_view path, const engine::Value& data) {
    using enum AssetKind;
    // The first that fits.
    static const std::pair<std::string_view, AssetKind> kFolders[] = {
        {"UI/Theme", Other},  {"Layers", Other},        {"Scenes/BuildOrder", Other}, {"Scenes/", Scene},
        {"Shaders/", Shader}, {"Skeletons/", Skeleton}, {"Looks/", FigureLook},       {"Models/", Model},
        {"Icons/", Icon},     {"Materials/", Material}};
    static const std::pair<std::string_view, AssetKind> kMembers[] = {
        {"children", Template}, {"template", Template},
        {"use", Template},      {"skeleton", Template},
        {"parts", Model},       {"shapes", Icon},
        {"layers", Controller}, {"base", Controller},
        {"burst", Particles},   {"life", Particles},
        {"length", Clip},       {"shader", Material},
        {"mirrors", Clip},      {"of", Icon}};
    for (const auto& [folder, kind] : kFolders)
        if (path.starts_with(folder)) return kind;
    if (path.find("/Materials/") != std::string_view::npos) return Material;  // of a bundle
    for (const auto& [member, kind] : kMembers)
        if (data.Find(member)) return kind;
    if (!data.IsObject()) return Other;
    for (const auto& [member, value] : data.AsObject())
        if (const auto* type = engine::TypeInfo::Find(member);
            type && type->IsA(engine::Component::DescribedType()))
            return Template;
    return path.starts_with("Effects/") ? Particles : Other;
}

}  // namespace Orvale::Look
