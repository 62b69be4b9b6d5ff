/*
 * Keeps all values as text in one map that mirrors the file. Every call goes through Store::Get,
 * which first reads the file anew if the home has changed or has just become this game's own.
 * Setters turn their value into text, and a real change writes the whole file. Getters read the
 * text back as the type they want and fall back to the caller's value.
 */
#include "engine/preferences.h"

#include "engine/files.h"
#include "engine/reflect.h"

namespace {
constexpr std::string_view File = "preferences.txt";

// Makes a text fit into one line. The name a=b with the value c=d becomes a\=b=c=d: only the first
// bare = divides a line, so a value may keep its own.
std::string Escaped(std::string_view text, bool isName) {
    std::string line;
    for (const char letter : text) {
        if (letter == '\\' || letter == '\n' || (isName && letter == '=')) line += '\\';
        line += letter == '\n' ? 'n' : letter;
    }
    return line;
}

class Store {
public:
    // The home may change between plays and tests; each has its own preferences. Where another game is open they are
    // that one's until it closes.
    static Store& Get() {
        static Store store;
        // While the home isn't ours, each call tries to take it. Once that works the file is read
        // again, since the other game may have changed it.
        if (store.m_home != Files::Home() || (!store.m_isOurs && Files::TakeHome())) store.Read();
        return store;
    }

    // The pointer holds only until the value is changed or removed, or the file is read again.
    const std::string* Find(std::string_view name) const {
        const auto found = m_values.find(name);
        return found == m_values.end() ? nullptr : &found->second;
    }
    void Set(std::string_view name, std::string value) {
        const auto found = m_values.find(name);
        // An equal value costs no writing.
        if (found != m_values.end() && found->second == value) return;
        m_values.insert_or_assign(std::string(name), std::move(value));
        Write();
    }
    void Remove(std::string_view name) {
        const auto found = m_values.find(name);
        if (found == m_values.end()) return;
        m_values.erase(found);
        Write();
    }
    void RemoveAll() {
        m_values.clear();
        Write();
    }

private:
    void Read() {
        m_home = Files::Home();
        m_isOurs = Files::TakeHome();
        m_values.clear();
        std::string parts[2];
        // 0 while reading the name, 1 after the first bare = of the line.
        int part = 0;
        const auto bytes = Files::ReadPrivate(File);
        if (!bytes && Files::HasPrivate(File)) Files::PutAside(File);  // the next change would overwrite it
        const std::string text = bytes.value_or("");
        for (size_t i = 0; i < text.size(); ++i) {
            if (text[i] == '\n') {
                // A line without a bare = is skipped, and so is a last line without its line
                // break. Of two lines with one name the later wins.
                if (part == 1) m_values[parts[0]] = parts[1];
                parts[0].clear();
                parts[1].clear();
                part = 0;
            } else if (text[i] == '=' && part == 0) {
                part = 1;
            } else if (text[i] == '\\' && i + 1 < text.size()) {
                // The letter after a backslash is taken as it is, except n, which stands for a
                // line break. A backslash at the very end of the file has nothing to escape and
                // stays.
                ++i;
                parts[part] += text[i] == 'n' ? '\n' : text[i];
            } else {
                parts[part] += text[i];
            }
        }
    }
    void Write() const {
        // In a home that isn't ours a change stays in memory, and the next Read drops it.
        if (!m_isOurs) return;
        std::string text;
        for (const auto& [name, value] : m_values) text += Escaped(name, true) + '=' + Escaped(value, false) + '\n';
        Files::WritePrivate(File, text);
    }

    std::filesystem::path m_home;
    bool m_isOurs = false;
    // std::less<> lets a string_view be looked up without making a string.
    std::map<std::string, std::string, std::less<>> m_values;
};

// What is kept under the name, or the other value when there is nothing of that type.
template<class T> T Get(std::string_view name, T otherwise) {
    T value{};
    const std::string* text = Store::Get().Find(name);
    // An empty answer from ReadValue means that it understood. The text "abc" asked for as an int
    // gives the other value.
    return text && ReadValue(TypeOf<T>(), &value, *text).empty() ? value : otherwise;
}
}  // namespace

int Preferences::GetInt(std::string_view name, int otherwise) { return Get(name, otherwise); }
float Preferences::GetFloat(std::string_view name, float otherwise) { return Get(name, otherwise); }
bool Preferences::GetBool(std::string_view name, bool otherwise) { return Get(name, otherwise); }
std::string Preferences::GetText(std::string_view name, std::string_view otherwise) {
    const std::string* text = Store::Get().Find(name);
    return text ? *text : std::string(otherwise);
}

void Preferences::SetInt(std::string_view name, int value) { Store::Get().Set(name, std::to_string(value)); }
void Preferences::SetFloat(std::string_view name, float value) {
    Store::Get().Set(name, WriteValue(TypeOf<float>(), &value));
}
void Preferences::SetBool(std::string_view name, bool value) { Store::Get().Set(name, value ? "1" : "0"); }
void Preferences::SetText(std::string_view name, std::string_view value) { Store::Get().Set(name, std::string(value)); }

// Tests the pointer, not the text: a name with an empty value is there too.
bool Preferences::Has(std::string_view name) { return Store::Get().Find(name); }
void Preferences::Remove(std::string_view name) { Store::Get().Remove(name); }
void Preferences::RemoveAll() { Store::Get().RemoveAll(); }
