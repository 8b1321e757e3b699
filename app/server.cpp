// Starts the development server, which answers the game in place of the real servers (docs/server.md), and
// then the program that the command line names, usually the game. The program finds the server through an
// environment variable, and the server ends with the program.
// ./play --server starts both like this.
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdio>

#include "tests/support/game_server.h"

static pid_t game = 0;  // the process of the started program

int main(int count, char** arguments) {
    if (count < 3) {
        std::fputs("Usage: orvale_server FILE PROGRAM [OPTION…]\n", stderr);
        return 2;
    }
    try {
        Orvale::test::GameServer server(arguments[1]);  // FILE keeps the saves, mails and scores
        server.AddSamples();                            // a mail, a gift code and saves to try out
        server.Announce();                              // sets the environment variable

        int status = 0;
        if (posix_spawnp(&game, arguments[2], nullptr, nullptr, arguments + 2, environ) != 0)
            throw engine::Error(std::string("can't start ") + arguments[2]);
        // Ctrl+C reaches both processes. The server ignores it, and ends when the game has ended.
        signal(SIGINT, SIG_IGN);
        signal(SIGTERM, [](int) { kill(game, SIGTERM); });
        while (waitpid(game, &status, 0) < 0) continue;  // a signal can interrupt the wait
        return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "error: %s\n", error.what());
        return 1;
    }
}
