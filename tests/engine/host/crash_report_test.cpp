#include "engine/host/crash_report.h"

#include <gtest/gtest.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>
#include <thread>

#ifndef __SANITIZE_ADDRESS__

// The end of the heap can't be read, so the allocator crashes while it holds its lock, which it takes when
// there are threads.
static void CrashInAllocator() {
    constexpr std::uintptr_t kBlock = 1 << 20, kPage = 4096;
    std::thread(pause).detach();
    mallopt(M_MMAP_THRESHOLD, 2 * kBlock);  // larger blocks lie outside of the heap
    const auto end = [] { return reinterpret_cast<std::uintptr_t>(sbrk(0)); };
    std::uintptr_t last;
    do last = reinterpret_cast<std::uintptr_t>(std::malloc(kBlock));
    while (last > end() || last + 2 * kBlock < end());
    const std::uintptr_t free = (last + kBlock) / kPage * kPage;
    mprotect(reinterpret_cast<void*>(free), end() - free, PROT_NONE);
    void* volatile next = std::malloc(kBlock);
    std::free(next);
}

TEST(CrashReport, BeginsWithThePlaceWhateverIsBroken) {
    engine::SetCrashNotes("the last notes\n");
    EXPECT_DEATH(CrashInAllocator(),
                 "^The game has crashed \\(SIGSEGV\\) at libc.* test_engine_host\\+0x(.|\n)*the last notes");
}

#endif
