#include "engine/render/mixed_picture.h"

namespace engine {
namespace {

constexpr int kParts[] = {0, 8, 16, 24};  // of a pixel: red, green, blue and alpha
std::uint32_t PartOf(std::uint32_t pixel, int part) { return pixel >> part & 255; }

std::uint32_t Added(std::uint32_t one, std::uint32_t other) {
    std::uint32_t sum = 0;
    for (const int part : kParts) sum |= std::min(PartOf(one, part) + PartOf(other, part), 255u) << part;
    return sum;
}

std::uint32_t Left(std::uint32_t one, std::uint32_t taken) {
    const std::uint32_t kept = 255 - std::max({PartOf(taken, 0), PartOf(taken, 8), PartOf(taken, 16)});
    std::uint32_t left = 0;
    for (const int part : kParts) left |= (PartOf(one, part) * kept / 255) << part;
    return left;
}

}  // namespace

Ref<Picture> MixedPicture::Sum(Ref<Picture> one, Ref<Picture> other) {
    return new MixedPicture(std::move(one), std::move(other), false);
}

Ref<Picture> MixedPicture::Without(Ref<Picture> one, Ref<Picture> other) {
    return new MixedPicture(std::move(one), std::move(other), true);
}

std::vector<std::uint32_t> MixedPicture::Draw(int width, int height) const {
    std::vector<std::uint32_t> result = one->Draw(width, height);
    const std::vector<std::uint32_t> second = other->Draw(width, height);
    std::ranges::transform(result, second, result.begin(), takesAway ? Left : Added);
    return result;
}

}  // namespace engine
