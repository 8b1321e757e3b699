#pragma once

namespace VAzaveziru {

// Sine and cosine from tables, in steps of a tenth of a degree.
class SinCosTable {
public:
    static constexpr int TABLE_SIZE = 3600;
    static constexpr float TABLE_CONSTANT = 572.957763671875f;  // steps per radian

    static float Sin(float radians);
    static float Cos(float radians);
};

}  // namespace VAzaveziru
