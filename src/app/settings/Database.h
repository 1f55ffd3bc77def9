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
    using Row = std::vector<std::string>;  // by column; empty where there is no value

    enum class Access { ReadOnly, ReadWrite };  // the second makes a file that is missing

    int Open(const std::string& path, Access access = Access::ReadOnly);  // in place of the one before; SQLite's result, 0 when it worked
    bool IsOpen() const { return m_connection != nullptr; }
    bool IsHarmed() const;  // it can't be trusted, or read at all. One that is merely locked isn't.

    /// Runs one statement, with the values in place of its "?". One that fails is traced and gives the rows that it had by then.
    std::vector<Row> Query(const std::string& sql, std::initializer_list<std::int64_t> values = {}) const;

private:
    struct Closer {
        void operator()(sqlite3* connection) const;
    };
    std::unique_ptr<sqlite3, Closer> m_connection;
};

}
