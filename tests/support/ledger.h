#pragma once

#include <string>

#include "engine/data/value.h"

namespace Orvale::test {

// Finds out whether a player loses anything. It compares what he owns now with what he owned at the last
// comparison. Both are taken from the pack that a backup of the game would contain.
class Ledger {
public:
    void Begin();  // notes what the player owns now
    // Fails if the player has lost something that he had reached: a gun, a level, a record, a purchase.
    // `when` says in the message what the test did.
    void ExpectNoLoss(const std::string& when);
    // Fails if anything that the player had has changed, except what changes as time goes on, such as the
    // quests of the day. New members of the pack are no failure. Tests use this for a restart, a process that
    // is killed, and the way into the Outbreak and out of it.
    void ExpectSame(const std::string& when);

private:
    engine::Value last;  // the pack at the last comparison
};

// Backs up this game and restores the backup at once. Fails if a key of the settings store is missing
// afterwards.
void ExpectABackupHoldsAll(const std::string& when);

}  // namespace Orvale::test
