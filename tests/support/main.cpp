#include <gtest/gtest.h>
#include <unistd.h>
#include <filesystem>

// The leak check misreads the thread-local blocks of libraries that are loaded late, such as the graphics driver, and crashes now and then.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0:handle_sigill=1"; }

// Every case starts in an empty folder of its own, which goes when the process ends.
int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (testing::GTEST_FLAG(list_tests)) return RUN_ALL_TESTS();

    std::string folder = (std::filesystem::temp_directory_path() / "sorvanta-test-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    std::filesystem::current_path(folder);
    const int failed = RUN_ALL_TESTS();
    std::filesystem::current_path("/");
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return failed;
}
