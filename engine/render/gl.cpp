#include "engine/render/gl.h"

#include <string>

#include "engine/core/error.h"

namespace engine::gl {

#define ENGINE_GL_DEFINE(TYPE, NAME) PFNGL##TYPE##PROC NAME = nullptr;
ENGINE_GL_FUNCTIONS(ENGINE_GL_DEFINE)
#undef ENGINE_GL_DEFINE

namespace {
int contextsOpened = 0;
bool isContextOpen = false;
}  // namespace

void Load(void* (*find)(const char* name)) {
    const auto load = [find](auto& function, const char* name) {
        function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(find(name));
        if (!function)
            throw Error(std::string("The graphics driver lacks ") + name + " (OpenGL 3.3 is needed)");
    };
#define ENGINE_GL_LOAD(TYPE, NAME) load(NAME, "gl" #NAME);
    ENGINE_GL_FUNCTIONS(ENGINE_GL_LOAD)
#undef ENGINE_GL_LOAD
    ++contextsOpened;
    isContextOpen = true;
}

void Unload() { isContextOpen = false; }

int Context() { return isContextOpen ? contextsOpened : 0; }

}  // namespace engine::gl
