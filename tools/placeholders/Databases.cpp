/*
 * Builds an SQLite file from the parts of a row. The first part with a given name creates the
 * table, and later ones add a line to it. Each statement goes through run, which prepares, binds,
 * executes and finalizes it and reports failures with Complain.
 */
#include <sqlite3.h>

#include <filesystem>
#include <memory>

#include "Makers.h"

namespace {

std::string List(const std::vector<std::string>& items, const std::string& behindEach) {
    std::string list;
    for (const std::string& item : items) list += (list.empty() ? "" : ", ") + item + behindEach;
    return list;
}

}

/// The first row of a table names its columns, the others hold values.
void MakeDatabase(const Row& row, const std::string& path) {
    // An old file would still hold its tables, and creating them again would fail.
    std::filesystem::remove(path);
    sqlite3* opened = nullptr;
    sqlite3_open(path.c_str(), &opened);
    const std::unique_ptr<sqlite3, int (*)(sqlite3*)> database(opened, &sqlite3_close);
    const auto run = [&](const Row& part, const std::string& sql, const std::vector<std::string>& values) {
        sqlite3_stmt* prepared = nullptr;
        sqlite3_prepare_v2(opened, sql.c_str(), -1, &prepared, nullptr);
        const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, &sqlite3_finalize);
        // SQLite counts parameters from 1.
        for (std::size_t i = 0; i < values.size(); ++i)
            sqlite3_bind_text(prepared, static_cast<int>(i) + 1, values[i].c_str(), -1, SQLITE_TRANSIENT);
        if (!prepared || sqlite3_step(prepared) != SQLITE_DONE) Complain(part, sqlite3_errmsg(opened));
    };
    std::map<std::string, std::size_t> tables;
    run(row, "BEGIN", {});
    for (const Row& part : row.parts) {
        // Remembers the number of columns, against which later parts are checked.
        const auto [table, isNew] = tables.try_emplace(part.name, part.words.size());
        // Values are bound as text, but a NUMERIC column stores "12" as a number and "ab"
        // unchanged.
        if (isNew)
            run(part, "CREATE TABLE " + part.name + " (" + List(part.words, " NUMERIC") + ")", {});  // texts stay texts
        else if (part.words.size() != table->second)
            Complain(part, "needs " + std::to_string(table->second) + " values");
        else
            run(part, "INSERT INTO " + part.name + " VALUES (" + List(std::vector<std::string>(part.words.size(), "?"), "") + ")",
                part.words);
    }
    // One transaction around everything spares a separate commit to disk for each line.
    run(row, "COMMIT", {});
}
