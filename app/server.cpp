// Starts the development server, and beside it the program that the command line names, which knows it as its
// server: ./play --server. Both end together.
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdio>

#include "tests/support/game_server.h"

static pid_t game = 0;

int main(int count, char** arguments) {
    if (count < 3) return std::fputs("Usage: orvale_server FILE PROGRAM [OPTION…]\n", stderr), 2;
    try {
        Orvale::test::GameServer server(arguments[1]);
        server.AddSamples();
        server.Announce();

        int status = 0;
        if (posix_spawnp(&game, arguments[2], nullptr, nullptr, arguments + 2, environ) != 0)
            throw engine::Error(std::string("can't start ") + arguments[2]);
        signal(SIGINT, SIG_IGN);  // the game has it too, and says when all is over
        signal(SIGTERM, [](int) { kill(game, SIGTERM); });
        while (waitpid(game, &status, 0) < 0) continue;
        return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "error: %s\n", error.what());
        return 1;
    }
}
