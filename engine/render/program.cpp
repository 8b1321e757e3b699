/*
 * Builds an OpenGL program from one shader text and sets its uniforms. The constructor inserts the
 * included files, compiles the text once for each stage and links the results; a failure becomes
 * an Error, with the driver's message if compiling or linking failed. The Set functions write to
 * the program that is in use, at locations which are looked up by name and then remembered.
 */
#include "engine/render/program.h"

#include "engine/core/error.h"
#include "engine/data/resources.h"
#include "engine/render/gl.h"

namespace engine {
namespace {

std::string ReadShader(std::string_view name) {
    auto text = Resources::Bytes("Shaders/" + std::string(name), ".glsl");
    if (!text) throw Error("There is no shader " + std::string(name));
    constexpr std::string_view kInclude = "#include \"";
    for (std::size_t at = text->find(kInclude); at != text->npos; at = text->find(kInclude, at)) {
        const std::size_t begin = at + kInclude.size(), end = text->find('"', begin);
        if (end == text->npos) throw Error("An #include without its end in shader " + std::string(name));
        // The replaced part runs from the # to the closing quote: for `#include "Sky"` at 0,
        // `begin` is 10, `end` is 13, and 14 characters go. The inner call has already inserted
        // the includes of that file.
        text->replace(at, end + 1 - at, ReadShader(text->substr(begin, end - begin)));
    }
    return *text;
}

// GLSL wants #version before any other code, so the header goes in front of the text, and a shader
// file can't have a #version of its own.
unsigned Compile(std::string_view name, const std::string& text, bool isVertex) {
    const unsigned shader = gl::CreateShader(isVertex ? GL_VERTEX_SHADER : GL_FRAGMENT_SHADER);
    // After `#line 1`, the line numbers in error messages are those of `text`.
    const std::string withHeader = std::string("#version 330 core\n#define ") +
                                   (isVertex ? "VERTEX" : "FRAGMENT") + "\n#line 1\n" + text;
    const char* source = withHeader.c_str();
    gl::ShaderSource(shader, 1, &source, nullptr);
    gl::CompileShader(shader);
    int isGood = 0;
    gl::GetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char reason[2000] = "";
        gl::GetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        throw Error("Shader " + std::string(name) + ": " + reason);
    }
    return shader;
}

}  // namespace

Program::Program(std::string_view name) : id(gl::CreateProgram()) {
    const std::string text = ReadShader(name);
    for (const bool isVertex : {true, false}) {
        const unsigned shader = Compile(name, text, isVertex);
        gl::AttachShader(id, shader);
        // The shader is only marked for deletion while it is attached, so linking still works, and
        // it goes away with the program.
        gl::DeleteShader(shader);
    }
    gl::LinkProgram(id);
    int isGood = 0;
    gl::GetProgramiv(id, GL_LINK_STATUS, &isGood);
    if (!isGood) {
        char reason[2000] = "";
        gl::GetProgramInfoLog(id, sizeof reason, nullptr, reason);
        throw Error("Shader " + std::string(name) + ": " + reason);
    }
}

Program::~Program() { gl::DeleteProgram(id); }

// A location of -1 is remembered too, so a missing variable is looked up only once. Locations stay
// valid because the program is linked only in the constructor.
int Program::Location(const char* name) {
    const auto known = locations.find(name);
    if (known != locations.end()) return known->second;
    const int location = gl::GetUniformLocation(id, name);
    locations.emplace(name, location);
    return location;
}

void Program::Use() const { gl::UseProgram(id); }
void Program::Set(const char* name, int value) { gl::Uniform1i(Location(name), value); }
void Program::Set(const char* name, float value) { gl::Uniform1f(Location(name), value); }
void Program::Set(const char* name, Vec2 value) { gl::Uniform2f(Location(name), value.x, value.y); }
void Program::Set(const char* name, Vec3 value) { gl::Uniform3f(Location(name), value.x, value.y, value.z); }
void Program::Set(const char* name, const Vec4& v) { gl::Uniform4f(Location(name), v.x, v.y, v.z, v.w); }
// GL_FALSE passes the numbers as they are, so the first four of `value.m` become the first column
// in the shader.
void Program::Set(const char* name, const Matrix& value) {
    gl::UniformMatrix4fv(Location(name), 1, GL_FALSE, value.m);
}
void Program::Set(const char* name, const int* values, int count) {
    gl::Uniform1iv(Location(name), count, values);
}
// `count` is the number of vectors, not of floats: with 2, OpenGL reads six floats from
// `values->x` on. The vectors must therefore lie in memory without gaps.
void Program::Set(const char* name, const Vec3* values, int count) {
    gl::Uniform3fv(Location(name), count, &values->x);
}
void Program::Set(const char* name, const Vec4* values, int count) {
    gl::Uniform4fv(Location(name), count, &values->x);
}

}  // namespace engine
