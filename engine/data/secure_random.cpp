#include "engine/data/secure_random.h"

#include <sys/random.h>

#include <cerrno>

#include "engine/core/error.h"

namespace engine {

std::string SecureRandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    for (std::size_t done = 0; done < count;) {
        const ssize_t more = getrandom(bytes.data() + done, count - done, 0);
        if (more < 0 && errno != EINTR) throw Error("the system provides no secure random numbers");
        if (more > 0) done += more;
    }
    return bytes;
}

}  // namespace engine
