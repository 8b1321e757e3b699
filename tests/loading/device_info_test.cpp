/*
 * Runs DeviceInfo::IsLowEnd over a table of made-up devices to fix the limits at which cores,
 * processor and memory make one low-end.
 */
#include "loading/device_info.h"

#include <gtest/gtest.h>

#include "engine/host/device.h"

TEST(DeviceInfo, FewCoresNeedALateProcessorAndMemory) {
    // Four cores are enough without a name or memory. Two need both rev 6 with (v7l) and 512 of
    // memory; 511 is too little. One core fails even with both.
    const std::tuple<int, const char*, int, bool> cases[] = {{4, "", 0, false},
                                                             {2, "ARMv7 rev 6 (v7l)", 512, false},
                                                             {2, "ARMv7 rev 5 (v7l)", 512, true},
                                                             {2, "ARMv7 rev 6", 512, true},
                                                             {2, "ARMv7 rev 6 (v7l)", 511, true},
                                                             {1, "ARMv7 rev 6 (v7l)", 512, true}};
    for (const auto& [cores, processor, memory, isLowEnd] : cases) {
        const engine::Device device{
            .memory = memory, .processor = processor, .cores = cores, .graphicsMemory = 250};
        EXPECT_EQ(Orvale::DeviceInfo::IsLowEnd(device), isLowEnd)
            << cores << " " << processor << " " << memory;
    }
}
