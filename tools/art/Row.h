#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Size {
    int width = 0, height = 0;
};

/// One file to make, or one part of it, as a list under resources/art describes it.
struct Row {
    std::string name;                // with its folder
    std::vector<std::string> words;  // size, role, options
    std::vector<Row> parts;          // the indented rows below it
    std::string source;              // file and line, for complaints
    std::vector<std::string> items;  // what stands in its name for each pair of braces
    int index = 0;                   // in its series

    std::string BaseName() const;  // without folder and ending
    bool Has(std::string_view word) const;
    /// The value of an option `key=value`.
    std::string Option(std::string_view key, std::string_view otherwise = {}) const;
    double Number(std::string_view key, double otherwise) const;
    std::optional<Size> FindSize() const;  // from the word "WIDTHxHEIGHT"
    Size NeededSize() const;
    /// The same without these words and options.
    Row Without(std::initializer_list<std::string_view> keys) const;
    /// All that decides what is made of it.
    std::string Text() const;

    [[noreturn]] void Complain(const std::string& what) const;
};

/// With every series spelt out. Throws std::runtime_error when a line can't be read.
std::vector<Row> ReadRows(const std::string& path);

std::string_view KeyOf(std::string_view word);  // what stands before its "="
std::optional<Size> SizeIn(const std::string& word);
std::optional<double> NumberIn(const std::string& text);
std::vector<std::string> Split(std::string_view text, char at);
std::vector<std::string> Characters(std::string_view utf8);
std::string Lower(std::string text);
std::uint64_t Hash(std::string_view bytes);
