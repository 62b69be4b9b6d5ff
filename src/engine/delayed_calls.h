#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class Component;

// The delayed calls of all components, in the order in which they fall due.
class DelayedCalls {
public:
    static DelayedCalls& Get();

    void Add(Component& owner, std::string_view name, float seconds, std::function<void()> call, float repeat);
    void Cancel(const Component& owner, std::string_view name);
    void CancelAll(const Component& owner);
    bool Has(const Component& owner, std::string_view name) const;

    // Calls die with their owner: they don't come any more, and are dropped together before its memory is freed.
    void OwnerLeaves() { m_hasOrphans = true; }
    void DropOrphans();

    void Run();

private:
    struct Call {
        Component* owner;
        std::string name;
        std::function<void()> call;
        float repeat;
    };
    using Calls = std::multimap<double, Call>;

    void CancelIf(const std::function<bool(const Call&)>& isMeant);

    Calls m_calls;                              // by the time when they are due
    std::vector<Calls::node_type> m_cancelled;  // one of them may be under way
    bool m_isRunning = false;
    bool m_hasOrphans = false;
};
