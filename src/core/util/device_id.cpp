#include "core/util/device_id.h"

#include <ifaddrs.h>
#include <linux/if_packet.h>
#include <net/if_arp.h>

#include <algorithm>
#include <memory>

#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/data/secure_random.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"

namespace Orvale::DUtil {

namespace {

engine::PerRun<std::string> deviceId;

constexpr std::string_view kDigits = "0123456789abcdefghijklmnopqrstuvwxyz";
constexpr std::string_view kMixedDigits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

// The bytes as one number, the first byte counting most.
std::string ToDigits(std::string bytes, std::string_view digits) {
    const auto base = static_cast<unsigned>(digits.size());
    std::string text;
    while (std::ranges::any_of(bytes, [](char byte) { return byte != 0; })) {
        unsigned rest = 0;
        for (char& byte : bytes) {
            rest = rest << 8 | static_cast<unsigned char>(byte);
            byte = static_cast<char>(rest / base);
            rest %= base;
        }
        text += digits[rest];
    }
    std::ranges::reverse(text);
    return text;
}

}  // namespace

std::string UDID::deviceUniqueID() {
    if (deviceId->empty()) computeDeviceUniqueID();
    return deviceId;
}

void UDID::computeDeviceUniqueID() { deviceId = GenUserID(); }

std::string UDID::GenUserID() { return ToDigits(engine::SecureRandomBytes(16), kDigits); }

std::string UDID::GetUniqueID() {
    constexpr double kEightHours = 8 * 3600;
    const double seconds = engine::WallClock::UtcNow().ToUnixSeconds() - kEightHours;
    return engine::Format("-{0:X}-{1:X}", engine::ToInt<std::int64_t>(engine::RoundToEven(seconds)),
                          engine::Random::Range(0, 1'000'000'000));
}

std::string UDID::GetMacAddress() {
    ifaddrs* list = nullptr;
    if (getifaddrs(&list)) return {};
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(list, &freeifaddrs);
    for (const ifaddrs* card = list; card; card = card->ifa_next) {
        if (!card->ifa_addr || card->ifa_addr->sa_family != AF_PACKET) continue;
        const auto* link = reinterpret_cast<const sockaddr_ll*>(card->ifa_addr);
        if (link->sll_hatype == ARPHRD_ETHER)
            return ToDigits({reinterpret_cast<const char*>(link->sll_addr), link->sll_halen}, kMixedDigits);
    }
    return {};
}

}  // namespace Orvale::DUtil
