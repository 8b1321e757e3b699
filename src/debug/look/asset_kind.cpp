#include "debug/look/asset_kind.h"

#include "engine/scene/component.h"

namespace Orvale::Look {

AssetKind KindOf(std::string_view path, const engine::Value& data) {
    using enum AssetKind;
    // The first entry that fits counts. So "UI/Theme" and the like come before the folders around them.
    static const std::pair<std::string_view, AssetKind> kFolders[] = {
        {"UI/Theme", Other},  {"Layers", Other},        {"Scenes/BuildOrder", Other}, {"Scenes/", Scene},
        {"Shaders/", Shader}, {"Skeletons/", Skeleton}, {"Looks/", FigureLook},       {"Models/", Model},
        {"Icons/", Icon},     {"Materials/", Material}};
    // A file in any other folder is of this kind if it has this member.
    static const std::pair<std::string_view, AssetKind> kMembers[] = {
        {"children", Template}, {"template", Template}, {"use", Template},
        {"skeleton", Template}, {"parts", Model},       {"shapes", Icon},
        {"layers", Controller}, {"base", Controller},   {"burst", Particles},
        {"life", Particles},    {"length", Clip},       {"shader", Material},
        {"mirrors", Clip},      {"like", Clip},         {"of", Icon}};
    for (const auto& [folder, kind] : kFolders)
        if (path.starts_with(folder)) return kind;
    if (path.find("/Materials/") != std::string_view::npos)
        return Material;  // bundles have such folders, too
    for (const auto& [member, kind] : kMembers)
        if (data.Find(member)) return kind;
    if (!data.IsObject()) return Other;
    // A member with the name of a component, such as "Button", makes the file a template.
    for (const auto& [member, value] : data.AsObject()) {
        const auto* type = engine::TypeInfo::Find(member);
        if (type && type->IsA(engine::Component::DescribedType())) return Template;
    }
    return path.starts_with("Effects/") ? Particles : Other;
}

}  // namespace Orvale::Look
