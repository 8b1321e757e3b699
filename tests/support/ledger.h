#pragma once

#include <string>

#include "engine/data/value.h"

namespace Orvale::test {

// What a player owns, as a backup packs it. It is looked at again and again: what he has reached never
// shrinks, and a restart, a kill or the way into the Outbreak changes nothing but what time alone changes.
class Ledger {
public:
    void Begin();                                // from what he owns now
    void ExpectNoLoss(const std::string& when);  // since the last look
    void ExpectSame(const std::string& when);

private:
    engine::Value last;
};

// Puts a backup of this game in its place, and looks that none of the store's keys has gone.
void ExpectABackupHoldsAll(const std::string& when);

}  // namespace Orvale::test
