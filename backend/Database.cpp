#include "backend/Database.h"

#include <cstring>
#include <filesystem>
#include <sqlite3.h>

namespace backend {

namespace {

bool isInMemory(const std::string& file)
{
    return file == ":memory:";
}

} // namespace

Database::Database(const std::string& file) : _file(file), _handle(nullptr, sqlite3_close)
{
    std::error_code isMissing;
    if (!isInMemory(file) && std::filesystem::file_size(file, isMissing) == 0)
        throw StorageError(file, "the file is empty, although it had players");
    if (isMissing)
        create();
    open(file);
    run("PRAGMA synchronous = FULL");
    run("PRAGMA secure_delete = ON");
    run("PRAGMA foreign_keys = ON");
}

void Database::open(const std::string& file)
{
    sqlite3* handle = nullptr;
    const int opened = sqlite3_open(file.c_str(), &handle);
    _handle.reset(handle);
    if (opened != SQLITE_OK)
        throwFailure();
    constexpr int millisOfPatience = 1000; // While one request waits for another program, all others wait for it.
    sqlite3_busy_timeout(handle, millisOfPatience);
    run("PRAGMA journal_mode = WAL");
}

/// Under another name first, so that a file that is empty has lost its players, and was not just begun.
void Database::create()
{
    const std::string beginning = _file + ".new";
    std::error_code ignored;
    std::filesystem::remove(beginning, ignored);
    open(beginning);
    _handle.reset();
    std::filesystem::rename(beginning, _file);
}

void Database::throwFailure() const
{
    const char* reason = sqlite3_errmsg(_handle.get());
    const int systemError = sqlite3_system_errno(_handle.get());
    switch (sqlite3_errcode(_handle.get())) {
    case SQLITE_FULL: throw StorageError(_file, "the disk is full");
    case SQLITE_READONLY: throw StorageError(_file, "the file or its folder is read-only");
    case SQLITE_BUSY:
    case SQLITE_LOCKED: throw StorageError(_file, "another program is using it");
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB: throw StorageError(_file, "the file is damaged");
    case SQLITE_CANTOPEN:
    case SQLITE_IOERR:
    case SQLITE_PERM: throw StorageError(_file, systemError != 0 ? std::strerror(systemError) : reason);
    default: throw base::Error("The database \"", _file, "\" says: ", reason, ".");
    }
}

void Database::Query::prepare(const char* sql)
{
    if (sqlite3_prepare_v2(_database._handle.get(), sql, -1, &_statement, nullptr) != SQLITE_OK)
        _database.throwFailure();
}

Database::Query::~Query()
{
    sqlite3_finalize(_statement);
}

void Database::Query::bind(int place, std::string_view text)
{
    // Without a pointer, an empty text would be NULL.
    sqlite3_bind_text64(_statement, place, text.empty() ? "" : text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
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
        sqlite3_exec(_database._handle.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

} // namespace backend
