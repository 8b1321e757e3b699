#pragma once

namespace engine {

// While an object of this class lives, records are read without an error when they have members that their
// type lacks. Such members come from a newer version of the game, and are skipped.
class NewerRecords {
public:
    NewerRecords() { ++scopes; }
    ~NewerRecords() { --scopes; }
    NewerRecords(const NewerRecords&) = delete;
    NewerRecords& operator=(const NewerRecords&) = delete;

    static bool AreRead() { return scopes > 0; }

private:
    static inline thread_local int scopes = 0;  // the number of objects that live now
};

}  // namespace engine
