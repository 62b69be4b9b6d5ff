/*
 * Gives each object a slot and a fresh id, and keeps by slot the id that a Ref compares with its
 * own. A slot is used again after its object is destroyed, an id isn't, so an old Ref to a reused
 * slot reads as absent.
 */
#include "engine/ref.h"

#include <cxxabi.h>

#include <fmt/core.h>

#include "engine/engine.h"

int32_t* Object::s_living = nullptr;

namespace {
// Slots are taken and given back at any time, also before main, and never freed: references may outlive everything.
struct Slots {
    // The id, its negative while expected, or 0 when absent.
    std::vector<int32_t> living;
    std::vector<Object*> objects;
    std::vector<uint32_t> free;
    int32_t lastId = 0;

    static Slots& All() {
        static Slots& slots = *new Slots;
        return slots;
    }
};
}  // namespace

Object::Object() {
    Slots& slots = Slots::All();
    m_id = ++slots.lastId;
    if (slots.free.empty()) {
        m_slot = static_cast<uint32_t>(slots.living.size());
        slots.living.push_back(m_id);
        slots.objects.push_back(this);
        // Growing may have moved the numbers, so the pointer is taken anew.
        s_living = slots.living.data();
    } else {
        m_slot = slots.free.back();
        slots.free.pop_back();
        slots.living[m_slot] = m_id;
        slots.objects[m_slot] = this;
    }
}

Object::~Object() {
    BecomeAbsent();
    Slots::All().free.push_back(m_slot);
}

void Object::Reach(uint32_t slot) { Engine::Get().Create(static_cast<Component&>(*Slots::All().objects[slot])); }

void ThrowAbsentReference(const char* typeName) {
    // The readable name is allocated with malloc, hence std::free. If there is none, the raw name
    // serves.
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(typeName, nullptr, nullptr, nullptr),
                                                          std::free);
    throw AbsentReference(fmt::format("the {} that was referred to is absent", readable ? readable.get() : typeName));
}
