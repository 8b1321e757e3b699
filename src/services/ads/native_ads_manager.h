#pragma once

#include <string>

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(NativeAdsGlobalEvent, int, WorldMapLoading = 3, QuestCompleted = 4, ZombieDead = 7)

// Ads inside screens. They are switched off, so nothing that happens shows one.
class NativeAdsManager {
public:
    static constexpr bool HasNativeAds = false;
    static void SetInteractable(bool) {}  // not while something lies over them
    static void ApplyRemoteConfig(const std::string&) {}
    static void HandleGlobalEvent(NativeAdsGlobalEvent, int = 0) {}
};

}  // namespace Orvale
