/*
 * Starts the practice platform from command-line options, prints a line with the name and port of
 * each server, and then waits. The process ends on a signal, or when its parent is gone. Wrong
 * arguments give exit code 2, and an exception from the platform gives 1.
 */
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <sstream>

#include <unistd.h>

#include "core/time/TickClock.h"
#include "practice/Hub.h"

namespace {

constexpr char kUsage[] =
    "practice [--print] [--world FILE] [--changes FILE] [--files FOLDER] [--speed TIMES] [--port SERVER=NUMBER]...\n"
    "A platform for trying the client on this machine. Prints the port of each server, and runs until its parent ends.\n";

}

int main(int argc, char** argv) {
    practice::Options options;
    const std::vector<std::string> arguments(argv + 1, argv + argc);
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& argument = arguments[i];
        // The last argument has no successor, so its value is empty. Branches that use the value
        // skip it with `++i`.
        const std::string value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (argument == "--print") {
            options.print = true;
        } else if ((argument == "--world" || argument == "--changes") && std::ifstream(value)) {
            // A file that can't be opened fails the condition above, and the argument ends up at
            // the usage text.
            std::stringstream text;
            text << std::ifstream(value).rdbuf();
            (argument == "--world" ? options.world : options.changes) = text.str();
            ++i;
        } else if (argument == "--files") {
            options.files = value;
            ++i;
        } else if (argument == "--speed") {
            // Text that isn't a number becomes 0, and `std::max` raises it to 1.
            Velkor::TickClock::RunFaster(static_cast<std::uint32_t>(std::max(1, std::atoi(value.c_str()))));
            ++i;
        } else if (const auto equals = value.find('='); argument == "--port" && equals != std::string::npos) {
            // For example, `base=7000` sets the port of `base` to 7000.
            options.ports[value.substr(0, equals)] = static_cast<std::uint16_t>(std::atoi(value.c_str() + equals + 1));
            ++i;
        } else {
            std::fputs(kUsage, stderr);
            return 2;
        }
    }

    // These signals are blocked before the platform's thread starts. So the loop below can wait for them, and no signal handler is needed.
    sigset_t ending;
    sigemptyset(&ending);
    for (int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&ending, signal);
    pthread_sigmask(SIG_BLOCK, &ending, nullptr);

    try {
        // The parent is noted before the platform starts. When it ends, the system gives this
        // process another parent, and `getppid` changes.
        const pid_t parent = getppid();
        practice::Platform platform(options);
        for (const auto& [name, server] : platform.GetHub().servers) std::cout << name << ' ' << server->Port() << '\n';
        // Output to a pipe is buffered, so without the flush a waiting parent might not see the
        // ports.
        std::cout << std::flush;
        const timespec pause{0, 300'000'000};
        // `sigtimedwait` returns a negative value after 0.3 seconds without a signal, so the
        // parent is checked about three times a second.
        while (getppid() == parent && sigtimedwait(&ending, nullptr, &pause) < 0) {}
    } catch (const std::exception& error) {
        std::cerr << "practice: " << error.what() << '\n';
        return 1;
    }
}
