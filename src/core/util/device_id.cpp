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

// Writes the bytes as one large number, whose highest byte is the first. The base of the number is the count
// of `digits`. Each turn of the loop divides the number by the base, and the rest is the next digit.
std::string ToDigits(std::string bytes, std::string_view digits) {
    const auto base = static_cast<unsigned>(digits.size());
    std::string text;  // the lowest digit first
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

std::string UDID::GenUserID() {
    constexpr int kBytes = 16;
    return ToDigits(engine::SecureRandomBytes(kBytes), kDigits);
}

std::string UDID::GetUniqueID() {
    constexpr double kEightHours = 8 * 3600;  // the seconds count from 8 o'clock on the 1st of January 1970
    constexpr int kRandomNumbers = 1'000'000'000;
    const double seconds = engine::WallClock::UtcNow().ToUnixSeconds() - kEightHours;
    return engine::Format("-{0:X}-{1:X}", engine::ToInt<std::int64_t>(engine::RoundToEven(seconds)),
                          engine::Random::Range(0, kRandomNumbers));
}

std::string UDID::GetMacAddress() {
    ifaddrs* list = nullptr;
    if (getifaddrs(&list)) return {};
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> listOwner(list, &freeifaddrs);
    for (const ifaddrs* card = list; card; card = card->ifa_next) {
        if (!card->ifa_addr || card->ifa_addr->sa_family != AF_PACKET) continue;
        const auto* link = reinterpret_cast<const sockaddr_ll*>(card->ifa_addr);
        if (link->sll_hatype == ARPHRD_ETHER)
            return ToDigits({reinterpret_cast<const char*>(link->sll_addr), link->sll_halen}, kMixedDigits);
    }
    return {};
}

}  // namespace Orvale::DUtil
