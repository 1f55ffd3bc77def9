/*
 * Reads lists in which each line describes a file by a name and some words, and turns them into
 * rows. ReadRows splits a line into words, then Series expands braces: Spell makes one name per
 * combination of items and records the choices, and Pick uses these to fill the braces in the
 * other words. Indented lines become parts of the row above and inherit its choices. Errors are
 * thrown with the list and line they come from.
 */
#include "Row.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <stdexcept>

// Without a "=", find returns npos and the whole word is the key.
std::string_view KeyOf(std::string_view word) { return word.substr(0, word.find('=')); }

std::optional<Size> SizeIn(const std::string& word) {
    constexpr int kMost = 4096;
    Size size;
    char rest = 0;
    // The last field catches anything after the height: "120x40" fills two fields and is accepted,
    // "120x40a" fills three and isn't. Five characters per number are too few to overflow an int.
    if (std::sscanf(word.c_str(), "%5dx%5d%c", &size.width, &size.height, &rest) != 2) return {};
    if (std::min(size.width, size.height) < 1 || std::max(size.width, size.height) > kMost) return {};
    return size;
}

std::optional<double> NumberIn(const std::string& text) {
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    // A text such as "12px" leaves `end` at the "p" and is refused, as are infinity and NaN.
    if (text.empty() || *end || !std::isfinite(number)) return {};
    return number;
}

std::vector<std::string> Split(std::string_view text, char at) {
    // Starts with one part, so there is always one more part than separators: "a,,b" gives three,
    // and an empty text gives one empty part.
    std::vector<std::string> parts(1);
    for (const char c : text) c == at ? void(parts.emplace_back()) : parts.back().push_back(c);
    return parts;
}

std::vector<std::string> Characters(std::string_view utf8) {
    std::vector<std::string> characters;
    for (const char c : utf8) {
        // Bytes of the form 10xxxxxx continue a character in UTF-8, and any other byte begins one.
        // Nothing is dropped, even from damaged text, so the parts joined together give the input
        // again.
        if ((c & 0xc0) != 0x80 || characters.empty()) characters.emplace_back();
        characters.back() += c;
    }
    return characters;
}

std::string Lower(std::string text) {
    // Changes ASCII letters only, so the bytes of longer UTF-8 characters stay as they are.
    for (char& c : text) c = c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    return text;
}

std::uint64_t Hash(std::string_view bytes) {
    std::uint64_t hash = 14695981039346656037u;
    // The cast keeps the result the same whether char is signed or not, and the multiplication
    // wraps around by design of unsigned numbers. MakeAll stores these hashes between runs, so
    // another formula would make every file count as stale.
    for (const char c : bytes) hash = (hash ^ static_cast<unsigned char>(c)) * 1099511628211u;
    return hash ^ hash >> 32;
}

std::string Row::BaseName() const {
    // Without a "/", rfind gives npos, and adding 1 wraps it to 0, so the whole name is kept.
    // "icons/a.b.png" becomes "a.b".
    const std::string file = name.substr(name.rfind('/') + 1);
    return file.substr(0, file.rfind('.'));
}

bool Row::Has(std::string_view word) const { return std::find(words.begin(), words.end(), word) != words.end(); }

// The first matching word wins. The check of the length skips a bare key without "=", for which
// substr would start past the end and throw.
std::string Row::Option(std::string_view key, std::string_view otherwise) const {
    for (const std::string& word : words)
        if (word.size() > key.size() && KeyOf(word) == key) return word.substr(key.size() + 1);
    return std::string(otherwise);
}

double Row::Number(std::string_view key, double otherwise) const {
    const std::string text = Option(key);
    // "key=" counts as absent here, just like a missing option.
    if (text.empty()) return otherwise;
    if (const auto number = NumberIn(text)) return *number;
    // Complain always throws, so no return is needed after it.
    Complain(std::string(key) + " needs a number");
}

std::optional<Size> Row::FindSize() const {
    for (const std::string& word : words)
        if (const auto size = SizeIn(word)) return size;
    return {};
}

Size Row::NeededSize() const {
    if (const auto size = FindSize()) return *size;
    Complain("needs a size, as in 120x40");
}

Row Row::Without(std::initializer_list<std::string_view> keys) const {
    // The copy has no parts. Words are compared by key, so the key "x" removes both "x" and "x=1".
    Row row{name, words, {}, source, items, index};
    std::erase_if(row.words, [keys](const std::string& word) { return std::find(keys.begin(), keys.end(), KeyOf(word)) != keys.end(); });
    return row;
}

