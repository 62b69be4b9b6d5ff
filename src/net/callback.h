#pragma once

#include <functional>

// What somebody wants to be told. Whoever has nothing to tell leaves it out, and calling it does nothing then:
//
//     WebTask SyncUserData(Callback<> callback);
//     WebTask Authentication(…, Callback<void(bool newUserAccount)> callback);
template<class Signature = void()> class Callback;

template<class... Arguments> class Callback<void(Arguments...)> {
public:
    Callback() = default;
    template<class F>
        requires(!std::same_as<std::remove_cvref_t<F>, Callback> &&
                 std::constructible_from<std::function<void(Arguments...)>, F>)
    Callback(F&& call) : m_call(std::forward<F>(call)) {}

    void operator()(Arguments... arguments) const {
        if (m_call) m_call(std::forward<Arguments>(arguments)...);
    }

private:
    std::function<void(Arguments...)> m_call;
};
