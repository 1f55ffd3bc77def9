#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct sqlite3;

namespace PvMobile {

/// A SQLite file.
class Database {
public:
    using Row = std::vector<std::string>;  // one text for each column; empty if there is no value

    enum class Access { ReadOnly, ReadWrite };  // `ReadWrite` creates the file if it is missing

    /// Closes the file that was open before. Returns SQLite's result code, 0 for success.
    int Open(const std::string& path, Access access = Access::ReadOnly);
    bool IsOpen() const { return m_connection != nullptr; }
    bool IsHarmed() const;  // true if the file is damaged or isn't a database; false if it is only locked

    /// Runs one statement, with the values in place of its "?". If it fails, the error is traced, and the result has the rows read so far.
    /// If no file is open, the result is empty, and nothing is traced.
    std::vector<Row> Query(const std::string& sql, std::initializer_list<std::int64_t> values = {}) const;

private:
    struct Closer {
        void operator()(sqlite3* connection) const;
    };
    std::unique_ptr<sqlite3, Closer> m_connection;
};

}
