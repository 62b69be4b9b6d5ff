#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/component.h"
#include "engine/reflect.h"

// What the engine knows of a class of components: how to make one, its authored fields, and which hooks it has, so that
// a class without an OnFrame costs no frame any time.
struct ComponentType {
    std::string_view name;
    const Type* fields = nullptr;
    std::unique_ptr<Component> (*make)() = nullptr;
    bool onFrame = false;
    bool onLateFrame = false;
    bool onFixedStep = false;

    // The class of that name among the registered ones, or null.
    static const ComponentType* Find(std::string_view name);
    static void Register(const ComponentType& type);

    template<class T> static const ComponentType& Of() {
        static const ComponentType type = Describe<T>(TypeName<T>());
        return type;
    }

private:
    using Hook = void (Component::*)();
    template<class T> static ComponentType Describe(std::string_view name) {
        CastTo<T>::from = [](Object* object) { return dynamic_cast<T*>(object); };
        // A hook that T or a base of it overrides is a member of another class than Component, or not public.
        constexpr bool plainFrame = requires { requires std::is_same_v<decltype(&T::OnFrame), Hook>; };
        constexpr bool plainLateFrame = requires { requires std::is_same_v<decltype(&T::OnLateFrame), Hook>; };
        constexpr bool plainFixedStep = requires { requires std::is_same_v<decltype(&T::OnFixedStep), Hook>; };
        return {name,        &TypeOf<T>(),    [] { return std::unique_ptr<Component>(std::make_unique<T>()); },
                !plainFrame, !plainLateFrame, !plainFixedStep};
    }
};

// Makes a class of components known to templates by its name. One line in its .cpp file.
#define REGISTER_COMPONENT(T)                                                                                          \
    [[maybe_unused]] static const bool registered_##T = (ComponentType::Register(ComponentType::Of<T>()), true)

// Lets a reflected Ref<T> find its target where T is an interface or an abstract component. One line in a .cpp file.
#define REGISTER_INTERFACE(T)                                                                                          \
    [[maybe_unused]] static const bool registered_##T =                                                                \
        (CastTo<T>::from = [](Object* object) { return dynamic_cast<T*>(object); }, true)
