/*
 * Wraps one SQLite connection so that failures become exceptions and handles free themselves. The
 * constructor opens the file and sets how it is written; after that all SQL goes through Run,
 * which prepares a statement once, keeps it, and returns its rows as text. Fail turns the
 * connection's last error into Damaged or a plain runtime_error. Transaction brackets several
 * calls of Run and rolls them back unless Commit has succeeded.
 */
#include "server/database.h"

#include <sqlite3.h>

namespace {
constexpr int PatienceMilliseconds = 5000;  // with another server that has the file open
constexpr int PagesKept = 64;               // of 4 KB, in the file and in its log
}  // namespace

// SQLite refuses to close a connection that still has statements. m_statements is declared after
// m_database and is therefore destroyed first; keep that order.
void Database::Release::operator()(sqlite3* database) const { sqlite3_close(database); }
void Database::Release::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Database::Database(const std::filesystem::path& file, Use use) {
    sqlite3* opened = nullptr;
    const int flags = use == Use::Read ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    const int status = sqlite3_open_v2(file.c_str(), &opened, flags, nullptr);
    // Even a failed open usually leaves a handle, which has to be closed and which Fail asks for
    // the message. So it gets its owner before the status is checked.
    m_database.reset(opened);
    if (status != SQLITE_OK) Fail();
    sqlite3_busy_timeout(opened, PatienceMilliseconds);
    if (use == Use::Read) {
        Run("pragma synchronous = off");
        return;
    }
    // With a log beside the file, a commit costs one write to the disk; "full" waits for it.
    Run("pragma journal_mode = wal");
    Run("pragma synchronous = full");
    Run("pragma wal_autocheckpoint = 48");  // so the log gets along with what KeepRoom has made
}

Database::~Database() = default;

void Database::CheckWhole() {
    // A whole file answers with the single row "ok"; the 1 ends the search at the first fault.
    // Damage that stops the check itself arrives as Damaged through Fail.
    if (const auto faults = Run("pragma integrity_check(1)"); faults != std::vector<Row>{{"ok"}})
        throw Damaged("the database: " + faults.front().front());
}

// Neither file gives back what it has had.
void Database::KeepRoom() {
    int isLogKept = 1;
    sqlite3_file_control(m_database.get(), "main", SQLITE_FCNTL_PERSIST_WAL, &isLogKept);
    // From 32 free pages on there is room enough, and nothing is written.
    if (std::stoi(Run("pragma freelist_count").front().front()) >= PagesKept / 2) return;
    Run("create table if not exists room (bytes blob)");
    // Fills 64 pages of 4096 bytes, 262144 in all. Dropping the table then leaves them in the file
    // as free pages for later changes, and writing them has stretched the log as well.
    Run("insert into room values (zeroblob(4096 * ?))", PagesKept);
    Run("drop table room");
}

void Database::Fail() const {
    const std::string mistake = std::string("the database: ") + sqlite3_errmsg(m_database.get());
    // Must run before any other call on this connection, which could replace the error.
    const int status = sqlite3_errcode(m_database.get());
    if (status == SQLITE_NOTADB || status == SQLITE_CORRUPT) throw Damaged(mistake);
    throw std::runtime_error(mistake);
}

std::vector<Database::Row> Database::Run(const char* sql, const std::vector<Value>& values) {
    // The key is the address of the text, not its characters. A buffer reused for other SQL would
    // find the old statement, hence the demand for literals.
    auto& statement = m_statements[sql];
    if (!statement) {
        sqlite3_stmt* prepared = nullptr;
        if (sqlite3_prepare_v2(m_database.get(), sql, -1, &prepared, nullptr) != SQLITE_OK) Fail();
        statement.reset(prepared);
    }
    sqlite3_stmt* const running = statement.get();
    // Rewinds on every way out, also when Fail throws. A statement left in the middle couldn't be
    // bound again and could hold its lock.
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> rewindAtEnd(running, &sqlite3_reset);
    for (size_t i = 0; i < values.size(); ++i) {
        // SQLite counts the question marks from 1.
        const int place = static_cast<int>(i) + 1;
        if (const auto* text = std::get_if<std::string_view>(&values[i]))
            sqlite3_bind_text(running, place, text->data(), static_cast<int>(text->size()), SQLITE_STATIC);
        else
            sqlite3_bind_int64(running, place, std::get<int64_t>(values[i]));
    }

    std::vector<Row> rows;
    int status = SQLITE_ROW;
    while ((status = sqlite3_step(running)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int i = 0; i < sqlite3_column_count(running); ++i) {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(running, i));
            // A null becomes an empty string. The size is asked after the text, since fetching the
            // text may convert the value and change its length.
            row.emplace_back(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(running, i)));
        }
    }
    if (status != SQLITE_DONE) Fail();
    return rows;
}

// "immediate" takes the write lock here, so waiting for another writer happens before any change
// and not halfway through.
Database::Transaction::Transaction(Database& database) : m_database(database) { m_database.Run("begin immediate"); }

Database::Transaction::~Transaction() {
    if (!m_isOpen) return;
    try {
        m_database.Run("rollback");
    } catch (const std::exception&) {  // a disk that fails has rolled back already
    }
}

void Database::Transaction::Commit() {
    m_database.Run("commit");
    // Reached only when the commit went through; if it throws, the destructor still rolls back.
    m_isOpen = false;
}
