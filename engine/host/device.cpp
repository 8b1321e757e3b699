#include "engine/host/device.h"

#include <unistd.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <thread>

#include "engine/math/numbers.h"
#include "engine/render/gl.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace engine {

namespace {

std::string FirstLine(const std::string& file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return std::string(Trim(line));
}

// "model name	: Such a processor"
std::string ProcessorInfo(std::string_view key) {
    std::ifstream info("/proc/cpuinfo");
    for (std::string line; std::getline(info, line);)
        if (line.starts_with(key)) return std::string(Trim(line.substr(line.find(':') + 1)));
    return {};
}

int ProcessorSpeed() {
    if (const auto kilohertz = ParseInt(FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq")))
        return *kilohertz / 1000;
    return ToInt(ParseReal<float>(ProcessorInfo("cpu MHz")).value_or(0));
}

std::string GraphicsText(unsigned which) {
    const auto* text = reinterpret_cast<const char*>(gl::GetString(which));
    return text ? text : "";
}

// Drivers tell this by one of two extensions, in kilobytes, or not at all.
int OwnGraphicsMemory() {
    constexpr unsigned kDedicated = 0x9047, kFreeForTextures = 0x87FC;
    std::array<int, 4> kilobytes{};
    for (const unsigned question : {kDedicated, kFreeForTextures})
        if (kilobytes[0] <= 0) gl::GetIntegerv(question, kilobytes.data());
    while (gl::GetError() != GL_NO_ERROR) {
    }
    return kilobytes[0] / 1024;
}

}  // namespace

Device Device::Current() {
    Device device;
    device.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    device.name = FirstLine("/proc/sys/kernel/hostname");
    device.system = FirstLine("/proc/sys/kernel/ostype") + " " + FirstLine("/proc/sys/kernel/osrelease");
    device.memory = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
    device.processor = ProcessorInfo("model name");
    device.cores = static_cast<int>(std::thread::hardware_concurrency());
    device.processorSpeed = ProcessorSpeed();
    if (!gl::Context()) return device;

    // Drivers tell "NAME/PCIe/SSE2" or "NAME (chip, LLVM 15.0.7, DRM 3.49)".
    const std::string graphics = GraphicsText(GL_RENDERER);
    device.graphics = graphics.substr(0, std::min(graphics.find(" ("), graphics.find("/PCIe")));
    device.graphicsInterface = "OpenGL " + GraphicsText(GL_VERSION);
    const int own = OwnGraphicsMemory();
    device.graphicsMemory = own > 0 ? own : device.memory / 2;
    return device;
}

}  // namespace engine
