#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "Makers.h"

// placeholders OUT LIST...: makes every file that the lists name below the folder OUT.

namespace {

/// Which maker serves a file is decided by its ending. A new kind of resource is one file beside this one, and a row here.
const std::map<std::string, Maker, std::less<>> kMakers = {
    {".png", MakePicture}, {".jpg", MakePicture}, {".plist", MakeSheet}, {".fnt", MakeFont},    {".mp3", MakeSound},
    {".ogg", MakeSound},   {".wav", MakeSound},   {".csb", MakeScene},   {".flick", MakeFlick}, {".orvel", MakeDatabase},
};

void Make(const Row& row, const std::filesystem::path& out) {
    const std::filesystem::path path = out / row.name;
    const auto maker = kMakers.find(path.extension().string());
    if (maker == kMakers.end()) Complain(row, "nobody knows how to make this kind of file");
    std::filesystem::create_directories(path.parent_path());
    maker->second(row, path.string());
}

}

int main(int argc, char** argv) {
    if (argc < 2) return std::fputs("placeholders OUT LIST...\n", stderr), 2;
    std::vector<Row> rows;
    std::atomic<bool> failed = false;
    const auto guarded = [&failed](auto&& work) {
        try {
            work();
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            failed = true;
        }
    };
    std::map<std::string, Row> known;
    for (int i = 2; i < argc; ++i)
        guarded([&] {
            for (Row& row : ReadRows(argv[i])) {
                // Screens share pictures: the same row may stand in several lists.
                const auto [first, isNew] = known.try_emplace(row.name, row);
                if (isNew)
                    rows.push_back(std::move(row));
                else if (first->second.words != row.words)
                    std::fprintf(stderr, "%s: %s is already another one in %s\n", row.source.c_str(), row.name.c_str(),
                                 first->second.source.c_str());
            }
        });

    std::atomic<std::size_t> next = 0;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 4u); ++i)
        threads.emplace_back([&] {
            for (std::size_t row = next++; row < rows.size(); row = next++) guarded([&] { Make(rows[row], argv[1]); });
        });
    for (std::thread& thread : threads) thread.join();
    return failed ? 1 : 0;
}
