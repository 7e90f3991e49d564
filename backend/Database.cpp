#include "backend/Database.h"

#include "device/Folder.h"

#include <sqlite3.h>

namespace backend {

Database::Database(const std::string& file)
{
    const int opened = sqlite3_open(file.c_str(), &_handle);
    if (opened != SQLITE_OK) {
        sqlite3_close(_handle);
        throw base::Error("Cannot open \"", file, "\": ", sqlite3_errstr(opened), ".");
    }
    sqlite3_busy_timeout(_handle, 5000);
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = FULL");
    run("PRAGMA secure_delete = ON");
}

Database::~Database()
{
    sqlite3_close(_handle);
}

void Database::throwFailure() const
{
    const int code = sqlite3_errcode(_handle);
    const char* reason = sqlite3_errmsg(_handle);
    if (code == SQLITE_FULL)
        throw device::DiskFullError("The disk is full.");
    throw base::Error("The database says: ", reason, ".");
}

void Database::Query::prepare(const char* sql)
{
    if (sqlite3_prepare_v2(_database._handle, sql, -1, &_statement, nullptr) != SQLITE_OK)
        _database.throwFailure();
}

Database::Query::~Query()
{
    sqlite3_finalize(_statement);
}

void Database::Query::bind(int place, std::string_view text)
{
    sqlite3_bind_text64(_statement, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
}

void Database::Query::bind(int place, double number)
{
    sqlite3_bind_double(_statement, place, number);
}

bool Database::Query::next()
{
    const int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE)
        _database.throwFailure();
    return result == SQLITE_ROW;
}

std::string Database::Query::text(int column) const
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(_statement, column))};
}

double Database::Query::number(int column) const
{
    return sqlite3_column_double(_statement, column);
}

void Database::Transaction::commit()
{
    _database.run("COMMIT");
    _isOpen = false;
}

Database::Transaction::~Transaction()
{
    if (_isOpen) // A full disk may have ended it already; then there is nothing to undo.
        sqlite3_exec(_database._handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

} // namespace backend
