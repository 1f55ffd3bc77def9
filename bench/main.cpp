// Runs each measurement in a process of its own, because the app's singletons live as long as the process.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <regex>
#include <sstream>
#include <utility>

namespace {

// Switches the library to listing, catches the list in a string, one name per line, and switches
// back. The options that `main` has read stay as they are, so a filter given by the user also
// limits this list.
std::string ChosenNames(char* program) {
    std::string option = "--benchmark_list_tests=true";
    const auto setOption = [&] {
        char* arguments[] = {program, option.data()};
        int count = 2;
        benchmark::Initialize(&count, arguments);
    };
    std::ostringstream names;
    benchmark::ConsoleReporter reporter;
    reporter.SetOutputStream(&names);
    setOption();
    benchmark::RunSpecifiedBenchmarks(&reporter);
    // The children inherit the options through `fork` and would otherwise list again instead of
    // measuring.
    option = "--benchmark_list_tests=false";
    setOption();
    return names.str();
}

// Returns true only if the child ended normally with status 0. If `fork` fails, there is no child,
// so `wait` returns -1 and the result is false.
bool RunAlone(const std::string& name, bool isFirst) {
    if (fork() == 0) {
        std::ostringstream unread;
        benchmark::BenchmarkReporter* reporter = benchmark::CreateDefaultDisplayReporter();
        if (!isFirst) reporter->SetErrorStream(&unread);  // prints the description of the machine only once
        // The name becomes a pattern that matches the whole name literally. Without `^` and `$`, a
        // name that is contained in a longer one would also start that one.
        benchmark::RunSpecifiedBenchmarks(reporter, '^' + std::regex_replace(name, std::regex(R"([.+*?()[\]{}|^$\\])"), R"(\$&)") + '$');
        // Without this, the child would go on in the loop of `main` and start measurements itself.
        std::exit(0);
    }
    int status = 0;
    return wait(&status) > 0 && status == 0;
}

}

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    std::istringstream names(ChosenNames(argv[0]));
    bool isFirst = true, allRan = true;
    // `&=` calls `RunAlone` even after a failure, so one failed measurement doesn't keep the
    // others from running.
    for (std::string name; std::getline(names, name);) allRan &= RunAlone(name, std::exchange(isFirst, false));
    return allRan ? 0 : 1;
}
