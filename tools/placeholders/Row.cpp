/*
 * Reads a list file into rows. A line is split into words, and its first word is spread out into
 * one or more names that get copies of the other words. A folder standing alone is put before the
 * names of later rows, until another replaces it. An indented line becomes a part of all the rows
 * that the last unindented one gave, so the order of lines matters. Options stay plain words here
 * and are searched for when a maker asks.
 */
#include "Row.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

std::string Row::BaseName() const {
    // Without a slash rfind gives npos, and adding 1 wraps it to 0, so the name is taken from its
    // start.
    const std::size_t start = name.rfind('/') + 1;
    return name.substr(start, name.rfind('.') - start);
}

std::string Row::Option(std::string_view key) const {
    // The '=' has to follow the key at once, so "says" doesn't match "saysmore=x". An option with
    // nothing after its '=' looks the same as a missing one.
    for (const std::string& word : words)
        if (word.size() > key.size() && word[key.size()] == '=' && word.starts_with(key)) return word.substr(key.size() + 1);
    return {};
}

bool Row::Has(std::string_view word) const { return std::find(words.begin(), words.end(), word) != words.end(); }

namespace {

/// Blanks part words, except inside double quotes.
std::vector<std::string> SplitWords(std::string_view line) {
    std::vector<std::string> words;
    bool inWord = false, quoted = false;
    for (char c : line) {
        if (c == '"') {
            // The quotes are dropped without ending the word: says="Two words" becomes the single
            // word says=Two words.
            quoted = !quoted;
            continue;
        }
        if ((c == ' ' || c == '\t') && !quoted) {
            inWord = false;
            continue;
        }
        if (!inWord) words.emplace_back();
        inWord = true;
        words.back() += c;
    }
    return words;
}

/// "Star_{01-12}.png" stands for twelve names, "Tab_{On,Off}.png" for two; numbers keep the first one's width.
std::vector<std::string> Series(const std::string& name) {
    const std::size_t open = name.find('{'), close = name.find('}', open);
    if (open == name.npos || close == name.npos) return {name};
    const std::string inside = name.substr(open + 1, close - open - 1);
    std::vector<std::string> middles;
    // A comma wins over a dash, so {a-b,c} is a list of two texts and not a range.
    if (const std::size_t dash = inside.find('-'); dash != inside.npos && inside.find(',') == inside.npos) {
        for (int i = std::stoi(inside); i <= std::stoi(inside.substr(dash + 1)); ++i) {
            const std::string number = std::to_string(i);
            // The dash's position is also the length of the first number: in {08-10} it is 2, so 8
            // becomes 08 and 10 stays.
            middles.push_back(std::string(dash - std::min(dash, number.size()), '0') + number);
        }
    } else {
        std::istringstream words(inside);
        for (std::string word; std::getline(words, word, ',');) middles.push_back(word);
    }
    std::vector<std::string> names;
    // The rest of the name may hold braces of its own: A{1-2}_{x,y} gives A1_x, A1_y, A2_x and
    // A2_y.
    for (const std::string& middle : middles)
        for (const std::string& rest : Series(name.substr(close + 1))) names.push_back(name.substr(0, open) + middle + rest);
    return names;
}

}

std::vector<Row> ReadRows(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + ": can't be read");
    std::vector<Row> rows;
    std::string folder, line;
    std::size_t lastGroup = 0;
    for (int number = 1; std::getline(file, line); ++number) {
        const std::string source = path + ":" + std::to_string(number);
        if (line.find_first_not_of(" \t\r") == line.npos || line[line.find_first_not_of(" \t")] == '#') continue;
        // getline leaves the \r of a Windows line end, which would otherwise stick to the last
        // word.
        if (line.ends_with('\r')) line.pop_back();
        const bool isPart = line[0] == ' ' || line[0] == '\t';
        std::vector<std::string> words = SplitWords(line);
        const std::string name = words.front();
        words.erase(words.begin());
        if (name.ends_with('/') && words.empty() && !isPart) {
            // A lone "/" leads back to names without a folder.
            folder = name == "/" ? "" : name;
            continue;
        }
        if (isPart && rows.empty()) throw std::runtime_error(source + ": belongs to no row above it");
        const std::size_t first = rows.size();
        for (const std::string& one : Series(name)) {
            if (isPart)
                for (std::size_t i = lastGroup; i < first; ++i) rows[i].parts.push_back({one, words, {}, source});
            else
                rows.push_back({folder + one, words, {}, source});
        }
        // Parts leave this alone, so several indented lines in a row all go to the same rows.
        if (!isPart) lastGroup = first;
    }
    return rows;
}
