#pragma once

#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

// A file of tables that is whole whenever the process or the power fails.
//     Database::Transaction changes(database);
//     database.Run("update players set state = ? where id = ?", state, id);
//     changes.Commit();                                    // without it, nothing has happened
// Throws std::runtime_error when the file can't be used. For one thread at a time.
class Database {
public:
    using Row = std::vector<std::string>;
    struct Damaged : std::runtime_error {
        using runtime_error::runtime_error;
    };

    enum class Use : uint8_t { Change, Read };
    explicit Database(const std::filesystem::path& file, Use use = Use::Change);
    ~Database();

    // The values stand for the question marks; the statement is prepared once and must be a literal.
    template<class... T> std::vector<Row> Run(const char* sql, const T&... values) {
        return Run(sql, std::vector<Value>{ToValue(values)...});
    }

    void CheckWhole();  // throws Damaged
    // Writes all of it into a new file; one that is open for reading doesn't wait for the disk.
    void CopyTo(const std::filesystem::path& file) { Run("vacuum into ?", file.string()); }
    // Answers another number when somebody else has changed the file.
    std::string Version() { return Run("pragma data_version").front().front(); }

    // Keeps some of the disk for itself, so that work goes on for a while when the disk is full.
    void KeepRoom();

    class Transaction {
    public:
        explicit Transaction(Database& database);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        void Commit();

    private:
        Database& m_database;
        bool m_isOpen = true;
    };

private:
    using Value = std::variant<std::string_view, int64_t>;
    template<class T> static Value ToValue(const T& value) {
        if constexpr (std::is_integral_v<T>)
            return static_cast<int64_t>(value);
        else
            return std::string_view(value);
    }
    std::vector<Row> Run(const char* sql, const std::vector<Value>& values);
    [[noreturn]] void Fail() const;

    struct Release {
        void operator()(sqlite3* database) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    std::unique_ptr<sqlite3, Release> m_database;
    std::unordered_map<const char*, std::unique_ptr<sqlite3_stmt, Release>> m_statements;
};
