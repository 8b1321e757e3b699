#pragma once

namespace engine {

// While one of these lives, records skip members that they don't know: a newer version of the game wrote
// them.
class NewerRecords {
public:
    NewerRecords() { ++scopes; }
    ~NewerRecords() { --scopes; }
    NewerRecords(const NewerRecords&) = delete;
    NewerRecords& operator=(const NewerRecords&) = delete;

    static bool AreRead() { return scopes > 0; }

private:
    static inline thread_local int scopes = 0;
};

}  // namespace engine