// Leaves out the source, so a row that moves to another line keeps its text. MakeAll relies on
// this to recognise rows it has already made, and to tell true duplicates from conflicting ones.
std::string Row::Text() const {
    std::string text = name;
    for (const std::string& word : words) text += '\t' + word;
    for (const Row& part : parts) text += '\n' + part.Text();
    return text;
}

// MakeAll groups messages by what stands before the first ": ", so the source has to come first.
void Row::Complain(const std::string& what) const { throw std::runtime_error(source + ": " + name + ": " + what); }

namespace {

/// Splits a line at its blanks, except inside double quotes. A "#" starts a comment if it begins the line or is a word of its own.
std::vector<std::string> SplitWords(std::string_view line) {
    std::vector<std::string> words;
    bool inWord = false, quoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        const char c = line[i];
        if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
            inWord = false;
            continue;
        }
        // After the first word, "#abc" is an ordinary word, while "# abc" starts a comment.
        if (!inWord && c == '#' && (words.empty() || i + 1 == line.size() || line[i + 1] == ' ')) break;
        // The word is created before the quote is looked at, so a pair of quotes with nothing
        // between them gives an empty word.
        if (!inWord) words.emplace_back();
        inWord = true;
        c == '"' ? void(quoted = !quoted) : words.back().push_back(c);
    }
    return words;
}

// At most nine digits are allowed, so that stoi can't overflow.
bool IsDigits(std::string_view text) { return !text.empty() && text.size() < 10 && text.find_first_not_of("0123456789") == text.npos; }

/// Returns the items of a pair of braces, such as "a,b", "1,2|3,4", "01-12" or "1-3,7". The numbers of a range get leading zeros, so that
/// they are at least as long as the shorter end of the range.
std::vector<std::string> Items(std::string_view inside) {
    std::vector<std::string> items;
    // If there is a "|", commas belong to the items.
    for (const std::string& item : Split(inside, inside.find('|') != inside.npos ? '|' : ',')) {
        const auto ends = Split(item, '-');
        if (ends.size() != 2 || !IsDigits(ends[0]) || !IsDigits(ends[1])) {
            items.push_back(item);
            continue;
        }
        // A range may also run downwards: "3-1" gives 3, 2, 1.
        const int first = std::stoi(ends[0]), last = std::stoi(ends[1]), step = first <= last ? 1 : -1;
        const std::size_t width = std::min(ends[0].size(), ends[1].size());
        for (int i = first; i != last + step; i += step) {
            const std::string number = std::to_string(i);
            // The inner min keeps the subtraction from wrapping below zero, as it would for 10 in
            // "1-12", where the width is 1.
            items.push_back(std::string(width - std::min(width, number.size()), '0') + number);
        }
    }
    return items;
}

/// The item that replaces one pair of braces in one name of a series.
struct Choice {
    std::string item;
    std::size_t index, count;
};
using Choices = std::vector<Choice>;
struct Member {
    std::string name;
    Choices choices;
};

const Choice* Numbered(const Choices& choices, const std::string& number) {
    // Numbers start at 1. For "0" the unsigned subtraction wraps to a huge value, which fails the
    // comparison and gives null.
    return IsDigits(number) && std::stoul(number) - 1 < choices.size() ? &choices[std::stoul(number) - 1] : nullptr;
}

// Replaces the first braces and calls itself for the rest, so the first series varies slowest.
// "a{1-2}_{1}" gives "a1_1" and "a2_2": the second pair refers to the first choice and adds none
// of its own.
void Spell(const std::string& name, std::size_t from, const Choices& choices, std::vector<Member>& members) {
    const std::size_t open = name.find('{', from), close = name.find('}', open);
    if (close == name.npos) return members.push_back({name, choices});
    const std::string inside = name.substr(open + 1, close - open - 1);
    const auto with = [&](const std::string& item) { return name.substr(0, open) + item + name.substr(close + 1); };
    if (const Choice* earlier = Numbered(choices, inside)) return Spell(with(earlier->item), open, choices, members);
    const auto items = Items(inside);
    for (std::size_t i = 0; i < items.size(); ++i) {
        Choices more = choices;
        more.push_back({items[i], i, items.size()});
        Spell(with(items[i]), open, more, members);
    }
}

