#include <gtest/gtest.h>
#include <unistd.h>
#include <ctime>
#include <filesystem>

#include "core/time/DateTime.h"
#include "support/Sanitizers.h"

namespace {

/// Chooses the phone's time zone so that it is afternoon there. The platform starts 16 hours ahead, in the next morning, unless its world
/// has a date of its own. So midnight is far away for both. At midnight, the platform pays prizes and starts new tasks, which only tests
/// that move the calendar expect.
void ChooseTimes() {
    constexpr int kAfternoon = 15;
    constexpr std::chrono::hours kPlatformIsAhead{16};
    const auto hour = static_cast<int>(std::time(nullptr) / 3600 % 24);
    setenv("TZ", ("TEST" + std::to_string(hour - kAfternoon)).c_str(), 1);
    tzset();
    setenv("SORVANTA_START", (Velkor::DateTime::Now() + kPlatformIsAhead).ToString().c_str(), 1);
}

/// Makes sure that each test case has a process of its own. Singletons live as long as the process, and would carry data into the next
/// case.
struct OneCase : testing::Environment {
    void SetUp() override {
        if (testing::UnitTest::GetInstance()->test_to_run_count() > 1 || testing::GTEST_FLAG(repeat) != 1)
            FAIL() << "Each test case needs a process of its own: run them with ctest, or choose one with --gtest_filter.";
    }
};

}

// Each case starts in an empty folder of its own, which is deleted at the end.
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
