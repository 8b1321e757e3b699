/*
 * Reads sine and cosine from two arrays that are filled together at the first call. An angle
 * becomes a whole step, is wrapped into one turn and picks its entry without interpolation.
 */
#include "unused/core/math/sin_cos_table.h"

#include <array>
#include <cmath>

#include "engine/math/numbers.h"

namespace VAzaveziru {

namespace {

struct Tables {
    std::array<float, SinCosTable::TABLE_SIZE> sinTable, cosTable;

    Tables() {
        float angle = 0;
        for (int i = 0; i < SinCosTable::TABLE_SIZE; ++i) {
            sinTable[i] = std::sin(angle);
            cosTable[i] = std::cos(angle);
            angle += 0.0017453293f;
        }
    }
};

const Tables& Filled() {
    static const Tables tables;
    return tables;
}

int Entry(float radians) {
    const int step = engine::ToInt(radians * SinCosTable::TABLE_CONSTANT) % SinCosTable::TABLE_SIZE;
    // The remainder keeps the sign of a negative angle: step -900 becomes 2700, the same direction
    // within the table.
    return step < 0 ? step + SinCosTable::TABLE_SIZE : step;
}

}  // namespace

float SinCosTable::Sin(float radians) { return Filled().sinTable[Entry(radians)]; }
float SinCosTable::Cos(float radians) { return Filled().cosTable[Entry(radians)]; }

}  // namespace VAzaveziru
