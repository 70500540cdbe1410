/*
 * Wraps one SQLite connection. Run prepares a statement, binds the values, collects the rows and
 * turns a failure into an exception; First and Transaction are built on it. Opening also sets up
 * the journal and replaces a damaged file.
 */
#include "services/server/Database.h"

#include <sqlite3.h>

#include <filesystem>
#include <memory>
#include <system_error>

#include "engine/Links.h"
#include "engine/Log.h"

namespace vellicor::services {

namespace {

struct Binder {
    sqlite3_stmt* Statement;
    int Index;

    int operator()(std::monostate) const { return sqlite3_bind_null(Statement, Index); }
    int operator()(int64_t number) const { return sqlite3_bind_int64(Statement, Index, number); }
    int operator()(double number) const { return sqlite3_bind_double(Statement, Index, number); }
    int operator()(const std::string& text) const {
        // SQLite keeps the pointer and makes no copy. That holds because Run finalizes the
        // statement before the caller's values can go.
        return sqlite3_bind_text64(Statement, Index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
    }
    int operator()(const storage::Bytes& blob) const {
        // An empty vector may have a null pointer, which SQLite would bind as NULL instead of an
        // empty blob.
        return blob.empty() ? sqlite3_bind_zeroblob(Statement, Index, 0)
                            : sqlite3_bind_blob64(Statement, Index, blob.data(), blob.size(), SQLITE_STATIC);
    }
};

SqlValue ColumnOf(sqlite3_stmt* statement, int column) {
    int type = sqlite3_column_type(statement, column);
    if (type == SQLITE_NULL) return {};
    if (type == SQLITE_INTEGER) return sqlite3_column_int64(statement, column);
    if (type == SQLITE_FLOAT) return sqlite3_column_double(statement, column);
    // The length is asked for after the pointer, the order that SQLite wants. Using it keeps zero
    // bytes inside a text.
    const auto* begin = static_cast<const uint8_t*>(sqlite3_column_blob(statement, column));
    const uint8_t* end = begin + sqlite3_column_bytes(statement, column);
    return type == SQLITE_TEXT ? SqlValue(std::string(begin, end)) : SqlValue(storage::Bytes(begin, end));
}

// A full disk is thrown as the system's error, which the log reports in one plain line.
[[noreturn]] void ThrowSqlFailure(int result, const std::string& message) {
    if (result == SQLITE_FULL) throw std::system_error(ENOSPC, std::generic_category(), message);
    throw DatabaseError(message);
}

}  // namespace

Database::Database(const std::string& path) {
    if (!path.empty()) {
        // SQLite creates the file but not its folders.
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        RemoveLink(path);
    }
    int result = Open(path);
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) {
        LogWarning("The servers' database is damaged. It is kept as " + path + ".damaged, and they start anew.");
        // Open has closed the failed connection by now, so nothing here still holds the file. An
        // earlier ".damaged" file is replaced.
        std::filesystem::rename(path, path + ".damaged");
        result = Open(path);
    }
    if (result != SQLITE_OK) ThrowSqlFailure(result, path + ": " + sqlite3_errstr(result));
}

int Database::Open(const std::string& path) {
    int result = sqlite3_open(path.empty() ? ":memory:" : path.c_str(), &_connection);
    if (result == SQLITE_OK) {
        sqlite3_busy_timeout(_connection, 2000);  // a second window on the same data may be writing
        // Opening alone doesn't read the file, so it is this first use that brings damage to
        // light.
        result = sqlite3_exec(_connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL", {}, {}, {});
    }
    // SQLite may hand out a connection even when it fails. It must be closed here, since a
    // constructor that throws runs no destructor, and the null lets Open be called again.
    if (result != SQLITE_OK) sqlite3_close(std::exchange(_connection, nullptr));
    return result;
}

Database::~Database() {
    sqlite3_close(_connection);
}

std::vector<Database::Row> Database::Run(Sql sql, const Row& values) {
    auto expect = [&](int result, int wanted) {
        if (result != wanted) ThrowSqlFailure(result, std::string(sqlite3_errmsg(_connection)) + " in: " + sql.Text);
    };
    sqlite3_stmt* statement = nullptr;
    const char* rest = nullptr;
    expect(sqlite3_prepare_v2(_connection, sql.Text, -1, &statement, &rest), SQLITE_OK);
    // Owned from here on, so the statement is finalized also when a check below throws.
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> owner(statement, &sqlite3_finalize);
    // SQLite would ignore a second statement and take a missing value as NULL. "SELECT 1; SELECT
    // 2" is refused because text is left after the first.
    if (*rest || sqlite3_bind_parameter_count(statement) != static_cast<int>(values.size())) {
        throw DatabaseError(std::string("one statement with a value for each \"?\" is expected: ") + sql.Text);
    }
    int index = 0;
    // Parameters count from 1, hence the increment before use.
    for (const SqlValue& value : values) expect(std::visit(Binder{statement, ++index}, value._value), SQLITE_OK);

    std::vector<Row> rows;
    int result = 0;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int i = 0; i < sqlite3_column_count(statement); ++i) row.push_back(ColumnOf(statement, i));
    }
    expect(result, SQLITE_DONE);
    return rows;
}

std::optional<Database::Row> Database::First(Sql statement, const Row& values) {
    std::vector<Row> rows = Run(statement, values);
    return rows.empty() ? std::nullopt : std::optional(std::move(rows.front()));
}

void Database::Transaction(const std::function<void()>& work) {
    // Takes the write lock at once, so waiting for another writer happens before the work has read
    // anything. Transactions can't be nested: an inner BEGIN fails, and the outer work is rolled
    // back.
    Run("BEGIN IMMEDIATE");
    try {
        work();
        Run("COMMIT");
    } catch (...) {
        // The result is ignored, as SQLite may have rolled back by itself, and the first failure
        // is the one to report.
        sqlite3_exec(_connection, "ROLLBACK", {}, {}, {});
        throw;
    }
}

}  // namespace vellicor::services
