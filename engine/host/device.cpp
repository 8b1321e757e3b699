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

// The file has lines such as "cpu MHz : 2400.000". Returns the value of the first line with this key.
std::string ProcessorInfo(std::string_view key) {
    std::ifstream info("/proc/cpuinfo");
    for (std::string line; std::getline(info, line);)
        if (line.starts_with(key)) return std::string(Trim(line.substr(line.find(':') + 1)));
    return {};
}

int ProcessorSpeed() {
    const auto kilohertz = ParseInt(FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq"));
    if (kilohertz) return *kilohertz / 1000;
    return ToInt(ParseReal<float>(ProcessorInfo("cpu MHz")).value_or(0));
}

std::string GraphicsText(unsigned name) {
    const auto* text = reinterpret_cast<const char*>(gl::GetString(name));
    return text ? text : "";
}

// The memory of the graphics card in megabytes, or 0. Drivers tell it by one of two OpenGL extensions,
// or not at all.
int OwnGraphicsMemory() {
    constexpr unsigned kDedicatedMemory = 0x9047, kFreeTextureMemory = 0x87FC;
    std::array<int, 4> kilobytes{};  // the answer; one of the extensions gives four numbers, the total first
    for (const unsigned question : {kDedicatedMemory, kFreeTextureMemory})
        if (kilobytes[0] <= 0) gl::GetIntegerv(question, kilobytes.data());
    // An unknown question leaves an error, which must not be taken for one of the game's drawing.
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

    // Drivers write "NAME/PCIe/SSE2" or "NAME (chip, LLVM 15.0.7, DRM 3.49)".
    const std::string graphics = GraphicsText(GL_RENDERER);
    device.graphics = graphics.substr(0, std::min(graphics.find(" ("), graphics.find("/PCIe")));
    device.graphicsInterface = "OpenGL " + GraphicsText(GL_VERSION);
    const int ownMemory = OwnGraphicsMemory();
    device.graphicsMemory = ownMemory > 0 ? ownMemory : device.memory / 2;
    return device;
}

}  // namespace engine
