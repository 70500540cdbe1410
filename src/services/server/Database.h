#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

#include "storage/Bytes.h"

struct sqlite3;

namespace vellicor::services {

class DatabaseError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A value for a "?" of a statement, or a column of a row. Reading it as another kind throws; null reads as 0 or empty.
class SqlValue {
public:
    SqlValue() = default;
    SqlValue(std::integral auto number) : _value(static_cast<int64_t>(number)) {}
    SqlValue(double number) : _value(number) {}
    SqlValue(const char* text) : _value(std::string(text)) {}
    SqlValue(std::string text) : _value(std::move(text)) {}
    SqlValue(storage::Bytes blob) : _value(std::move(blob)) {}

    bool IsNull() const { return _value.index() == 0; }
    int64_t Integer() const { return As<int64_t>(); }
    double Real() const { return _value.index() == 1 ? static_cast<double>(Integer()) : As<double>(); }
    std::string Text() const { return As<std::string>(); }
    storage::Bytes Blob() const { return As<storage::Bytes>(); }

private:
    friend class Database;
    template <class T>
    T As() const {
        return IsNull() ? T{} : std::get<T>(_value);
    }

    std::variant<std::monostate, int64_t, double, std::string, storage::Bytes> _value;
};

// The services' SQLite database. Statements are literals; whatever comes from a request goes in as a value:
//
//     database.Run("CREATE TABLE IF NOT EXISTS scores (player TEXT PRIMARY KEY, score INTEGER)");
//     database.Run("REPLACE INTO scores VALUES (?, ?)", {player, score});
//     if (auto row = database.First("SELECT score FROM scores WHERE player = ?", {player})) use((*row)[0].Integer());
//
// Failures throw DatabaseError; a full disk throws std::system_error.
class Database {
public:
    using Row = std::vector<SqlValue>;
    struct Sql {
        consteval Sql(const char* text) : Text(text) {}
        const char* Text;
    };

    // An empty path gives a database in memory. A damaged file is moved aside, and the database starts anew.
    explicit Database(const std::string& path);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    std::vector<Row> Run(Sql statement, const Row& values = {});
    std::optional<Row> First(Sql statement, const Row& values = {});
    // Keeps all that the work changes, or nothing if it throws.
    void Transaction(const std::function<void()>& work);

private:
    int Open(const std::string& path);

    sqlite3* _connection = nullptr;
};

}  // namespace vellicor::services
