#include "engine/data/secure_random.h"

#include <sys/random.h>

#include <cerrno>

#include "engine/core/error.h"

namespace engine {

std::string SecureRandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    std::size_t done = 0;
    while (done < count) {
        const ssize_t received = getrandom(bytes.data() + done, count - done, /*flags=*/0);
        if (received < 0 && errno != EINTR) throw Error("the system provides no secure random numbers");
        if (received > 0) done += received;
    }
    return bytes;
}

}  // namespace engine
