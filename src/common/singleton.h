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
    static void Register(ISinglton* singleton) { m_singletons.push_back(singleton); }
    static void Forget(const ISinglton* singleton) { std::erase(m_singletons, singleton); }
    static void DestroyAll() {
        while (!m_singletons.empty()) m_singletons.front()->DestroySingleton();
    }

private:
    static inline std::vector<ISinglton*> m_singletons;
};

// A service that exists once in the process and needs no scene: made on its first use, it lives until the process ends.
//     class QuestManager : public Singleton<QuestManager> { ... };
//     QuestManager::Instance().Refresh();
template<class T> class Singleton : public ISinglton {
public:
    static T& Instance() {
        if (!m_instance) {
            m_instance = std::make_unique<T>();
            SingletonManager::Register(m_instance.get());
        }
        return *m_instance;
    }
    static bool IsInstaniated() { return m_instance != nullptr; }
    void DestroySingleton() override {
        SingletonManager::Forget(this);
        m_instance.reset();
    }

private:
    static inline std::unique_ptr<T> m_instance;
};
