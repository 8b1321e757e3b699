#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>

namespace engine {

// Corners and triangles in the memory of the graphics card. Needs a graphics context.
class Geometry {
public:
    // The shader gets an Integer as it is, from 0 to 255. Bytes and shorts become fractions of their largest
    // value, so that 255 becomes 1.
    enum class Kind { Float, Byte, UnsignedByte, UnsignedShort, Integer };
    struct Attribute {
        Kind kind;
        int parts;           // how many numbers it has, such as 3 for a place
        std::size_t offset;  // bytes from the beginning of the corner
    };
    // The attributes must come in the order of their locations in the shader. `cornerSize` is in bytes.
    Geometry(std::size_t cornerSize, std::initializer_list<Attribute> attributes);
    ~Geometry();
    Geometry(const Geometry&) = delete;
    Geometry& operator=(const Geometry&) = delete;

    // Sets all corners.
    template <class Corner>
    void SetCorners(std::span<const Corner> all) {
        SetCorners(all.data(), all.size_bytes());
    }
    // Replaces some corners, from number `first` on.
    template <class Corner>
    void SetCorners(std::span<const Corner> part, std::size_t first) {
        SetCorners(part.data(), part.size_bytes(), first * sizeof(Corner));
    }
    void SetTriangles(std::span<const std::uint32_t> triangles);  // three numbers of corners for each

    void Bind() const;  // makes OpenGL use these corners in the next calls
    // Draws a part of the numbers that SetTriangles got: `count` of them, from `first` on. This happens
    // `times` times, and the shader sees in gl_InstanceID which time it is.
    void DrawTriangles(std::size_t first, std::size_t count, std::size_t times = 1) const;

private:
    void SetCorners(const void* data, std::size_t size);
    void SetCorners(const void* data, std::size_t size, std::size_t offset);

    unsigned layout = 0, corners = 0, triangles = 0;  // names of OpenGL objects
};

}  // namespace engine
