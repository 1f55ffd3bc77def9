#pragma once
#include <string>
#include <vector>

namespace PvMobile {

/// Keeps sheets loaded while it exists. A sheet that was only loaded by such objects is unloaded with the last of them. Sprites keep the
/// frames that they show.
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
