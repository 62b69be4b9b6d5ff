#pragma once

#include <algorithm>
#include <span>
#include <vector>

// The components of one class that are switched on, in the order in which they were. They sign on in OnEnable and off
// in OnDisable.
template<class T> class Roll {
public:
    void SignOn(T* component) { m_all.push_back(component); }
    void SignOff(T* component) {
        const auto found = std::find(m_all.rbegin(), m_all.rend(), component);
        if (found != m_all.rend()) m_all.erase(std::next(found).base());
    }
    std::span<T* const> All() const { return m_all; }
    T* Last() const { return m_all.empty() ? nullptr : m_all.back(); }

private:
    std::vector<T*> m_all;
};
