#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <ranges>
#include <span>

#include "common/ordered_map.h"
#include "common/tables/table_data_manager.h"
#include "engine/log.h"
#include "engine/reflect.h"

// The plain name of an object's own class, for messages.
std::string ClassName(const Object& object);

// A record of something that the player owns, bound to the table row that describes its kind. It lives in a container
// of the player's state; whoever remembers one beyond the moment keeps a Ref.
template<class TKey, class TRow> class TableData : public Object {
public:
    using KeyType = TKey;
    TKey Key{};
    const TRow* Data = &NoRow();

    void Setup(const TKey& key) { Setup(key, key); }

protected:
    // For a record that is filed under another key than its row's. Without a row it stays usable and reads as zeros.
    template<class TRowKey> void Setup(const TKey& key, const TRowKey& rowKey) {
        Key = key;
        const TRow* row = RowOf<TRow>(rowKey);
        Data = row ? row : &NoRow();
        if (!row) Log::Error("{} Setup() : data cannot be found!!! {} {}", ClassName(*this), TypeName<TRow>(), rowKey);
    }

private:
    static const TRow& NoRow() {
        static const TRow row{};
        return row;
    }
};

// A keyed collection of such records, walked in the order in which they came.
template<class TKey, class TValue> class ContainerBase {
public:
    virtual ~ContainerBase() = default;

    size_t Count() const { return m_container.size(); }
    void Clear() { m_container.clear(); }
    // Live views: they may not be walked while the container changes.
    auto GetKeys() const {
        return std::views::transform(m_container, [](const auto& each) -> const TKey& { return each.first; });
    }
    auto GetAll() const { return Records{&m_container}; }

    TValue* Get(const TKey& key) const {
        const auto* record = m_container.Find(key);
        return record ? record->get() : nullptr;
    }
    TValue* operator[](const TKey& key) const { return Get(key); }

    virtual bool Has(const TKey& key) const { return m_container.Contains(key); }
    // Files the record under its own key, in place of the one that is there.
    virtual TValue& Add(std::unique_ptr<TValue> value) {
        const TKey key = value->Key;
        return *m_container.Set(key, std::move(value));
    }
    // The same for many, in their order.
    virtual void Set(std::vector<std::unique_ptr<TValue>> values) {
        for (auto& value : values) Add(std::move(value));
    }
    // Under another key than its own, and a new record for each of the keys.
    template<std::same_as<std::unique_ptr<TValue>> T> TValue& Set(const TKey& key, T value) {
        return *m_container.Set(key, std::move(value));
    }
    virtual void Set(std::span<const TKey> keys,
                     const std::function<std::unique_ptr<TValue>(const TKey& key)>& create) {
        for (const TKey& key : keys) Set(key, create(key));
    }
    virtual void Remove(const TKey& key) { m_container.Remove(key); }
    virtual void Remove(std::span<const TKey> keys) {
        for (const TKey& key : keys) Remove(key);
    }

protected:
    OrderedMap<TKey, std::unique_ptr<TValue>> m_container;

private:
    // Written out, since nearly every file walks one: std::views::transform takes a tenth of a second to compile.
    struct Records {
        struct Iterator {
            using difference_type = ptrdiff_t;
            using value_type = TValue;
            decltype(std::as_const(m_container).begin()) at;
            TValue& operator*() const { return *at->second; }
            Iterator& operator++() { return ++at, *this; }
            Iterator operator++(int) { return {at++}; }
            bool operator==(const Iterator& other) const { return at == other.at; }
        };
        const OrderedMap<TKey, std::unique_ptr<TValue>>* all;
        Iterator begin() const { return {all->begin()}; }
        Iterator end() const { return {all->end()}; }
        size_t size() const { return all->size(); }
    };
};