/// Returns the text that replaces a pair of braces in a word, for one member of a series. If the row is indented, the first `inherited`
/// choices belong to the row above it.
std::string Pick(const Row& row, const std::string& inside, const Choices& choices, std::size_t inherited, std::size_t members) {
    if (const Choice* choice = Numbered(choices, inside))
        return IsDigits(choice->item) ? std::to_string(std::stoi(choice->item)) : choice->item;
    const std::size_t colon = inside.find(':');
    const Choice* named = colon == inside.npos ? nullptr : Numbered(choices, inside.substr(0, colon));
    const auto items = Items(named ? inside.substr(colon + 1) : inside);
    // In "{2:x,y,z}" the second choice selects the item, which is needed if two series are equally
    // long.
    if (named && named->count == items.size()) return items[named->index];
    if (!named) {
        // A list is matched by its length: first with the row's own series, then with the number
        // of all members, and last with the inherited series. For "{1-2}{a,b,c}" a list of three
        // follows the letters and a list of six the position among all members.
        for (std::size_t i = inherited; i < choices.size(); ++i)
            if (choices[i].count == items.size()) return items[choices[i].index];
        if (members == items.size()) return items[row.index];
        for (std::size_t i = 0; i < inherited; ++i)
            if (choices[i].count == items.size()) return items[choices[i].index];
    }
    row.Complain("{" + inside + "} has " + std::to_string(items.size()) + " items, and the name has no series of as many");
}

struct Spelt {
    Row row;
    Choices choices;
};

std::vector<Spelt> Series(const Row& written, const Choices& inherited) {
    std::vector<Member> members;
    Spell(written.name, 0, inherited, members);
    std::vector<Spelt> rows;
    for (const auto& [name, choices] : members) {
        Row row{name, written.words, {}, written.source, {}, static_cast<int>(rows.size())};
        // The inherited choices come first in the list, and are skipped because they aren't items
        // of this row.
        for (std::size_t i = inherited.size(); i < choices.size(); ++i) row.items.push_back(choices[i].item);
        // Braces are left alone if no series applies to the row.
        for (std::string& word : row.words)
            for (std::size_t open = 0, close; !choices.empty() && (close = word.find('}', open = word.find('{', open))) != word.npos;) {
                const std::string item = Pick(row, word.substr(open + 1, close - open - 1), choices, inherited.size(), members.size());
                word.replace(open, close - open + 1, item);
                // Continues behind the inserted text, so braces in it aren't expanded again.
                open += item.size();
            }
        if (!choices.empty()) std::erase(row.words, "");  // "{,pressed}" adds no word for the first name
        rows.push_back({std::move(row), choices});
    }
    return rows;
}

}

std::vector<Row> ReadRows(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + ": can't be read");
    std::vector<Row> rows;
    std::vector<Choices> lastSeries;  // choices of each member of the last row that wasn't indented
    std::string folder, partFolder, line;
    for (int number = 1; std::getline(file, line); ++number) {
        const std::vector<std::string> words = SplitWords(line);
        if (words.empty()) continue;
        const bool isPart = line[0] == ' ' || line[0] == '\t';
        // A single word that ends in "/" is put before the names that follow, and "/" alone ends
        // this.
        if (words.size() == 1 && words[0].ends_with('/')) {
            (isPart ? partFolder : folder) = words[0] == "/" ? "" : words[0];
            continue;
        }
        const Row written{
            (isPart ? partFolder : folder) + words[0], {words.begin() + 1, words.end()}, {}, path + ":" + std::to_string(number)};
        if (isPart) {
            if (lastSeries.empty()) written.Complain("belongs to no row above it");
            // The members of the last unindented row are at the end of `rows`: with 10 rows and a
            // series of 3, they are 7, 8 and 9. Each gets its own copy of the part, spelt with its
            // own choices.
            for (std::size_t i = 0; i < lastSeries.size(); ++i)
                for (Spelt& part : Series(written, lastSeries[i]))
                    rows[rows.size() - lastSeries.size() + i].parts.push_back(std::move(part.row));
            continue;
        }
        lastSeries.clear();
        // A folder for parts holds only until the next unindented row, while the other folder
        // stays in force.
        partFolder.clear();
        for (Spelt& one : Series(written, {})) {
            rows.push_back(std::move(one.row));
            lastSeries.push_back(std::move(one.choices));
        }
    }
    return rows;
}
