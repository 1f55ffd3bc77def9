#pragma once
#include <string>
#include <vector>

namespace PvMobile {

/// Sheets of sprite frames that are loaded for a while. Those that were only lent go with the last loan; sprites keep what they show.
class SheetLoan {
public:
    SheetLoan() = default;
    SheetLoan(const SheetLoan&) = delete;
    ~SheetLoan() { Return(); }

    bool Add(const std::string& list, const std::string& picture = {});
    void Return();

private:
    std::vector<std::string> m_lists;
};

}
