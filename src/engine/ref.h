#pragma once

#include <cstdint>
#include <stdexcept>

// What the engine can remember safely: scene objects and components. Each has a unique positive id that is never given
// again while the process runs.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    int32_t Id() const { return m_id; }

    // False from the moment of its destruction on, though its memory stays until the end of the frame.
    bool IsAlive() const { return s_living[m_slot] == m_id; }

protected:
    void BecomeAbsent();  // every Ref to this reads as absent from here on

private:
    template<class T> friend class Ref;

    static inline int32_t* s_living = nullptr;  // by slot: the id of the object that lives there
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
template<class T> class Ref {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (target) *this = Ref(target, *AsObject(target));
    }
    // For those who don't see the definition of T: the target, and the object that it is.
    Ref(T* target, const Object& object) : m_target(target), m_slot(object.m_slot), m_id(object.m_id) {}
    template<class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : m_target(other.m_target), m_slot(other.m_slot), m_id(other.m_id) {}

    // The thing itself, or null when there is none any more.
    T* Get() const { return m_target && Object::s_living[m_slot] == m_id ? m_target : nullptr; }

    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* target = Get();
        if (!target) [[unlikely]]
            ThrowAbsentReference(typeid(T).name());
        return *target;
    }

    // Compares what is there now: two absent references are equal.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

    // The id of what was remembered, also after it has gone; 0 for none.
    int32_t Id() const { return m_id; }

private:
    template<class U> friend class Ref;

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
