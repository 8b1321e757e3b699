#include "engine/render/geometry.h"

#include "engine/render/gl.h"

namespace engine {

Geometry::Geometry(std::size_t cornerSize, std::initializer_list<Attribute> attributes) {
    gl::GenVertexArrays(1, &layout);
    gl::GenBuffers(1, &corners);
    gl::GenBuffers(1, &triangles);
    gl::BindVertexArray(layout);
    gl::BindBuffer(GL_ARRAY_BUFFER, corners);
    gl::BindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles);
    unsigned location = 0;
    const auto size = static_cast<GLsizei>(cornerSize);
    for (const Attribute& attribute : attributes) {
        // The OpenGL type of each Kind.
        constexpr unsigned kTypes[] = {GL_FLOAT, GL_BYTE, GL_UNSIGNED_BYTE, GL_UNSIGNED_SHORT,
                                       GL_UNSIGNED_BYTE};
        const unsigned type = kTypes[static_cast<int>(attribute.kind)];
        const auto* offset = reinterpret_cast<const void*>(attribute.offset);
        const bool isFraction = attribute.kind != Kind::Float;
        if (attribute.kind == Kind::Integer)
            gl::VertexAttribIPointer(location, attribute.parts, type, size, offset);
        else
            gl::VertexAttribPointer(location, attribute.parts, type, isFraction, size, offset);
        gl::EnableVertexAttribArray(location);
        ++location;
    }
}

Geometry::~Geometry() {
    gl::DeleteVertexArrays(1, &layout);
    gl::DeleteBuffers(1, &corners);
    gl::DeleteBuffers(1, &triangles);
}

void Geometry::SetCorners(const void* data, std::size_t size) {
    gl::BindBuffer(GL_ARRAY_BUFFER, corners);
    gl::BufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(size), data, GL_STREAM_DRAW);
}

void Geometry::SetCorners(const void* data, std::size_t size, std::size_t offset) {
    gl::BindBuffer(GL_ARRAY_BUFFER, corners);
    gl::BufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(offset), static_cast<GLsizeiptr>(size), data);
}

void Geometry::SetTriangles(std::span<const std::uint32_t> order) {
    gl::BindVertexArray(layout);
    gl::BufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size_bytes()), order.data(),
                   GL_DYNAMIC_DRAW);
}

void Geometry::Bind() const { gl::BindVertexArray(layout); }

void Geometry::DrawTriangles(std::size_t first, std::size_t count, std::size_t times) const {
    gl::BindVertexArray(layout);
    gl::DrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                              reinterpret_cast<const void*>(first * sizeof(std::uint32_t)),
                              static_cast<GLsizei>(times));
}

}  // namespace engine
