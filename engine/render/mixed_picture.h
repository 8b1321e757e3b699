#pragma once

#include "engine/render/picture.h"

namespace engine {

// A picture made of two others, of the first one's size.
class MixedPicture final : public Picture {
public:
    static Ref<Picture> Sum(Ref<Picture> one, Ref<Picture> other);
    // Where the other is white, nothing is left.
    static Ref<Picture> Without(Ref<Picture> one, Ref<Picture> other);

    Vec2 Size() const override { return one->Size(); }
    std::vector<std::uint32_t> Draw(int width, int height) const override;

private:
    MixedPicture(Ref<Picture> one, Ref<Picture> other, bool takesAway)
        : one(std::move(one)), other(std::move(other)), takesAway(takesAway) {}

    Ref<Picture> one, other;
    bool takesAway;
};

}  // namespace engine
