#include <gtest/gtest.h>
#include <unistd.h>
#include <filesystem>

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
