#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct Size {
    int width = 0, height = 0;
};

/// One row of a list in resources/art. It describes a file to make, or, if it is indented, a part of that file. A name with braces, such as
/// "Card{1-9}.png", describes a series of files, and becomes a row for each of them.
struct Row {
    std::string name;                // includes the folder
    std::vector<std::string> words;  // size, role (what to draw, such as "button"), options
    std::vector<Row> parts;          // the indented rows below this row
    std::string source;              // list and line number, for error messages
    std::vector<std::string> items;  // in a series: what replaced each list in braces in the name, such as "3" for "{1-9}"
    int index = 0;                   // position of this row in its series

    std::string BaseName() const;  // returns the file's name without folder and ending
    bool Has(std::string_view word) const;
    /// The value of an option `key=value`.
    std::string Option(std::string_view key, std::string_view otherwise = {}) const;
    double Number(std::string_view key, double otherwise) const;
    std::optional<Size> FindSize() const;  // reads the word "WIDTHxHEIGHT"
    Size NeededSize() const;
    /// Returns a copy without these words and options, and without the parts.
    Row Without(std::initializer_list<std::string_view> keys) const;
    /// The whole row as a text. If it changes, the file is made again.
    std::string Text() const;

    /// Throws std::runtime_error, with the list, line and name in front of `what`.
    [[noreturn]] void Complain(const std::string& what) const;
};

/// Reads a list. A series becomes one row for each of its files. Throws std::runtime_error if a line is wrong.
std::vector<Row> ReadRows(const std::string& path);

std::string_view KeyOf(std::string_view word);  // the part before "=", or the whole word
std::optional<Size> SizeIn(const std::string& word);
std::optional<double> NumberIn(const std::string& text);
std::vector<std::string> Split(std::string_view text, char at);
std::vector<std::string> Characters(std::string_view utf8);
std::string Lower(std::string text);
std::uint64_t Hash(std::string_view bytes);
