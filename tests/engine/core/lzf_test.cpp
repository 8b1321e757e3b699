/*
 * Packs texts and noise and expects the same bytes back, then feeds cut and altered streams to the
 * unpacker, which must keep to its size limit whatever it is given.
 */
#include "engine/core/lzf.h"

#include <gtest/gtest.h>

#include "engine/core/random.h"
#include "engine/data/secure_random.h"

TEST(Lzf, UnpacksWhatItPacked) {
    const std::string noise = engine::SecureRandomBytes(70000);
    for (const std::string& bytes : {std::string(), std::string("a"), std::string(1000000, 'x'), noise})
        EXPECT_EQ(engine::UnpackLzf(engine::PackLzf(bytes)), bytes);
    const std::string packed = engine::PackLzf(std::string(1000000, 'x'));
    EXPECT_LT(packed.size(), 20000u);
    // One byte too few allowed gives nothing at all, not a shortened text.
    EXPECT_EQ(engine::UnpackLzf(packed, 999999), std::nullopt);
}

TEST(Lzf, DamagedStreamsNeverHarm) {
    std::string text;
    for (int i = 0; i < 500; ++i) text += "\"entry" + std::to_string(i) + "\":0,";
    const std::string packed = engine::PackLzf(text);
    engine::RandomSource random(3);
    for (int i = 0; i < 5000; ++i) {
        // Range leaves out its upper end, so at least one byte remains and the index below stays
        // inside.
        std::string damaged = packed.substr(0, random.Range(1, static_cast<int>(packed.size())));
        damaged[random.Range(0, static_cast<int>(damaged.size()))] = static_cast<char>(random.Range(0, 256));
        EXPECT_LE(engine::UnpackLzf(damaged, 100000).value_or("").size(), 100000u);
    }
    EXPECT_EQ(engine::UnpackLzf("\xFF\xFF\xFF"), std::nullopt);
}
