#pragma once

#include "base/Error.h"

#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace backend {

/// The disk is full or read-only, or the file is damaged or in use. The message names the file.
struct StorageError : base::Error {
    StorageError(std::string_view file, std::string_view reason) : Error("Cannot use \"", file, "\": ", reason, ".") {}
};

/// One SQLite file. Every failure throws; what a transaction had changed by then is undone.
class Database {
public:
    /// Makes the file when it is not there. Throws for an empty one.
    explicit Database(const std::string& file);

    const std::string& file() const { return _file; }

    /// A statement with a value for each "?".
    class Query {
    public:
        template <class... Values>
        Query(Database& database, const char* sql, const Values&... values) : _database(database)
        {
            prepare(sql);
            [[maybe_unused]] int place = 0;
            (bind(++place, values), ...);
        }
        ~Query();
        Query(const Query&) = delete;

        /// False when there is no further row. Statements that change something are done with the first call.
        bool next();
        std::string text(int column) const;
        double number(int column) const;
        /// 0 for NULL.
        int integer(int column) const { return static_cast<int>(number(column)); }

    private:
        void prepare(const char* sql);
        void bind(int place, std::string_view text);
        void bind(int place, double number);

        Database& _database;
        sqlite3_stmt* _statement = nullptr;
    };

    /// The one number that a query asks for.
    template <class... Values> double numberOf(const char* sql, const Values&... values)
    {
        Query query(*this, sql, values...);
        query.next();
        return query.number(0);
    }
    template <class... Values> void run(const char* sql, const Values&... values)
    {
        Query(*this, sql, values...).next();
    }

    /// All of it happens or nothing, also when the power fails. Other programs wait for its end.
    template <std::invocable Change> auto inTransaction(Change&& change)
    {
        Transaction transaction(*this);
        if constexpr (std::is_void_v<std::invoke_result_t<Change>>) {
            change();
            transaction.commit();
        } else {
            auto result = change();
            transaction.commit();
            return result;
        }
    }

private:
    class Transaction {
    public:
        explicit Transaction(Database& database) : _database(database) { database.run("BEGIN IMMEDIATE"); }
        ~Transaction();
        void commit();

    private:
        Database& _database;
        bool _isOpen = true;
    };

    void open(const std::string& file);
    void create();
    [[noreturn]] void throwFailure() const;

    std::string _file;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _handle;
};

} // namespace backend
