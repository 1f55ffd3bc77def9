#include <gtest/gtest.h>
#include <unistd.h>
#include <ctime>
#include <filesystem>

#include "core/time/DateTime.h"
#include "support/Sanitizers.h"

namespace {

/// The phone stands where it is afternoon now, and the platform, half a world away, where the next morning has come. At midnight that pays
/// prizes and begins new tasks, which only a test that asks for the next day expects.
void ChooseTimes() {
    constexpr int kAfternoon = 15;
    constexpr std::chrono::hours kPlatformIsAhead{16};
    const auto hour = static_cast<int>(std::time(nullptr) / 3600 % 24);
    setenv("TZ", ("TEST" + std::to_string(hour - kAfternoon)).c_str(), 1);
    tzset();
    setenv("SORVANTA_START", (Velkor::DateTime::Now() + kPlatformIsAhead).ToString().c_str(), 1);
}

/// What lives as long as the process would go from one case into the next.
struct OneCase : testing::Environment {
    void SetUp() override {
        if (testing::UnitTest::GetInstance()->test_to_run_count() > 1 || testing::GTEST_FLAG(repeat) != 1)
            FAIL() << "Each case wants a process of its own: run them with ctest, or pick one with --gtest_filter.";
    }
};

}

// Every case starts in an empty folder of its own, which goes when the process ends.
int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (testing::GTEST_FLAG(list_tests)) return RUN_ALL_TESTS();

    testing::AddGlobalTestEnvironment(new OneCase);
    ChooseTimes();
    std::string folder = (std::filesystem::temp_directory_path() / "sorvanta-test-XXXXXX").string();
    if (!mkdtemp(folder.data())) return 1;
    if (const char* pictures = std::getenv("SORVANTA_PICTURES"))
        setenv("SORVANTA_PICTURES", std::filesystem::absolute(pictures).c_str(), 1);
    std::filesystem::current_path(folder);
    const int failed = RUN_ALL_TESTS();
    std::filesystem::current_path("/");
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return failed;
}
