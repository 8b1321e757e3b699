#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "engine/render/picture.h"

namespace engine {

// A set of pictures, each with a name. Its file looks like this: { "pictures": { "Gold": "Icons/Gold" } }
// PaintAtlas is something else: the texture of the UI.
class PictureAtlas final : public Asset {
    DESCRIBED(Asset)
public:
    // A handler of Wanted calls this function with the atlas that it has found.
    using Delivery = std::function<void(const Ref<PictureAtlas>&)>;

    // The atlas with this path in the assets, or one that a handler of Wanted has delivered. If there is
    // neither, this raises Wanted, and gives null until a handler delivers the atlas.
    static Ref<PictureAtlas> Named(std::string_view path);
    // Raised with the tag of a missing atlas, which is the last part of its path. A handler passes the atlas
    // to the `Delivery`, at once or later. It can deliver other atlases in the same way.
    static Event<const std::string&, const Delivery&>& Wanted();

    const std::string& Tag() const { return tag; }
    void SetTag(std::string next) { tag = std::move(next); }
    Ref<Picture> Find(std::string_view name) const;  // null if there is no such picture
    void Add(std::string name, Ref<Picture> picture) { pictures[std::move(name)] = std::move(picture); }

private:
    std::string tag;
    std::map<std::string, Ref<Picture>, std::less<>> pictures;
};

}  // namespace engine
