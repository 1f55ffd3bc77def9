#pragma once
#include <string>
#include <string_view>
#include <vector>

/// One file to make, as a list under resources/placeholders describes it.
struct Row {
    std::string name;                // with its folder
    std::vector<std::string> words;  // size, options
    std::vector<Row> parts;          // the indented rows below it
    std::string source;              // file and line, for complaints

    std::string BaseName() const;  // without folder and ending
    /// The value of an option `key=value`; empty when it isn't there.
    std::string Option(std::string_view key) const;
    bool Has(std::string_view word) const;
};

/// Throws std::runtime_error when a line can't be read.
std::vector<Row> ReadRows(const std::string& path);
