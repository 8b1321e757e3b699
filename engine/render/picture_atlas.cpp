/*
 * Looks for an atlas among the assets first and then in a map of delivered ones, which all calls
 * of Named share and handlers of Wanted fill.
 */
#include "engine/render/picture_atlas.h"

#include "engine/core/per_run.h"

namespace engine {

DESCRIBE(PictureAtlas, tag, pictures)

namespace {
PerRun<Event<const std::string&, const PictureAtlas::Delivery&>> atlasWanted;
PerRun<std::map<std::string, Ref<PictureAtlas>, std::less<>>> deliveredAtlases;  // by their tags
}  // namespace

Event<const std::string&, const PictureAtlas::Delivery&>& PictureAtlas::Wanted() { return *atlasWanted; }

Ref<PictureAtlas> PictureAtlas::Named(std::string_view path) {
    if (const auto builtIn = Assets::Load<PictureAtlas>(path)) return builtIn;
    // "UI/Icons" gives "Icons". Without a slash, `npos + 1` wraps to 0, so the whole path is the
    // tag.
    const std::string tag(path.substr(path.rfind('/') + 1));
    if (!deliveredAtlases->contains(tag))
        Wanted().Raise(tag,
                       [](const Ref<PictureAtlas>& atlas) { (*deliveredAtlases)[atlas->Tag()] = atlas; });
    // This searches again because a handler may have delivered the atlas during Raise.
    const auto delivered = deliveredAtlases->find(tag);
    return delivered == deliveredAtlases->end() ? Ref<PictureAtlas>() : delivered->second;
}

Ref<Picture> PictureAtlas::Find(std::string_view name) const {
    const auto picture = pictures.find(name);
    return picture == pictures.end() ? Ref<Picture>() : picture->second;
}

}  // namespace engine
