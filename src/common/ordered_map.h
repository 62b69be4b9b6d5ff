#pragma once

#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that is walked in the order in which its keys came. Replacing a value keeps its place, and a new key takes the
// place that was freed last, if any: what players see in lists, and what save files hold, depends on this order.
template<class Key, class Value> class OrderedMap {
    using Slot = std::optional<std::pair<const Key, Value>>;

public:
    template<class Slots> class Walker {
    public:
        using difference_type = ptrdiff_t;
        using value_type = std::pair<const Key, Value>;
        Walker() = default;
        Walker(Slots* slots, size_t at) : m_slots(slots), m_at(at) { SkipFree(); }
        auto& operator*() const { return *(*m_slots)[m_at]; }
        auto* operator->() const { return &**this; }
        Walker& operator++() {
            ++m_at;
            SkipFree();
            return *this;
        }
        Walker operator++(int) {
            const Walker here = *this;
            ++*this;
            return here;
        }
        bool operator==(const Walker& other) const { return m_at == other.m_at; }

    private:
        void SkipFree() {
            while (m_at < m_slots->size() && !(*m_slots)[m_at]) ++m_at;
        }
        Slots* m_slots = nullptr;
        size_t m_at = 0;
    };

    size_t size() const { return m_places.size(); }
    bool empty() const { return m_places.empty(); }
    auto begin() { return Walker(&m_slots, 0); }
    auto end() { return Walker(&m_slots, m_slots.size()); }
    auto begin() const { return Walker(&m_slots, 0); }
    auto end() const { return Walker(&m_slots, m_slots.size()); }

    Value* Find(const Key& key) {
        const auto place = m_places.find(key);
        return place == m_places.end() ? nullptr : &m_slots[place->second]->second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const Key& key) const { return m_places.contains(key); }

    // Inserts or replaces.
    Value& Set(const Key& key, Value value) {
        if (Value* there = Find(key)) return *there = std::move(value);
        size_t place = m_slots.size();
        if (m_free.empty()) {
            m_slots.emplace_back();
        } else {
            place = m_free.back();
            m_free.pop_back();
        }
        m_slots[place].emplace(key, std::move(value));
        m_places.emplace(key, place);
        return m_slots[place]->second;
    }
    Value& operator[](const Key& key) {
        if (Value* there = Find(key)) return *there;
        return Set(key, Value());
    }
    bool Remove(const Key& key) {
        const auto place = m_places.find(key);
        if (place == m_places.end()) return false;
        const size_t slot = place->second;
        m_places.erase(place);
        m_free.push_back(slot);
        m_slots[slot].reset();  // last: what ends with the value may look into the map
        return true;
    }
    void clear() {
        m_places.clear();
        m_free.clear();
        std::exchange(m_slots, {});
    }

private:
    std::vector<Slot> m_slots;
    std::vector<size_t> m_free;  // freed last is filled first
    std::unordered_map<Key, size_t> m_places;
};
