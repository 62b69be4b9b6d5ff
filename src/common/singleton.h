#pragma once

#include <memory>
#include <vector>

class ISinglton {
public:
    virtual ~ISinglton() = default;
    virtual void DestroySingleton() = 0;
};

// The plain singletons that are alive, in the order of their first use.
class SingletonManager {
public:
    static void Register(ISinglton* singleton);
    static void Forget(const ISinglton* singleton);
    static void DestroyAll();

private:
    static std::vector<ISinglton*> m_singletons;
};

// A service that exists once in the process and needs no scene: made on its first use, it lives until the process ends.
//     class QuestManager : public Singleton<QuestManager> { ... };
//     QuestManager::Instance().Refresh();
// One that half the game uses is compiled once: extern template class Singleton<QuestManager>; below its class, and the
// same without extern in its .cpp file.
template<class T> class Singleton : public ISinglton {
public:
    static T& Instance();
    static bool IsInstaniated() { return m_instance != nullptr; }
    void DestroySingleton() override;

private:
    static inline std::unique_ptr<T> m_instance;
};

template<class T> T& Singleton<T>::Instance() {
    if (!m_instance) {
        m_instance = std::make_unique<T>();
        SingletonManager::Register(m_instance.get());
    }
    return *m_instance;
}
template<class T> void Singleton<T>::DestroySingleton() {
    SingletonManager::Forget(this);
    m_instance.reset();
}
