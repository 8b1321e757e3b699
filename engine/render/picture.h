#pragma once

#include <memory>
#include <string_view>

#include "engine/math/vector.h"

namespace engine {

// Something flat that can be painted: an icon made of shapes (assets/Icons/NAME.json), or what a camera drew.
class Picture {
public:
    virtual ~Picture() = default;
    virtual Vec2 Size() const = 0;              // its natural size in reference pixels
    virtual Vec4 Border() const { return {}; }  // left, bottom, right, top: edges that are not stretched

    // "Icons/Heart"; shared, so the same name gives the same picture. None when there is no such icon.
    static std::shared_ptr<const Picture> Find(std::string_view path);
};

}  // namespace engine
