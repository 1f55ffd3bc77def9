#pragma once
#include <memory>
#include <string>
#include <vector>

struct sqlite3;

namespace PvMobile {

/// A SQLite file that is only read.
class Database {
public:
    using Row = std::vector<std::string>;  // by column; empty where there is no value

    int Open(const std::string& path);  // in place of the one before; SQLite's result, 0 when it worked
    bool IsOpen() const { return m_connection != nullptr; }

    /// Runs one statement. One that fails is traced and gives the rows that it had by then.
    std::vector<Row> Query(const std::string& sql) const;

private:
    struct Closer {
        void operator()(sqlite3* connection) const;
    };
    std::unique_ptr<sqlite3, Closer> m_connection;
};

}
