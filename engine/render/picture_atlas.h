#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "engine/render/picture.h"

namespace engine {

// Pictures that belong together, found by their names: { "pictures": { "Gold": "Icons/Gold" } }
class PictureAtlas final : public Asset {
    DESCRIBED(Asset)
public:
    using Delivery = std::function<void(const Ref<PictureAtlas>&)>;

    // The built-in one, or one that was brought. Else it is wanted, and absent until somebody brings it.
    static Ref<PictureAtlas> Named(std::string_view path);
    // Tells an atlas's tag, the last part of its path. The delivery also takes other atlases, at any time.
    static Event<const std::string&, const Delivery&>& Wanted();

    const std::string& Tag() const { return tag; }
    void SetTag(std::string next) { tag = std::move(next); }
    Ref<Picture> Find(std::string_view name) const;
    void Add(std::string name, Ref<Picture> picture) { pictures[std::move(name)] = std::move(picture); }

private:
    std::string tag;
    std::map<std::string, Ref<Picture>, std::less<>> pictures;
};

}  // namespace engine
