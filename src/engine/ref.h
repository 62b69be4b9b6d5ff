#pragma once

#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/pool.h"

// What the engine can remember safely: scene objects and components. Each has a unique positive id that is never given
// again while the process runs.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    static void* operator new(size_t size) { return Pool::Take(size); }
    static void operator delete(void* memory, size_t size) { Pool::Return(memory, size); }

    int32_t Id() const { return m_id; }

    // False from the moment of its destruction on, though its memory stays until the end of the frame.
    bool IsAlive() const { return s_living[m_slot] == m_id || IsExpected(); }

protected:
    void BecomeAbsent() { s_living[m_slot] = 0; }  // every Ref to this reads as absent from here on

    // While a tree comes to life, those of its components whose turn has not come yet are expected: whoever reaches one
    // (through a Ref or a search) makes it come first.
    bool IsExpected() const { return s_living[m_slot] == -m_id; }
    void Expect() { s_living[m_slot] = -m_id; }
    void Arrive() {
        if (IsExpected()) s_living[m_slot] = m_id;
    }

private:
    template<class T> friend class Ref;

    static void Reach(uint32_t slot);  // makes the expected one there come to life now

    static int32_t* s_living;  // by slot: the id of the object that lives there, or less than 0 while it is expected
    uint32_t m_slot;
    int32_t m_id;
};

// Thrown when an absent reference is used.
class AbsentReference : public std::logic_error {
public:
    using std::logic_error::logic_error;
};
[[noreturn]] void ThrowAbsentReference(const char* typeName);

// How anyone remembers an object, a component or an interface of one: it reads as absent once the thing is destroyed,
// and using it then throws instead of crashing. Cheap to copy and to test; T may be an incomplete type.
// WhileThere, below, is for calls that only make sense as long as the thing is there.
template<class T> class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (!target) return;
        const Object* object = AsObject(target);
        if (!object) throw std::logic_error("a Ref needs an Object behind the interface");
        *this = Ref(target, *object);
    }
    // For those who don't see the definition of T: the target, and the object that it is.
    Ref(T* target, const Object& object) : m_target(target), m_slot(object.m_slot), m_id(object.m_id) {}
    template<class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : m_target(other.m_target), m_slot(other.m_slot), m_id(other.m_id) {}

    // The thing itself, or null when there is none any more.
    T* Get() const {
        if (!m_target) return nullptr;
        const int32_t living = Object::s_living[m_slot];
        if (living == m_id) [[likely]]
            return m_target;
        if (living != -m_id) return nullptr;
        Object::Reach(m_slot);
        return Peek();
    }

    explicit operator bool() const { return Peek() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* target = Get();
        if (!target) [[unlikely]]
            ThrowAbsentReference(typeid(T).name());
        return *target;
    }

    // Compares what is there now: two absent references are equal.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Peek() == b.Peek(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Peek() == b; }

    // The id of what was remembered, also after it has gone; 0 for none.
    int32_t Id() const { return m_id; }

private:
    template<class U> friend class Ref;

    // What is there, without making it come to life.
    T* Peek() const {
        if (!m_target) return nullptr;
        const int32_t living = Object::s_living[m_slot];
        return living == m_id || living == -m_id ? m_target : nullptr;
    }

    static const Object* AsObject(T* target) {
        if constexpr (std::is_base_of_v<Object, T>)
            return target;
        else
            return dynamic_cast<const Object*>(target);  // an interface that a component also implements
    }

    T* m_target = nullptr;
    uint32_t m_slot = 0;
    int32_t m_id = 0;
};

// What somebody else calls later, when the thing may have gone: then nothing happens. The call is a method of the
// thing, or anything that needs it.
//
//     kitchen.Order(soup, WhileThere(this, &Guest::Eat));
//     kitchen.Order(soup, WhileThere(this, [this, drink] { Dine(drink); }));
template<class T, class F> auto WhileThere(T* thing, F call) {
    return [thing = Ref<T>(thing), call = std::move(call)]<class... Arguments>(Arguments&&... arguments) {
        T* there = thing.Get();
        if (!there) return;
        if constexpr (std::is_member_function_pointer_v<F>)
            (there->*call)(std::forward<Arguments>(arguments)...);
        else
            call(std::forward<Arguments>(arguments)...);
    };
}
