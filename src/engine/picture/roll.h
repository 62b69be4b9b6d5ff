#pragma once

#include <algorithm>
#include <span>
#include <vector>

// The components of one class that are switched on, in the order in which they were. They sign on in OnEnable and off
// in OnDisable.
template<class T> class Roll {
public:
    void SignOn(T* component) {
        DropLeft();
        m_all.push_back(component);
    }
    void SignOff(T* component) { m_left.push_back(component); }
    std::span<T* const> All() {
        DropLeft();
        return m_all;
    }
    T* Last() {
        DropLeft();
        return m_all.empty() ? nullptr : m_all.back();
    }

private:
    // All at once: whole scenes leave together.
    void DropLeft() {
        if (m_left.empty()) return;
        std::ranges::sort(m_left);
        std::erase_if(m_all, [this](T* each) { return std::ranges::binary_search(m_left, each); });
        m_left.clear();
    }

    std::vector<T*> m_all;
    std::vector<T*> m_left;  // still among them
};
