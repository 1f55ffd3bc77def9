/*
 * Runs SQL on one SQLite file and returns the results as text. `Open` sets the connection that
 * `Query` and `IsHarmed` share. `Open` reports a failure as a result code, whereas `Query` traces
 * it and returns what it has read.
 */
#include "app/settings/Database.h"

#include <sqlite3.h>

#include "core/trace/Trace.h"

namespace PvMobile {

void Database::Closer::operator()(sqlite3* connection) const { sqlite3_close(connection); }

int Database::Open(const std::string& path, Access access) {
    // The old connection goes first, so after a failed `Open` no file is open, not the previous
    // one.
    m_connection.reset();
    sqlite3* connection = nullptr;
    const int flags = access == Access::ReadOnly ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    const int result = sqlite3_open_v2(path.c_str(), &connection, flags, nullptr);
    std::unique_ptr<sqlite3, Closer> opened(connection);  // SQLite wants it closed even if opening has failed
    if (result == SQLITE_OK) m_connection = std::move(opened);
    return result;
}

bool Database::IsHarmed() const {
    const std::vector<Row> faults = Query("PRAGMA integrity_check(1)");
    if (!faults.empty()) return faults[0][0] != "ok";
    // No row means that the check itself failed. `Query` has left its error on the connection, so
    // it must be read before another statement runs.
    const int error = sqlite3_errcode(m_connection.get());
    return error == SQLITE_CORRUPT || error == SQLITE_NOTADB;
}

std::vector<Database::Row> Database::Query(const std::string& sql, std::initializer_list<std::int64_t> values) const {
    std::vector<Row> rows;
    if (!IsOpen()) return rows;
    sqlite3_stmt* prepared = nullptr;
    int result = sqlite3_prepare_v2(m_connection.get(), sql.c_str(), -1, &prepared, nullptr);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, &sqlite3_finalize);
    int place = 0;
    // SQLite counts parameters from 1: with {7, 9}, the first "?" gets 7 and the second 9. An
    // error skips the remaining values and the loop below, and is then traced.
    for (const std::int64_t value : values) {
        if (result == SQLITE_OK) result = sqlite3_bind_int64(prepared, ++place, value);
    }
    while (result == SQLITE_OK || result == SQLITE_ROW) {
        result = sqlite3_step(prepared);
        if (result != SQLITE_ROW) break;
        Row& row = rows.emplace_back(sqlite3_column_count(prepared));
        for (std::size_t i = 0; i < row.size(); ++i) {
            const auto* text = sqlite3_column_text(prepared, static_cast<int>(i));
            // NULL gives a null pointer and leaves the text empty. The byte count also keeps texts
            // that contain zero bytes.
            if (text) row[i].assign(reinterpret_cast<const char*>(text), sqlite3_column_bytes(prepared, static_cast<int>(i)));
        }
    }
    if (result != SQLITE_DONE) Velkor::Trace::WriteWarning("Database::Query : %s", sqlite3_errmsg(m_connection.get()));
    return rows;
}

}
