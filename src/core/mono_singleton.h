#pragma once

#include <utility>
#include <vector>

#include "engine/scene.h"

// A service that is a component of the scene: found there, or made on first use as an object named after its class. It
// ends with its scene, and the next use finds or makes another.
//     class UIManager : public MonoSingleton<UIManager> { ... };
//     UIManager::Instance().ShowUI<UITitle>();
// One that half the game uses is compiled once, see Singleton.
template<class T> class MonoSingleton : public Component {
public:
    static T& Instance();
    static bool IsInstaniated() { return static_cast<bool>(m_instance); }
    static T* checkInstance() { return m_instance.Get(); }  // null before its first use; never looks for one
    static void Destroy() {
        if (m_instance) m_instance->Owner()->DestroyNow();
    }

private:
    static inline Ref<T> m_instance;
};

class IMonoSingletonDontDestroy {
public:
    virtual ~IMonoSingletonDontDestroy() = default;
    virtual void DestroySingleton() = 0;
};

// The singletons that were kept across scenes, in the order of their first use.
class MonoSingletonDontDestroyManager {
public:
    static void Register(const Ref<IMonoSingletonDontDestroy>& singleton);
    static void DestroyAll();

private:
    static std::vector<Ref<IMonoSingletonDontDestroy>> m_singletons;
};

// The same for a service that outlives its scene: what Instance makes is kept until the process ends. One that stood in
// a scene already goes with that scene.
template<class T> class MonoSingletonDontDestroy : public Component, public IMonoSingletonDontDestroy {
public:
    static T& Instance();
    static bool IsInstaniated() { return static_cast<bool>(m_instance); }
    static T* checkInstance() { return m_instance.Get(); }
    void DestroySingleton() override {
        if (m_instance) Owner()->DestroyNow();
    }

private:
    static inline Ref<T> m_instance;
};

template<class T> T& MonoSingleton<T>::Instance() {
    if (!m_instance) m_instance = Scenes::FindFirst<T>();
    if (!m_instance) m_instance = SceneObject::Create(std::string(TypeName<T>()))->template Add<T>();
    return *m_instance;
}

template<class T> T& MonoSingletonDontDestroy<T>::Instance() {
    if (m_instance) return *m_instance;
    m_instance = Scenes::FindFirst<T>();
    if (!m_instance) {
        SceneObject* object = SceneObject::Create(std::string(TypeName<T>()));
        object->KeepAcrossScenes();
        m_instance = object->template Add<T>();
    }
    MonoSingletonDontDestroyManager::Register(static_cast<IMonoSingletonDontDestroy*>(&*m_instance));
    return *m_instance;
}
