#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/math/colour.h"
#include "engine/math/matrix.h"

namespace engine {

// A shader from assets/Shaders/NAME.glsl. The file holds both stages: VERTEX is defined for the vertex
// shader, and FRAGMENT for the fragment shader. The line `#include "Other"` inserts another file of the
// folder. Needs a graphics context.
class Program {
public:
    explicit Program(std::string_view name);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    // Call Use before the Set functions. They set the shader's variables, and ignore names that the shader
    // doesn't have.
    void Use() const;
    void Set(const char* name, int value);
    void Set(const char* name, float value);
    void Set(const char* name, Vec2 value);
    void Set(const char* name, Vec3 value);
    void Set(const char* name, const Vec4& value);
    void Set(const char* name, const Matrix& value);
    void Set(const char* name, const int* values, int count);
    void Set(const char* name, const Vec3* values, int count);
    void Set(const char* name, const Vec4* values, int count);

private:
    int Location(const char* name);

    unsigned id = 0;
    std::map<std::string, int, std::less<>> locations;  // by variable; -1 if the shader doesn't have it
};

}  // namespace engine
