/*
 * Chooses between making all files and drawing a contact sheet. The exit code is 0 for success, 1
 * for a failure or an exception, and 2 for wrong usage.
 */
#include <cstdio>

#include "Commands.h"

int main(int argc, char** argv) try {
    const std::vector<std::string> words(argv + 1, argv + argc);
    if (words.size() == 3 && words[0] == "make") return MakeAll(words[1], words[2]) ? 0 : 1;
    if (words.size() >= 3 && words[0] == "sheet") return MakeContactSheet(words[1], {words.begin() + 2, words.end()}), 0;
    std::fputs("art make RESOURCES BUILD\nart sheet OUT.png LIST-OR-FOLDER...\n", stderr);
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
