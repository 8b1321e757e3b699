#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>

namespace engine {

// Corners and triangles in the memory of the graphics card. Needs a graphics context.
class Geometry {
public:
    enum class Kind {
        Float,
        Byte,
        UnsignedByte,
        UnsignedShort,
        Integer
    };  // bytes and shorts are read as 0 to 1
    struct Attribute {
        Kind kind;
        int parts;
        std::size_t offset;
    };
    Geometry(std::size_t cornerSize, std::initializer_list<Attribute> attributes);
    ~Geometry();
    Geometry(const Geometry&) = delete;
    Geometry& operator=(const Geometry&) = delete;

    template <class Corner>
    void SetCorners(std::span<const Corner> all) {
        SetCorners(all.data(), all.size_bytes());
    }
    template <class Corner>
    void SetCorners(std::span<const Corner> part, std::size_t first) {
        SetCorners(part.data(), part.size_bytes(), first * sizeof(Corner));
    }
    void SetTriangles(std::span<const std::uint32_t> triangles);

    void Bind() const;
    // `first` and `count` are corners of triangles. All of them are drawn so many `times`, which the shader
    // tells apart by gl_InstanceID.
    void DrawTriangles(std::size_t first, std::size_t count, std::size_t times = 1) const;

private:
    void SetCorners(const void* data, std::size_t size);
    void SetCorners(const void* data, std::size_t size, std::size_t offset);

    unsigned layout = 0, corners = 0, triangles = 0;
};

}  // namespace engine
